#pragma once
#include "Classes/Base/BaseLayer.h"

// What a build with DefineClass::s_isEditor opens in place of the home scene. Rooms are written as text and built by a
// tool, so it only says where.
class EditorLayer : public BaseLayer {
public:
    EditorLayer();
};
