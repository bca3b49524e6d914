/*
 * Announces something in lines of text on a band across the room, then hands control back through
 * a callback. The three named entry points only choose the texts; show keeps them and the callback
 * in members, because the later steps run from timed actions after it has returned. From there the
 * steps chain: showBanner opens the band and calls showText as its last action, while
 * showDisappearAction closes everything, runs the callback and removes the node.
 */
#include "Classes/Game/Game/Effect/Banner/GameBannerWarnEffect.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/node/Stage.h"

namespace {

// Gives an empty name when the room has no stage record or the record leads to no enemy config, so
// the banner then keeps its first line blank.
std::string getBossName(const PlayerGuankiaData& room)
{
    const GuankiaInfo* record = GuankiaInfoSer::getInstance()->getGuankiaInfo(room.id);
    const EnemyConfig* boss =
        record ? ResConfigSer::getInstance()->getEnemyConfig(record->getBossEnemyIDIfExisted()) : nullptr;
    return boss ? LanguageService::getText(boss->displayName) : "";
}

} // namespace

void GameBannerWarnEffect::showLobby(Function<void()> onDone)
{
    show({LanguageService::getText("甜品公司"), LanguageService::getText("大厅")}, std::move(onDone));
}

void GameBannerWarnEffect::showBossWarn(Function<void()> onDone)
{
    const PlayerGuankiaData& room = current::record();
    // The queen has one fixed title; other bosses take theirs from the chapter, lowered by one for
    // the lookup, so chapter 1 asks for title 0.
    const std::string title =
        room.isQueenBoss() ? LanguageService::getText("女王") : current::mode()->getChapterBossTitles(room.chapter - 1);
    show({getBossName(room), title}, std::move(onDone));
}

void GameBannerWarnEffect::showNewScene(Function<void()> onDone)
{
    const PlayerGuankiaData& room = current::record();
    show({current::mode()->getChapterFloorTitles(room.chapter - 1),
          LanguageService::getText(MapInfoSer::getMapInfo(room.mapId)->name)},
         std::move(onDone));
}

void GameBannerWarnEffect::show(std::vector<std::string> texts, Function<void()> onDone)
{
    GameLayerBase* room = current::room();
    // Without a room nothing is shown and onDone is dropped uncalled, so a caller can't count on
    // it there.
    if (!room)
        return;
    m_texts = std::move(texts);
    m_onDone = std::move(onDone);
    room->add(this, {.at = screen::center() + Vec2(0, 500), .z = 1});
    // The 1.5 seconds count from the call of showBanner, not from the end of its animation. The
    // band takes 0.2 of them to open, which leaves 1.3 for the text. Closing starts at 1.75 and
    // onDone comes at about 1.95 seconds.
    run({wait(0.25f), call([this] { showBanner(); }), wait(1.5f), call([this] { showDisappearAction(); })});
}

void GameBannerWarnEffect::showBanner()
{
    m_banner = add(make<Sprite>("game_com_tips_banner.png"));
    const float across = scaleForWidth(m_banner, stage::size().width);
    // Height 0 lets the band spring open from a flat line; the width stays that of the stage
    // through each step.
    m_banner->setScale(across, 0);
    m_banner->run({
        scaleTo(0.1f, across, 1.5f),
        scaleTo(0.05f, across, 0.7f),
        scaleTo(0.05f, across, 1),
        call([this] { showText(); }),
    });
}

// Each line is stamped onto the band; the last is the large one.
void GameBannerWarnEffect::showText()
{
    constexpr float lineSpacing = 80;
    constexpr float stampSeconds = 0.15f;
    const int count = int(m_texts.size());
    for (int line = 0; line < count; ++line) {
        // The offsets centre the lines on the band: two lines sit at 40 and -40, a single one at
        // 0.
        BaseLabel* label = m_childCreator.createChildLabel(m_texts[line], line == count - 1 ? 80 : 60, false,
                                                           {0, lineSpacing * ((count - 1) / 2.f - line)});
        label->limitLength(stage::size().width - 100);
        // The second line waits 0.15 seconds, just as long as the first takes to land. The final
        // scale is read here while the list is built, so setScale(5) has to come afterwards;
        // before it, the label would stay at 5.
        label->run({
            wait(line * stampSeconds),
            appear(),
            scaleTo(stampSeconds, label->getScale()),
            call([] { AudioSer::getInstance()->playEffect(EffectType::bossBanner); }),
        });
        label->setScale(5);
        label->setVisible(false);
        m_labels.push_back(label);
    }
}

void GameBannerWarnEffect::showDisappearAction()
{
    for (Node* label : m_labels)
        label->run(fadeOut(0.1f));
    const float across = m_banner->getScaleX();
    // The callback comes before removeSelf, so it runs while this node is still in the room.
    m_banner->run(
        {scaleTo(0.05f, across, 1.2f), scaleTo(0.15f, across, 0), call(m_onDone), call([this] { removeSelf(); })});
}
