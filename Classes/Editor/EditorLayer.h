#pragma once
#include "Classes/Base/BaseLayer.h"

// The scene that the level editor's build opens in place of the home scene.
class EditorLayer : public BaseLayer {
public:
    EditorLayer();
};
