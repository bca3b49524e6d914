/*
 * Builds the doors that lead out of a battle room, one for each type of room that comes next, and
 * reports to the mage room when the player takes one. The group spaces the doors along the top of
 * the bricks and later opens them together. An opened door slides its leaves aside, lights up and
 * starts a contact check below its stair, whose callback passes on the door's type.
 */
#include "Classes/Game/Game/GameNode/Map/PassDoor.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Game/Component/ClippingLayer.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/GameDefineData.h"
#include "engine/text/Label.h"
#include <algorithm>

namespace {

constexpr float doorSpacing = 580;
constexpr Vec2 stairPoint = {0, 200};
constexpr Vec2 doorPoint = {0, 230};
constexpr float openingSeconds = 0.5f;
constexpr float triggerHeight = 70;

// Where the doors of the maps differ in more than their pictures.
struct DoorStyle {
    int mapId = 0;
    float signHeight = 404; // above the foot of the frame
    float numberDrop = 10;  // below the middle of the sign
    const char* rightLeaf = "door";
    bool fenced = false;
};

// Maps missing from the table take the defaults: map 1 gets its sign 404 above the foot, the same
// picture for both leaves, and no fence.
DoorStyle styleOf(int mapId)
{
    constexpr DoorStyle styles[] = {
        {.mapId = 3, .signHeight = 429, .numberDrop = 5, .rightLeaf = "door_2"},
        {.mapId = 6, .fenced = true},
        {.mapId = 7, .signHeight = 504, .rightLeaf = "door_2"},
    };
    for (const DoorStyle& style : styles)
        if (style.mapId == mapId)
            return style;
    return {};
}

struct Sign {
    GuankiaType type;
    const char* logo;
    const char* text; // or none
};

constexpr Sign signs[] = {
    {GuankiaType::elite, "door_logo_elite.png", "text_elite.png"},
    {GuankiaType::boss, "door_logo_boss.png", "text_boss.png"},
    {GuankiaType::bar, "door_logo_bonfire.png", "text_bar.png"},
    {GuankiaType::finish, "door_logo_finish.png", nullptr},
};

// Clips the holder's children. That costs four draw calls, so a door does without while the fight goes on.
void showOnlyWithin(const Rect& area, Node* holder)
{
    ClippingLayer* window = ClippingLayer::createWindow(area);
    for (Node* part : holder->getChildren())
        window->addNode(part);
    // Added last, so that the window is not among the children it is to take in.
    holder->add(window);
}

} // namespace

PassDoor::PassDoor(GuankiaType type, Look look) : m_type(type), m_look(look)
{
    createDoors();
    createSign();
    createStair();
    if (styleOf(look.mapId).fenced)
        createFence();
    if (GameDefineData::s_xmas)
        addPicture(this, "xmas_flowerring.png", {.at = doorPoint + Vec2(0, 250)});
}

void PassDoor::createDoors()
{
    const int mapId = m_look.mapId;
    const Vec2 shift = {m_look.big ? -6.f : 0, 0}; // the big frame's opening is not in its middle
    Node* frame = addPicture(this, mapPicture(mapId, m_look.big ? "big_door_open" : "door_open"),
                             {.at = doorPoint + shift, .anchor = {0.5f, 0}});
    // Undoes the frame's shift. A big frame 600 wide stands 6 to the left, so its point 306 falls
    // on the door's middle, where the inside and the leaves belong.
    const Vec2 threshold = Vec2(frame->getWidth() / 2, 0) - shift;
    addPicture(frame, mapPicture(mapId, "door_inside"), {.at = threshold, .z = -10, .anchor = {0.5f, 0}});

    auto* light = BaseSkeletonAnimation::create("door_light");
    light->setRepeatAnimation("animation");
    light->setVisible(false);
    m_light = frame->add(light, {.at = frame->getSize() / 2 - Vec2(0, 115), .z = -5});

    // Its origin is the threshold, from which open() measures the clipping window.
    Node* opening = frame->add(make<Node>(), {.at = threshold, .z = -1});
    m_leftLeaf = addPicture(opening, mapPicture(mapId, "door"), {.anchor = {1, 0}});
    m_rightLeaf = addPicture(opening, mapPicture(mapId, styleOf(mapId).rightLeaf), {.anchor = {0, 0}});
}

void PassDoor::createSign()
{
    const DoorStyle style = styleOf(m_look.mapId);
    const Vec2 middle = doorPoint + Vec2(0, style.signHeight);
    addPicture(this, mapPicture(m_look.mapId, "led_board"), {.at = middle});

    const CommonData* game = CommonData::getInstance();
    // A special type's sign wins over a new chapter's, and that over the floor number.
    if (const Sign* sign = std::ranges::find(signs, m_type, &Sign::type); sign != std::end(signs)) {
        addPicture(this, sign->logo, {.at = middle});
        if (sign->text)
            addPicture(this, sign->text, {.at = middle + Vec2(0, 125)});
    } else if (m_look.newChapter) {
        addPicture(this, numberedPicture("door_logo_chapter", game->getCurrentChapter() + 1), {.at = middle});
    } else {
        // The index is 0 in the first room, so a door there shows 2, the floor behind it.
        const int floor = game->getTurnGuankiaIndex() + 2; // the first room is floor 1
        add(make<DigitLabel>(std::to_string(floor), "door_number.png"), {.at = middle - Vec2(0, style.numberDrop),
                                                                         .scale = floor > 999  ? 0.6f
                                                                                  : floor > 99 ? 0.75f
                                                                                               : 1});
    }
}

void PassDoor::createStair()
{
    // Hung by its top, so the stair's position is its upper edge, on which the trigger area
    // relies.
    m_stair = addPicture(this, mapPicture(m_look.mapId, m_look.big ? "big_door_stair" : "door_stair"),
                         {.at = stairPoint - Vec2(0, 40), .anchor = {0.5f, 1}});
    addPicture(this, mapPicture(m_look.mapId, "door_stock"), {.at = stairPoint});
}

void PassDoor::createFence()
{
    // The holder's origin is the line where the fence meets the ground, at which open() clips it.
    Node* ground = add(make<Node>(), {.at = stairPoint + Vec2(0, 25)});
    m_fence = addPicture(ground, "map6_door_fence.png", {.anchor = {0.5f, 0}});
}

// A strip as wide as the stair, directly below its foot, in the coordinates of the door's parent.
// With a stair 100 high and its top at 160, the strip reaches from 60 down to -10, relative to the
// door.
Rect PassDoor::getTriggerArea() const
{
    const auto [width, height] = m_stair->getSize();
    return {getPosition() + m_stair->getPosition() - Vec2(width / 2, height + triggerHeight), {width, triggerHeight}};
}

void PassDoor::open()
{
    // A second run would wrap the leaves in another window and add another contact check.
    if (isOpen())
        return;
    showOnlyWithin({-150, 0, 300, 500}, m_leftLeaf->getParent());
    // Both leaves move by the left one's width, so the gap grows evenly from the middle.
    m_leftLeaf->run(moveBy(openingSeconds, {-m_leftLeaf->getWidth(), 0}));
    m_rightLeaf->run(moveBy(openingSeconds, {m_leftLeaf->getWidth(), 0}));
    m_light->setVisible(true);
    // Created only now, so that a closed door does not react to the player. The area is worked out
    // at this moment, so the door must already stand in its place.
    add(make<ContactPlayerChecker>([this] { onPlayerStairTrigger(); }, getTriggerArea()));
    if (m_fence) { // sinks into the ground, for it is seen only above the line that it stands on
        showOnlyWithin({{-m_fence->getWidth() / 2, 0}, m_fence->getSize()}, m_fence->getParent());
        m_fence->run(moveBy(openingSeconds, {0, -m_fence->getHeight()}));
    }
}

void PassDoor::onPlayerStairTrigger()
{
    BwEventMgr::getInstance()->eventGuankiaPass();
    current::mageRoom()->playerPassDoor(getPosition() + m_stair->getPosition(), m_type);
}

PassDoorGroup::PassDoorGroup(int mapId)
{
    const CommonData* game = CommonData::getInstance();
    const std::vector<GuankiaType> types = game->getNextGuankiaTypes();
    // A lone door takes the big pictures, and the chapter is asked for the room after this one.
    const PassDoor::Look look = {.mapId = mapId,
                                 .big = types.size() == 1,
                                 .newChapter = GameRoot::getInstance()->isNewChapter(game->getGuankiaIndex() + 1)};
    const Rect bricks = current::map()->getMapBrickNodeBoundBox();
    // Three doors start 2 * 580 / 2 = 580 left of the middle, and a single one stands exactly on
    // it. The cast comes before the subtraction, because an unsigned size of 0 minus 1 would wrap
    // round.
    float x = bricks.midX() - (float(types.size()) - 1) * doorSpacing / 2;
    for (const GuankiaType type : types) {
        m_doors.push_back(add(make<PassDoor>(type, look), {.at = {x, bricks.maxY()}}));
        x += doorSpacing;
    }
}

void PassDoorGroup::openPassDoors()
{
    for (PassDoor* door : m_doors)
        door->open();
}
