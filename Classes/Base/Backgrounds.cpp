/*
 * Builds the two full-window backgrounds and the popup shade. The hats stand in a lattice of
 * staggered rows under one tilted node, and each hat runs its own endless drift. m_rows keeps the
 * rows as a ring with m_topRow as its highest, so a per-frame check can send that row below the
 * lowest one instead of creating new hats. The tiled background is laid out once in its
 * constructor and stays still. Both centre their grids with the same helper.
 */
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Component/ClippingLayer.h"
#include "engine/node/Stage.h"
#include "engine/picture/Picture.h"
#include <cmath>

namespace {

constexpr float hatSpacing = 400;
constexpr int driftTag = 1;

// The first cell of a grid whose middle is the window's.
Vec2 firstCell(int columns, int rows, Size cell)
{
    // Cells are counted from middle to middle: three columns of 400 span 800, so the first stands
    // 400 left of the centre.
    return screen::center() - Vec2((columns - 1) * cell.width, (rows - 1) * cell.height) / 2;
}

} // namespace

// The lattice is twice the window, so that it still covers it at a slant.
HatBackground::HatBackground()
{
    const Size window = stage::size();
    auto* holder = make<BaseNode>();
    holder->setRotation(-15);
    // The clipping layer cuts off the part of the lattice that reaches beyond the window.
    add(ClippingLayer::createWindow({{0, 0}, window}))->addNode(holder);

    // A window of 1080 x 1920 gives int(9.6) = 9 rows and int(5.4) = 5 columns.
    const int rows = int(2 * window.height / hatSpacing);
    const int columns = int(2 * window.width / hatSpacing);
    // Shifted rows hold one hat fewer, so two columns are the least that leaves a front() in each
    // row. Returning here also leaves adjustHatPosition() unscheduled, which could not index an
    // empty ring.
    if (rows < 1 || columns < 2)
        return;
    const Vec2 first = firstCell(columns, rows, {hatSpacing, hatSpacing});
    m_rows.resize(rows);
    for (int row = 0; row < rows; ++row) {
        // Odd rows move half a spacing to the right and drop one hat, which keeps them centred
        // over the even ones.
        const int shifted = row % 2;
        for (int column = 0; column < columns - shifted; ++column) {
            const Vec2 point = first + Vec2(column + shifted / 2.f, row) * hatSpacing;
            m_rows[row].push_back(m_childCreator.createChildSprite("ui_common_hat.png", point, holder));
            moveForHatSprite(m_rows[row].back());
        }
    }
    m_topRow = rows - 1;
    // One spacing above where the top row starts, so at 100 units a second a row is moved about
    // every four seconds.
    m_topLimit = first.y + rows * hatSpacing;
    everyFrame("adjustHatPosition", [this] { adjustHatPosition(); });
}

HatBackground* HatBackground::create() { return createWithBGFilename("common_background.png"); }

HatBackground* HatBackground::createWithBGFilename(const std::string& picture)
{
    auto* background = make<HatBackground>();
    background->addBackgroundWithFilename(picture);
    return background;
}

HatBackground* HatBackground::createWithBGColor(Color3B color)
{
    auto* background = make<HatBackground>();
    background->addBackgroundWithColor({color.r, color.g, color.b, 255});
    return background;
}

HatBackground* HatBackground::createWithCommonBgColor() { return createWithBGColor({30, 28, 36}); }

void HatBackground::moveForHatSprite(Node* hat)
{
    // Ends the earlier drift first, so that a hat carries one at a time.
    hat->stopActions(driftTag);
    hat->run(forever(moveBy(1, {0, 100})), driftTag);
}

void HatBackground::adjustHatPosition()
{
    // The hats of a row share their height, so the first one speaks for the whole row.
    if (m_rows[m_topRow].front()->getY() <= m_topLimit)
        return;
    const int rows = int(m_rows.size());
    // Rows are numbered upward, so the one after the highest is, round the ring, the lowest. With
    // three rows and row 2 on top, row 2 goes 400 below row 0.
    const float y = m_rows[(m_topRow + 1) % rows].front()->getY() - hatSpacing;
    for (Node* hat : m_rows[m_topRow]) {
        hat->setY(y);
        moveForHatSprite(hat);
    }
    // The next row down is now the highest: after row 2 comes row 1, and after row 0 the last
    // index. Adding rows keeps the value from going negative.
    m_topRow = (m_topRow + rows - 1) % rows;
}

CommonBackground::CommonBackground()
{
    addBackgroundWithFilename("background.png");
    SpriteFrame* tile = pictures::get("bg_grid.png");
    if (!tile)
        return; // the engine has logged it
    const Size cell = tile->getSize();
    // Rounded up, so that the tiles reach past the window's edges: 1080 over tiles of 500 needs
    // three columns.
    const int columns = int(std::ceil(stage::size().width / cell.width));
    const int rows = int(std::ceil(stage::size().height / cell.height));
    const Vec2 first = firstCell(columns, rows, cell);
    Node* grid = add(make<Node>()); // a plain node keeps the tiles faint when the layer fades in
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            grid->add(make<Sprite>(tile), {.at = first + Vec2(column * cell.width, row * cell.height)})->setOpacity(50);
}

void addPopupShade(Node* popup)
{
    popup->add(make<Sprite>("com_popup_shade.png"), {.at = screen::center() + Vec2(0, 200), .scale = 8});
}
