#include "Classes/Loading/ChangeSceneLoadingLayer.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Service/LanguageService.h"

namespace {

const char* getOnTheWayText(SceneResType res)
{
    return res == SceneResType::game ? "正在前往甜品大楼..." : res == SceneResType::home ? "正在离开甜品大楼..." : "";
}

bool changeScene(SceneResType res, SceneType scene)
{
    SceneResLoader* loader = SceneResLoader::getInstance();
    loader->loadAsset(res);
    if (res == SceneResType::game)
        loader->checkChangeMapRes();
    return SceneManager::getInstance()->gotoScene(scene);
}

} // namespace

ChangeSceneLoadingLayer* ChangeSceneLoadingLayer::show(SceneResType res, SceneType scene)
{
    if (SceneResLoader::getInstance()->isAssetLoaded(res)) {
        changeScene(res, scene);
        return nullptr;
    }
    auto* cover = make<ChangeSceneLoadingLayer>(res, scene);
    cover->runEnter();
    return cover;
}

ChangeSceneLoadingLayer::ChangeSceneLoadingLayer(SceneResType res, SceneType scene)
{
    addBackgroundWithColor(screen::waitingColor);
    add(BaseLabel::create(LanguageService::getText(getOnTheWayText(res)), 50, BaseLabel::TEXT, true),
        {.at = screen::center()});
    registerTouchEvents(true);

    // The text has to be on the screen before loading holds up the frames.
    after(0.05f, "loadDelay", [this, res, scene] {
        // What lies under the cover goes first, or its atlas pages would be in memory beside the new ones.
        for (Node* node : getParent()->getChildren())
            if (node != this)
                node->removeSelf();
        if (!changeScene(res, scene) && scene != SceneType::home) // the scene below is gone
            AppRoot::getInstance()->gotoScene(SceneType::home);
    });
}
