/*
 * Lets the base build the room, then lays one word of size 200 on the map's centre cell, at the
 * moving shadows' depth; if the base fails, nothing is added.
 */
#include "Classes/Game/Room/GameLayerFinish.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Service/LanguageService.h"

bool GameLayerFinish::init()
{
    if (!GameLayerBattleBase::init())
        return false;
    getMapParent()->add(
        BaseLabel::create(LanguageService::getText("通关"), 200, BaseLabel::NORMAL, false),
        {.at = getGameMap()->getBrickPosition(GameHelper::getCenterMapPos()), .z = mapZ::movingShadows});
    return true;
}
