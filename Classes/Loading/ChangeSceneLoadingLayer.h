#pragma once
#include "Classes/Base/BaseLayer.h"
#include "Classes/Main/SceneType.h"

// Covers the old scene with a line of text while the pictures of the next one are loaded: on the way into
// the building and back home. AppRoot::gotoScene() shows it.
class ChangeSceneLoadingLayer : public BaseLayer {
public:
    // Null when that set is loaded already: the scene then changes at once.
    static ChangeSceneLoadingLayer* show(SceneResType res, SceneType scene);

    ChangeSceneLoadingLayer(SceneResType res, SceneType scene);
};
