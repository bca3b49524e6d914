/*
 * Shows a leaderboard from the data that DCDataManager holds. The frame is drawn at once; the rows
 * follow immediately if the cache is marked ready, otherwise after the requests, when a loading
 * node sees the client unlocked. The rows of the list and the player's own row are the same node
 * in different dress. Only the own row is ever replaced, when the nickname changes.
 */
#include "Classes/Home/Challenge/DCLeaderBoard.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/LoadingNode.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Home/Shared/DCDataManager.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/node/Events.h"
#include "engine/node/Stage.h"
#include "engine/widget/ScrollView.h"
#include <algorithm>

namespace {

constexpr Size rowSize = DCLeaderBoardItemNode::rowSize;
constexpr float rowGap = 7;
constexpr float listTopMargin = 20;
// These points count from the middle of the row, whose left edge is at -578.5. A name may reach
// from -328.5 to 211.5, which leaves 15 before the score; a score ends at 556.5 at most, 22 before
// the right edge.
constexpr Vec2 rankPoint = {-478.5f, 0};
constexpr Vec2 namePoint = {-328.5f, 0};
constexpr Vec2 scorePoint = {226.5f, 0};
constexpr Vec2 leftMiddle = {0, 0.5f};
constexpr float nameWidth = 540;
constexpr float scoreWidth = 330;
constexpr float titleWidth = 550;
constexpr int fontSize = 55;
constexpr int medalCount = 3;
// The dress is added after the texts, so it needs a lower z to lie behind them.
constexpr int dressZ = -1;

Node* createRankLabel(int rank)
{
    // Longer numbers shrink to fit the badge: 7 keeps scale 1, 42 gets 0.9, and 100 gets 0.8 on
    // top of the smaller font. A rank below 1 means no place and shows a dash.
    QzNumberLabel* label = QzNumberLabel::create(rank, rank > 99 ? 50 : fontSize, true);
    if (rank < 1)
        label->setText("-");
    else
        label->setScale(1 - 0.1f * float(label->getText().size() - 1));
    return label;
}

} // namespace

DCLeaderBoardItemNode::DCLeaderBoardItemNode(const DCUserLBData& entry)
{
    add(createRankLabel(entry.rank), {.at = rankPoint});
    add(BaseLabelLan::create(entry.user, fontSize, false), {.at = namePoint, .anchor = leftMiddle})
        ->limitLength(nameWidth);
    auto* score = add(QzNumberLabel::create(entry.score, fontSize, false), {.at = scorePoint, .anchor = leftMiddle});
    score->setAppendString(DCLeaderBoard::getScoreAppend());
    score->limitLength(scoreWidth);
}

void DCLeaderBoardItemNode::dressAsListRow(int index)
{
    if (index % 2 == 0)
        m_childCreator.createColorRectNode({0, 0}, rowSize, {255, 255, 255, 10}, nullptr, dressZ);
    // The first three rows get pictures 1 to 3 and all later ones picture 4. The choice goes by
    // position in the list, not by the rank in the entry.
    add(make<Sprite>(QzStringUtil::format("dc_rank_bg_%d.png", std::min(index, medalCount) + 1)),
        {.at = rankPoint, .z = dressZ});
}

void DCLeaderBoardItemNode::dressAsOwnRow()
{
    add(make<Sprite>("dc_player_item_bg.png"), {.z = dressZ});
    add(make<Sprite>("dc_arrow.png"), {.at = {-rowSize.width / 2, 0}, .z = dressZ, .anchor = leftMiddle});
}

DCLeaderBoard::DCLeaderBoard(float minY, float height, DCLBType type)
    : m_type(type), m_contentRect(screen::center().x - rowSize.width / 2, minY, rowSize.width, height)
{
    notices::observe(this, GameEvent::USER_NAME_CHANGED, [this] { onUserNameChanged(); });
    initLeaderboardFrame();
    if (DCDataManager::getInstance()->getDataReady(type))
        initLeaderboardContent();
    else
        requireData();
}

void DCLeaderBoard::initLeaderboardFrame()
{
    const bool endless = m_type == DCLBType::endless;
    const Rect& rect = m_contentRect;
    auto* panel = add(make<Sprite>(endless ? "ui_line.png" : "dc_board_bg.png"), {.at = rect.center()});
    // Width and height are scaled separately, so the panel fills the rectangle exactly whatever
    // the proportions of its picture.
    panel->setScale(scaleForWidth(panel, rect.size.width), scaleForHeight(panel, rect.size.height));
    if (endless)
        panel->setColor({40, 37, 65});

    const Vec2 head = {rect.midX(), rect.maxY() - 20};
    add(make<Sprite>("ui_common_selector_head.png"), {.at = head, .z = 1, .anchor = {0.5f, 0}});
    add(make<Sprite>("ui_common_board_bottom.png"), {.at = {rect.midX(), rect.minY()}, .anchor = {0.5f, 1}});
    const std::string title = LanguageService::getText(endless ? "最高层排行榜" : "今日排行");
    m_childCreator.createChildLabel(title, 60, true, head + Vec2(0, 86), nullptr, 2)->limitLength(titleWidth);
}

void DCLeaderBoard::requireData()
{
    DayChallengeSer* client = DayChallengeSer::getInstance();
    DCDataManager* cache = DCDataManager::getInstance();
    // Without a nickname there is no entry of the player's own to ask for.
    if (client->getUsernameActive())
        cache->requirePlayerLBData(m_type);
    cache->requireTop100LBDatas(m_type);

    // Runs once the client is no longer locked for this type. Marking the cache ready lets a board
    // made later skip the requests for as long as the mark stands. The list is then built from
    // whatever the cache holds.
    const auto build = [this, cache] {
        cache->setDataReady(m_type, true);
        initLeaderboardContent();
    };
    add(LoadingNode::create([this, client] { return !client->isLocked(m_type); }, build));
}

void DCLeaderBoard::initLeaderboardContent()
{
    const std::vector<DCUserLBData>& entries = DCDataManager::getInstance()->getTop100LBDatas(m_type);
    const int count = int(entries.size());
    const float rowStep = rowSize.height + rowGap;
    // Ten rows give 20 + 10 * 113 - 7 + 106 = 1249. The last 106 are empty, so the last entry can
    // be scrolled clear of the player's row.
    const float listHeight = listTopMargin + count * rowStep - rowGap + rowSize.height; // the own row covers its end

    // The window spans the whole stage, not just the panel, so a drag beside the rows scrolls too.
    // As it starts at x 0, the rows can use the panel's own middle.
    const Rect window = {0, m_contentRect.minY(), stage::size().width, m_contentRect.size.height};
    Node* list = addScrollView(this, window, listHeight)->getContainer();
    // The first row is measured down from the top of the container, half a row below the margin
    // because rows are placed by their middle.
    const Vec2 first = {m_contentRect.midX(), list->getHeight() - listTopMargin - rowSize.height / 2};
    for (int i = 0; i < count; ++i)
        list->add(make<DCLeaderBoardItemNode>(entries[i]), {.at = first - Vec2(0, i * rowStep)})->dressAsListRow(i);
    initOrResetPlayerItem();
}

void DCLeaderBoard::initOrResetPlayerItem()
{
    // A row cannot change its texts, so a new one is made from the current data. The pointer is
    // replaced in the same call and never left on the removed node.
    if (m_playerItem)
        m_playerItem->removeSelf();
    auto* row = make<DCLeaderBoardItemNode>(DCDataManager::getInstance()->getPlayerLBData(m_type));
    row->dressAsOwnRow();
    m_playerItem = add(row, {.at = {m_contentRect.midX(), m_contentRect.minY() + rowSize.height / 2}});
}

void DCLeaderBoard::onUserNameChanged()
{
    // Before the list is built there is nothing to renew; the row is made from the data current at
    // that time.
    if (m_playerItem)
        initOrResetPlayerItem();
}

DCLeaderBoardDayChallenge::DCLeaderBoardDayChallenge()
    : DCLeaderBoard(screen::isTall() ? 640 : 550, 866, DCLBType::dayChallenge)
{
}

// Reaches from 450 below the middle of the screen to 750 above it.
DCLeaderBoardEndless::DCLeaderBoardEndless() : DCLeaderBoard(screen::center().y - 450, 1200, DCLBType::endless) {}
