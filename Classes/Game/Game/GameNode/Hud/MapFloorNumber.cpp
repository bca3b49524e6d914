/*
 * Paints a word and, above it, the storey's number, both from pictures chosen by map style.
 * Without a map the node stays empty.
 */
#include "Classes/Game/Game/GameNode/Hud/MapFloorNumber.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/text/Label.h"

MapFloorNumber::MapFloorNumber()
{
    const GameMap* map = current::map();
    if (!map)
        return;
    const CommonData* game = CommonData::getInstance();
    const bool borrowed = game->getMapID() == 6 || game->getMapID() == 7; // these have no lettering of their own
    const int style = borrowed ? 3 : game->getMapID();
    // The middle of the lower edge of a brick in the second row from the bottom; with 11 columns
    // it is column 5.
    const Vec2 foot = map->getBrickPosition(1, map->getColumnCount() / 2) - Vec2(0, MapPos::cellSize / 2);

    auto* word =
        add(make<Sprite>(QzStringUtil::format("map%d_floor_text.png", style)), {.at = foot, .anchor = {0.5f, 0}});
    // The index counts from 0, so the first storey reads 1.
    add(make<DigitLabel>(std::to_string(game->getTurnGuankiaIndex() + 1),
                         QzStringUtil::format("map%d_floor_number.png", style)),
        {.at = foot + Vec2(0, word->getHeight() + (style == 2 ? 20 : 0)), .anchor = {0.5f, 0}});
    BaseNode::setOpacity(borrowed ? 150 : 255);
}
