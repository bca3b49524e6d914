/*
 * Builds the panels of the pause page. The base draws the title bar and the background, and each
 * board adds its content below. Figures are read once, in the constructor, so a board shows the
 * state at the moment it was made.
 */
#include "Classes/Game/Game/GameNode/Dialog/PauseBoards.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/widget/ScrollView.h"

namespace {

constexpr float panelWidth = 850;
constexpr float halfAnIcon = 70;
constexpr Color3B inkColor = {138, 94, 69};

} // namespace

// The bar stands on the origin and the panel's upper edge touches it, so content belongs at
// negative y, down to -height.
PauseBoardBase::PauseBoardBase(const char* titleBar, const char* title, float height)
{
    add(make<Sprite>(titleBar), {.anchor = {0.5f, 0}});
    m_childCreator.createChildLabel(LanguageService::getText(title), 40, true, {0, 33})->limitLength(460);
    add(make<NineSlice>("pause_content_bottom.png", Size(panelWidth, height)), {.at = {0, -height / 2}});
}

PlayerDataBoard::PlayerDataBoard() : PauseBoardBase("pause_title_bottom_1.png", "人物属性", 323)
{
    const PlayerData* player = current::player();
    addFigure(-190, "生命值", {75, 121, 33}, PlayerBaseData::getCurrentHPCount(), PlayerBaseData::getBaseHPCount());
    addFigure(190, "护甲", {50, 204, 252}, player->getCurrentArmor(), player->getFullArmor());
    addAttackLine();
}

void PlayerDataBoard::addFigure(float x, const char* name, Color3B color, int value, int full)
{
    // Both labels are added to this block, so their offsets count from the bar's middle and not
    // from the board's origin.
    auto* block = add(make<Node>(), {.at = {x, -125}});
    block->add(make<NineSlice>("pause_hp_progress_fill.png", Size(272, 48)))->setColor(color);
    m_childCreator.createChildLabel(LanguageService::getText(name), 30, false, {0, 50}, block)->setColor(inkColor);
    m_childCreator.createChildLabel(QzStringUtil::format("%d / %d", value, full), 25, false, {0, -3}, block);
}

void PlayerDataBoard::addAttackLine()
{
    const PlayerBarrageConfig* shots = current::player()->getPlayerBarrageConfig();
    const auto figure = [](const char* name, int value) {
        return LanguageService::getText(name) + ' ' + std::to_string(value);
    };
    const std::string gap(8, ' ');
    // Chance and factor are held as fractions and shown as whole hundredths: 0.25 reads 25 and 1.5
    // reads 150. The cast cuts off the rest.
    const std::string text = figure("基础攻击力", shots->getMainBarrageHurt()) + gap +
                             figure("暴击率", int(shots->getCritChance() * 100)) + gap +
                             figure("暴击伤害", int(shots->getCritTime() * 100));
    BaseLabel* line = m_childCreator.createChildLabel(text, 30, false, {0, -250});
    line->limitLength(750);
    line->setColor(inkColor);
}

PausePlayerItems::PausePlayerItems(const char* titleBar, const char* title, const std::vector<Node*>& icons)
    : PauseBoardBase(titleBar, title, 385)
{
    constexpr Size window = {panelWidth, 370};
    // The columns are centred: the fifth lies at 85.5 + 4 * 169.75 = 764.5, which leaves 85.5 to
    // the right edge of 850.
    constexpr QzScrollView::ScrollArrangeInfo grid = {
        .columns = 5,
        .firstColumnX = 85.5f,
        .topMargin = 103,
        .bottomMargin = 103,
        .columnSpacing = 169.75f,
        .rowSpacing = 159,
    };
    const auto* list = add(make<QzScrollView>(Vec2(-window.width / 2, -window.height), window, int(icons.size()), grid,
                                              [&icons](int index) { return icons[index]; }));

    // Two rows fill the window exactly, so no icon peeps out to tell of a third.
    Node* arrow = add(make<Sprite>("pause_more_arrow.png"), {.at = {0, -window.height - 12}});
    const auto showWhileMoreBelow = [arrow, view = list->getScrollView()](float) {
        // The arrow goes once the offset is within half an icon of 0: -159 shows it, -70 or above
        // hides it.
        arrow->setVisible(view->getOffset() < -halfAnIcon);
    };
    // Called once by hand, so that the arrow is right before the first frame callback.
    showWhileMoreBelow(0);
    everyFrame("arrow", showWhileMoreBelow);
}
