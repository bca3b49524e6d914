/*
 * Builds a framed panel with a title and places texts, buttons and decorations on it. The three
 * init functions end in initWithBottom, which sets the rectangle, centre and ornament scale that
 * everything else measures from, so one of them must run before any content is created. A touch
 * beside the panel goes through m_onTouchEmpty, which closes the board if the caller asked for
 * that.
 */
#include "Classes/Base/BaseVariableBoard.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/TouchLayer.h"
#include "Classes/Game/Component/ClippingLayer.h"
#include "Classes/Service/BackKeyHelper.h"
#include "engine/app/Loop.h"
#include <algorithm>

namespace {

constexpr float ornamentWidth = 1157;
constexpr float titlePlateWidth = 550; // of what is painted on the ornament
constexpr float textMargin = 50;       // both sides together

} // namespace

void BaseVariableBoard::initWithBottom(const std::string& title, float bottomY, float height, bool touchEmpty,
                                       float width)
{
    // The board is centred across the screen. These three fields come first because initBoard and
    // initTouchEmpty read them. The ornaments scale with the width alone: 1157 gives 1, and half
    // of that gives 0.5.
    m_boardRect = {screen::center().x - width / 2, bottomY, width, height};
    m_center = m_boardRect.center();
    m_boardScale = width / ornamentWidth;
    addGrayLayer();
    initBoard(title);
    initTouchEmpty(touchEmpty);
}

void BaseVariableBoard::initWithCenter(const std::string& title, float centerY, float height, bool touchEmpty,
                                       float width)
{
    // Turns the centre into a lower edge: a centre at 800 with a height of 600 gives 500.
    initWithBottom(title, centerY - height / 2, height, touchEmpty, width);
}

void BaseVariableBoard::initWithDefault(const std::string& title, float height, bool touchEmpty, float width)
{
    initWithCenter(title, screen::center().y + 60, height, touchEmpty, width);
}

void BaseVariableBoard::initBoard(const std::string& title)
{
    const Size size = m_boardRect.size;
    m_panel = m_childCreator.createChildSprite("ui_line.png", m_center);
    // The panel is stretched separately in width and height, so its picture need not have the
    // board's proportions.
    m_panel->setScale(scaleForWidth(m_panel, size.width), scaleForHeight(m_panel, size.height));
    m_panel->setColor({40, 37, 65});

    // The head ornament stands on its lower edge 20 below the panel's top, so the two overlap. The
    // bottom ornament hangs by its upper edge from the panel's lower one.
    const Vec2 head = {m_center.x, m_boardRect.maxY() - 20};
    add(BaseSprite::create("ui_common_selector_head.png"),
        {.at = head, .z = 1, .scale = m_boardScale, .anchor = {0.5f, 0}});
    add(BaseSprite::create("ui_common_board_bottom.png"),
        {.at = {m_center.x, m_boardRect.minY()}, .scale = m_boardScale, .anchor = {0.5f, 1}});
    // With z 2 the title lies over the head ornament, which has z 1. Its offset and its greatest
    // width follow the ornament's scale: at 0.5 it sits 43 above the head point and may be 275
    // wide.
    m_childCreator.createChildLabel(title, 60, true, head + Vec2(0, 86 * m_boardScale), nullptr, 2)
        ->limitLength(titlePlateWidth * m_boardScale);
}

void BaseVariableBoard::initTouchEmpty(bool closes)
{
    const auto close = [this] {
        if (m_onTouchEmpty)
            SwallowTouchLayer::showForDoubleTap();
        // The field is read when the delayed call runs, not when the touch layer is made, so a
        // function set after the init is the one that runs.
        m_onTouchEmpty();
    };
    const auto onTouch = [this, close] { after(frameInterval, "onTouchEmptyFunc", close); };
    add(TouchLayer::create(onTouch, true), {.z = 10000})->addShieldRect(m_boardRect);
    if (!closes)
        return;
    m_onTouchEmpty = leaveAtOnce();
    // Takes the lower of two heights, so the hint is at least 200 below the panel and at most 300
    // above the design's bottom. With that bottom at 0, a panel ending at 700 puts it at 300, and
    // one ending at 400 puts it at 200.
    addCloseHint({m_center.x, std::min(m_boardRect.minY() - 200, screen::designBottom() + 300)});
    BackKeyHelper::getInstance()->push(this, leaveAtOnce());
}

Function<void()> BaseVariableBoard::leaveAtOnce()
{
    return {this, [this] { runLeave(LEAVE_NONE); }};
}

BaseLabel* BaseVariableBoard::createContentText(const std::string& text, float yOffset)
{
    return add(BaseLabel::create(text, 60, Size(m_boardRect.size.width - textMargin, 0), true),
               {.at = m_center + Vec2(0, yOffset)});
}

BaseLabel* BaseVariableBoard::createLine(const std::string& text, float yOffset, int fontSize)
{
    BaseLabel* line = m_childCreator.createChildLabel(text, fontSize, true, m_center + Vec2(0, yOffset));
    // Leaves 60 free on either side: a board 1000 wide allows a line of 880.
    line->limitLength(m_boardRect.size.width - 120);
    return line;
}

void BaseVariableBoard::createNote(const std::string& text, float yOffset)
{
    createLine(text, yOffset, 42)->setColor({190, 185, 215});
}

QzCommonButton* BaseVariableBoard::createDefaultButton(const std::string& text, Function<void(Object*)> onClick,
                                                       float yOffset, float scale)
{
    QzCommonButton* button = m_childCreator.createTextButton(text, std::move(onClick), m_center + Vec2(0, yOffset));
    button->setInitScale(scale);
    return button;
}

void BaseVariableBoard::createDiamondGroup(int count, float yOffset)
{
    const Vec2 heap = m_center + Vec2(-150, yOffset);
    add(BaseSprite::create("com_rotate_light.png"), {.at = heap, .scale = 1.3f})->run(forever(rotateBy(1, 45)));
    add(BaseSprite::create("com_diamond_group.png"), {.at = heap, .scale = 0.6f});
    // The anchor on the left edge makes a longer number grow to the right, away from the diamonds.
    m_childCreator.createChildLabel('X' + std::to_string(count), 70, true, m_center + Vec2(60, yOffset))
        ->setAnchor({0, 0.5f});
}

// The strips are strung along one diagonal and lie parallel to the other.
void BaseVariableBoard::createBottomStrips()
{
    ClippingLayer* window = add(ClippingLayer::createWindow(m_boardRect));
    const Vec2 diagonal = m_boardRect.size;
    const Vec2 upperLeft = {m_boardRect.minX(), m_boardRect.maxY()};
    // Steps down from the upper left corner, starting 300 along the diagonal. A board of 900 by
    // 1200 has a diagonal of 1500 and gets four strips, at 300, 650, 1000 and 1350; one with a
    // diagonal of 300 or less gets none.
    for (float along = 300; along < diagonal.length(); along += 350) {
        // Each strip is as long as the whole diagonal, and the clipping window cuts off what
        // reaches beyond the board.
        auto* strip = make<NineSlice>("board_bottom_strips.png", Size(diagonal.length(), 180));
        strip->setPosition(upperLeft + Vec2::polar(-diagonal.heading(), along));
        strip->setRotation(-toDegrees(diagonal.heading()));
        strip->setOpacity(70);
        window->addNode(strip);
    }
}
