/*
 * Lays out the results page that the modes share and collects its entrances in m_show. A derived
 * constructor calls initScoreItems(), initSumScoreNode(), then adds steps of its own, and calls
 * onInitComplete() to start the show; the order of these calls is the order in which things
 * appear. Rows, board and stamps are made at once but hidden or transparent, and the show sets
 * each moving while it waits for as long as the move lasts. The run's figures are also reported
 * here, as soon as the total is known.
 */
#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseDialog.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/Analytics/VelmoraRecord.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Component/LightSpotRisingEffect.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/SceneType.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/RandUtil.h"
#include <span>

namespace {

constexpr float slideSeconds = 0.25f;
constexpr Color3B cream = {255, 253, 200};

Action playing(EffectType effect)
{
    return call([effect] { AudioSer::getInstance()->playEffect(effect); });
}

// The move runs on the node itself and not in the show, so the wait of the same length is what
// holds the next step back. The node is hidden now, at build time; otherwise it would stand in its
// place before its turn.
Action slidingIn(Node* node, CommonActionHelper::MoveDirection edge)
{
    node->setVisible(false);
    const auto start = [node, edge] {
        node->setVisible(true);
        CommonActionHelper::runMoveOutOrInAction(node, edge, true, 0, slideSeconds);
    };
    return {call(start), wait(slideSeconds)};
}

// The three texts of one row.
class SettlementScoreItem : public BaseNode {
public:
    explicit SettlementScoreItem(const SettlementScoreItemInfo& info)
    {
        const int size = LanguageService::getInstance()->isLongTextLan() ? 36 : 40;
        // The name starts at -25 and is held to 360, so it ends by 335. The count is right-aligned
        // at 435 and grows back towards the name, while the score grows to the right from 497.
        addText(info.name, size, -25, 0)->limitLength(360);
        addText('+' + std::to_string(info.count), size, 435, 1);
        addText('+' + std::to_string(info.score), 35, 497, 0)->setColor(cream);
    }

private:
    BaseLabel* addText(const std::string& text, int size, float x, float anchorX)
    {
        return add(BaseLabel::create(text, size, BaseLabel::NORMAL, true), {.at = {x, 0}, .anchor = {anchorX, 0.5f}});
    }
};

} // namespace

SettlementLayerBase::SettlementLayerBase()
    : m_boardCenter(screen::center() + Vec2(0, 108)), m_isSuccess(CommonData::getInstance()->getPassAllGuankia())
{
    add(HatBackground::createWithCommonBgColor(), {.z = backgroundZ});
    initBoard();
}

void SettlementLayerBase::onEntered()
{
    BGMController::getInstance()->playBGM(m_isSuccess ? MusicType::runWon : MusicType::runLost);
}

void SettlementLayerBase::initBoard()
{
    const Vec2 titlePoint = {0, 597};
    m_board = add(make<BaseNode>(), {.at = m_boardCenter});
    m_board->add(BaseSprite::create(m_isSuccess ? "settlement_success_board.png" : "settlement_fail_board.png"));
    m_board->add(BaseSprite::create(m_isSuccess ? "ui_common_title_bg_long.png" : "settlement_fail_title_bg.png"),
                 {.at = titlePoint, .anchor = {0.5f, 0.7515151f}});

    const bool endless = CommonData::getInstance()->isEndlessMode();
    const char* title = endless ? "挑战结束" : m_isSuccess ? "胜利" : "失败";
    m_childCreator.createChildLabel(LanguageService::getText(title), endless ? 80 : 100, true, titlePoint, m_board)
        ->limitLength(550);
    m_show += slidingIn(m_board, CommonActionHelper::MOVE_UP);
}

void SettlementLayerBase::initScoreItems(const std::vector<SettlementScoreItemInfo>& items)
{
    // Rows lie 100 apart. Seven start at 390 and end at -210; eight start 50 higher and end at
    // -260, which keeps them above the total at -365.
    Vec2 point = {-255, items.size() <= 7 ? 390.f : 440.f};
    for (std::size_t i = 0; i < items.size(); ++i, point.y -= 100) {
        m_childCreator.createChildSprite("settlement_score_bg.png", point + Vec2(200, 5), m_board);
        // The row is a child of the page, not of the board, so its texts slide in on their own,
        // while the strip behind them arrives with the board.
        Node* row = add(make<SettlementScoreItem>(items[i]), {.at = m_boardCenter + point});
        m_show += {slidingIn(row, i % 2 ? CommonActionHelper::MOVE_RIGHT : CommonActionHelper::MOVE_LEFT),
                   playing(EffectType::scoreLineIn)};
    }
    m_show += wait(0.2f);
}

void SettlementLayerBase::initSumScoreNode(int sum)
{
    m_sumScore = sum;
    recordEndPlayEvent();

    auto* total = add(make<BaseNode>(), {.at = m_boardCenter - Vec2(0, 365)});
    m_childCreator.createChildLabel(std::to_string(sum), 65, true, {0, 0}, total)->setColor(cream);
    Node* caption = m_childCreator.createChildLabel(LanguageService::getText("总分"), 40, true, {0, -70}, total);
    caption->setColor(cream);
    if (caption->getWidth() <= 150)
        for (const float x : {-130, 130})
            m_childCreator.createChildSprite("settlement_score_decoration.png", {x, -40}, total)
                ->setFlipped(x > 0, false);
    addStamp(total);
}

// The node starts at ten times its size and fully transparent, then shrinks to scale 1, whatever
// scale it had before. The show waits for the fall so that the sound comes on impact.
void SettlementLayerBase::addStamp(Node* node)
{
    constexpr float fall = 0.15f;
    node->setScale(10);
    node->setOpacity(0);
    m_show += {call([node] {
                   node->run(together({fadeIn(fall), scaleTo(fall, 1)}));
               }),
               wait(fall), playing(EffectType::bossBanner), wait(0.25f)};
}

// The lights come after the steps queued before this call, so a page must add its own steps first.
// The show does not wait for a popup that a step opens, so the lights may come on while it is up.
void SettlementLayerBase::onInitComplete()
{
    m_show += call([this] {
        if (m_isSuccess)
            showSuccessLightEffect();
        else
            add(make<SettlementFailLightEffect>(), {.at = m_boardCenter + Vec2(0, 451), .z = -1});
    });
    run(m_show);
}

QzCommonButton* SettlementLayerBase::addHomeButton(const char* caption, float belowCenter)
{
    QzCommonButton* button = m_childCreator.createTextButton(
        LanguageService::getText(caption), [] { AppRoot::getInstance()->gotoScene(SceneType::home); },
        m_boardCenter - Vec2(0, belowCenter));
    // The menu slides, not the button: a press would stop it half-way.
    Node* menu = button->getParent();
    // With the button at height 200, the menu drops to -400 and the button starts at -200, as far
    // below 0 as it will stand above it. Moving the menu back to 0 brings it into place.
    menu->setY(-2 * button->getY());
    menu->run(moveTo(homeButtonSlide, {0, 0}));
    // It would shine through behind the words below the diamond shop.
    menu->everyFrame("hideUnderDialog", [this, menu] { menu->setVisible(!BaseDialog::liesOver(this)); });
    return button;
}

void SettlementLayerBase::recordEndPlayEvent() const
{
    LocalDataSer* saved = LocalDataSer::getInstance();
    const std::string key = current::mode()->getName() + "_passed";
    // Read before the win is written, or a first win would be reported as a repeated one.
    const bool passedBefore = saved->getValue(key) != 0;
    if (m_isSuccess)
        saved->setValue(key, 1);

    const CommonData* game = CommonData::getInstance();
    const VelmoraRecord* record = VelmoraRecord::getInstance();
    VelmoraEventMgr::getInstance()->eventEndPlay(game->getTurnGuankiaIndex() + 1, game->isRecoverGame(), m_isSuccess,
                                                 m_sumScore, int(record->getDurationMilliSecondOnGameStop() / 1000),
                                                 record->getKillEnemyCount(), passedBefore,
                                                 int(current::player()->getBagSkillTypes().size()));
}

void SettlementLayerBase::showSuccessLightEffect()
{
    const Rect area = {m_boardCenter + Vec2(-380, 421), {760, 154}};
    LightSpotRisingEffect::create()->show(area, 0, 0.2f, this)->setMoveAngleType(LightSpotRisingEffect::ROUGHLY_UP);

    LightSpotRisingEffect* stars = LightSpotRisingEffect::create()->show(area, 0, 0.5f, this);
    stars->setMoveAngleType(LightSpotRisingEffect::UP);
    stars->setSpotFilename("settlement_success_star.png");
    stars->setStableScale(1);
    stars->setDisappearType(LightSpotRisingEffect::FADE);
}

SettlementFailLightEffect::SettlementFailLightEffect()
{
    // Seven columns from -350 to 350, about 117 apart. The random shift of up to 30 either way in
    // showLight() thus leaves neighbours at least 56 apart.
    for (int column = 0; column <= 6; ++column)
        m_columns.push_back(-350 + column * 700.f / 6);
    RandUtil::shuffle(m_columns);
    showLight();
}

void SettlementFailLightEffect::showLight()
{
    const float x = m_columns[m_next];
    if (++m_next == m_columns.size()) { // the one just used stays last, so that none shines twice in a row
        m_next = 0;
        std::span others(m_columns.begin(), m_columns.end() - 1);
        RandUtil::shuffle(others);
    }
    Node* beam = add(BaseSprite::create("settlement_fail_lightbeam.png"),
                     {.at = {x + RandUtil::randFloat(-30, 30), RandUtil::randFloat(0, 100)},
                      .scale = RandUtil::randFloat(0.8f, 1.2f),
                      .anchor = {0.5f, 0.38294992f}});
    beam->setOpacity(0);
    beam->run({fadeIn(0.5f), fadeOut(0.5f), leave()});
    // A beam lasts one second and the next follows after 0.25 to 0.4, so about three shine at
    // once. The call schedules itself again each time, without an end condition.
    runFuncActionWithDelay([this] { showLight(); }, RandUtil::randFloat(0.25f, 0.4f));
}
