/*
 * Starts short sounds by effect or by file name and limits how often one effect may start. A table
 * pairs effects with files and volumes; a second one, built from it at compile time, is indexed by
 * effect number, and so is m_playing, which holds the run-time state. A start by effect passes the
 * sound switches, claims one of the effect's five places and then plays; a start by file name
 * passes the switches only. clearData() puts the run-time state back to its beginning.
 */
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/TestData.h"
#include "engine/app/Loop.h"
#include <algorithm>

namespace {

struct Effect {
    EffectType type;
    AudioInfo info;
};

// The order of the rows is free, because infoByNumber files them by type; if a type stood here
// twice, the later row would win. A row without a volume takes 1 from AudioInfo, while the
// footsteps play at 0.2.
constexpr Effect effects[] = {
    {EffectType::confirm, {"确认按钮.mp3"}},
    {EffectType::close, {"关闭按钮.mp3"}},
    {EffectType::invalidTap, {"无效点击.mp3"}},
    {EffectType::scoreLineIn, {"最终结算分数项移进来.mp3"}},
    {EffectType::skinChanged, {"商店换皮肤.mp3"}},
    {EffectType::skillBookChanged, {"商店换法术书.mp3"}},
    {EffectType::diamondsCollected, {"收集钻石.mp3"}},
    {EffectType::envelopeOpened, {"打开信封.mp3"}},
    {EffectType::gemstoneDraw, {"抽宝石.mp3"}},
    {EffectType::gemstoneDrawn, {"抽中宝石.mp3"}},
    {EffectType::curseReceived, {"获得负面神器.mp3"}},
    {EffectType::magicArrow, {"魔法箭.mp3"}},
    {EffectType::footstep1, {"主角脚步1.mp3", 0.2f}},
    {EffectType::footstep2, {"主角脚步2.mp3", 0.2f}},
    {EffectType::playerDies, {"主角挂掉.mp3"}},
    {EffectType::hpRestored, {"主角恢复HP.mp3"}},
    {EffectType::armorRestored, {"主角恢复护甲.mp3"}},
    {EffectType::playerHurt, {"主角受伤.mp3"}},
    {EffectType::beadGained, {"获得珠子.mp3"}},
    {EffectType::beadsFull, {"珠子集满.mp3"}},
    {EffectType::enemyHit, {"怪物受击.mp3"}},
    {EffectType::enemyBursts, {"怪物爆汁.mp3"}},
    {EffectType::enemyLands, {"怪物空中落地.mp3"}},
    {EffectType::enemyDies, {"普通怪物死亡.mp3"}},
    {EffectType::softBossBursts, {"软体BOSS挂掉爆汁过程.mp3"}},
    {EffectType::hardBossBursts, {"硬体BOSS挂掉爆汁过程.mp3"}},
    {EffectType::enemyFrozen, {"怪物被冻住.mp3"}},
    {EffectType::bigBulletSplits, {"大子弹分裂.mp3"}},
    {EffectType::enemyJumps, {"怪物跳到空中.mp3"}},
    {EffectType::enemyRush, {"怪物减速冲刺.mp3"}},
    {EffectType::parasolRush, {"阳伞冲刺.mp3"}},
    {EffectType::teapotSlam, {"茶壶_短跳砸地.mp3"}},
    {EffectType::teapotMortarFired, {"茶壶_迫击炮发射.mp3"}},
    {EffectType::teapotMortarLands, {"茶壶_迫击炮落地.mp3"}},
    {EffectType::fireCast, {"火系普通技能触发.mp3"}},
    {EffectType::fireHit, {"火系技能击中音效.mp3"}},
    {EffectType::fireUltimate, {"火系大招技能触发.mp3"}},
    {EffectType::iceCast, {"冰系技能击中音效.mp3"}},
    {EffectType::iceHit, {"冰系技能击中音效.mp3"}},
    {EffectType::iceUltimate, {"冰系大招技能触发.mp3"}},
    {EffectType::thunderCast, {"雷系普通技能触发.mp3"}},
    {EffectType::thunderHit, {"雷系技能击中音效.mp3"}},
    {EffectType::thunderUltimate, {"雷系大招技能触发.mp3"}},
    {EffectType::darkCast, {"暗系普通技能触发.mp3"}},
    {EffectType::darkHit, {"暗系技能击中音效.mp3"}},
    {EffectType::darkUltimate, {"暗系大招技能触发.mp3"}},
    {EffectType::poisonCast, {"毒系普通技能触发.mp3"}},
    {EffectType::poisonHit, {"毒系技能击中音效.mp3"}},
    {EffectType::thorns, {"荆棘地刺.mp3"}},
    {EffectType::bomb, {"炸弹.mp3"}},
    {EffectType::criticalHit, {"暴击.mp3"}},
    {EffectType::shadowSurge, {"暗影奔腾.mp3"}},
    {EffectType::arcaneMissile, {"奥术飞弹.mp3"}},
    {EffectType::thornSpikes, {"荆棘地刺.mp3"}},
    {EffectType::thornSpikesAgain, {"荆棘地刺2次触发.mp3"}},
    {EffectType::shieldUp, {"无敌护罩出现.mp3"}},
    {EffectType::shieldGone, {"无敌护罩消失.mp3"}},
    {EffectType::bigFireBallBlast, {"大火球爆炸特效.mp3"}},
    {EffectType::runeTriggered, {"符文触发.mp3"}},
    {EffectType::runeAppears, {"符文出现.mp3"}},
    {EffectType::turnedIntoSheep, {"变羊.mp3"}},
    {EffectType::blizzardStrike, {"暴风雪冰箭砸地.mp3"}},
    {EffectType::coinFlips, {"金币翻转.mp3"}},
    {EffectType::coinCollected, {"金币收集.mp3"}},
    {EffectType::chestOpens, {"宝箱开启.mp3"}},
    {EffectType::chestAppears, {"宝箱出现.mp3"}},
    {EffectType::liftOpens, {"电梯开门.mp3"}},
    {EffectType::liftLeft, {"电梯出门.mp3"}},
    {EffectType::barKeeperWakes, {"酒吧老板唤醒.mp3"}},
    {EffectType::barPurchaseDone, {"酒吧购买结束.mp3"}},
    {EffectType::barHeals, {"酒吧恢复HP.mp3"}},
    {EffectType::skillBookAppears, {"法术书出现.mp3"}},
    {EffectType::bossBanner, {"BOSS横幅文字出现.mp3"}},
    {EffectType::artifactGained, {"获得神器.mp3"}},
    {EffectType::turntableAppears, {"转盘出现.mp3"}},
    {EffectType::turntableSpins, {"轮盘转动.mp3"}},
    {EffectType::skillBookOpened, {"打开法术书.mp3"}},
    {EffectType::cardPlaced, {"法术卡放置到书上.mp3"}},
    {EffectType::cardUpgraded, {"法术卡升级.mp3"}},
    {EffectType::cardsRefreshed, {"刷新法术卡.mp3"}},
    {EffectType::cardTapped, {"点击法术卡.mp3"}},
    {EffectType::elementCombo, {"触发同元素连携.mp3"}},
};

// These have no row in the table above, so preloadEffects() needs them listed here. Playing by
// file name does not consult the list.
constexpr const char* enemySounds[] = {
    "pose_丸子.mp3",         "pose_布丁.mp3",         "pose_怀表.mp3",     "pose_果冻.mp3",         "pose_甜甜圈.mp3",
    "pose_茶壶.mp3",         "pose_蛋糕.mp3",         "pose_超级果冻.mp3", "pose_软糖.mp3",         "pose_阳伞.mp3",
    "pose_鸡蛋布丁.mp3",     "丸子_弹丸成一排.mp3",   "丸子_弹丸扩散.mp3", "丸子_弹丸收成一圈.mp3", "怀表_蛛网.mp3",
    "甜甜圈_漩涡弹出现.mp3", "甜甜圈_漩涡弹回收.mp3", "连续弹幕.mp3",      "阳伞_冲刺撞墙.mp3",     "阳伞_旋转.mp3",
    "普攻_boss.mp3",         "普攻_甜甜圈.mp3",       "普攻_糖果.mp3",     "普攻_鸡蛋布丁.mp3",     "怪物分裂.mp3",
    "怪物消失.mp3",          "怪物消失后出现.mp3",    "怪物激光.mp3",      "生产小怪.mp3",
};

// Evaluated at compile time, so a type numbered effectTypeCount or higher stops the build instead
// of writing past the array. A number without a row, such as 22, keeps a default AudioInfo.
constexpr auto infoByNumber = [] {
    std::array<AudioInfo, effectTypeCount> infos{};
    for (const Effect& effect : effects)
        infos[int(effect.type)] = effect.info;
    return infos;
}();

// A quarter of a second, less a hair: fifteen frames must count as one, however their sum is rounded.
constexpr double placeHeldFor = 0.2499;

// Makes any value a valid index for infoByNumber and m_playing: 1 to 88 stay as they are, while a
// cast -3 or 200 becomes 0 and shares the entry of none.
int numberOf(EffectType effect) { return int(effect) > 0 && int(effect) < effectTypeCount ? int(effect) : 0; }

bool isSoundOn()
{
    // The test switch comes first and overrules the saved setting, which is then not even read.
    return !TestData::s_closeSound && LocalDataSer::getInstance()->getValue(LocalDataType::soundOn) != 0;
}

} // namespace

int AudioSer::playEffect(EffectType effect, bool stoppable, float volume)
{
    if (!isSoundOn())
        return sound::none;

    // Places belong to the effect, not to the file: thorns and thornSpikes play the same file, yet
    // each has its own five.
    Playing& playing = m_playing[numberOf(effect)];
    // The place that is free soonest. If even this one is still held, so are the other four.
    double& freeAt = *std::ranges::min_element(playing.placesFreeAt);
    if (freeAt > loop::seconds())
        return sound::none;
    // Five starts at 10.0 hold their places until 10.2499, so a sixth at 10.1 is refused and one
    // at 10.25 goes through. The reference writes straight into placesFreeAt, and the place stays
    // taken whatever sound::play() answers.
    freeAt = loop::seconds() + placeHeldFor;

    const AudioInfo& info = getEffectAudioInfo(effect);
    const int id = sound::play(info.file, {.volume = volume < 0 ? info.volume : volume});
    // A newer stoppable start replaces the id of an earlier one, which stopEffect() can then no
    // longer reach. A start without the flag leaves the remembered id alone.
    if (stoppable)
        playing.stoppableId = id;
    return id;
}

void AudioSer::playEffect(std::string_view file, float volume)
{
    // The volume is passed on as it is; a negative one does not select a default here. The id is
    // dropped, so neither stopEffect() nor clearData() can end this sound.
    if (isSoundOn())
        sound::play(file, {.volume = volume});
}

void AudioSer::stopEffect(EffectType effect)
{
    // The id is forgotten as it is used, so a second call passes sound::none and not the id of a
    // sound already stopped.
    sound::stop(std::exchange(m_playing[numberOf(effect)].stoppableId, sound::none));
}

void AudioSer::preloadEffects()
{
    // Only the test switch prevents loading. The player's own setting is not asked, so sounds
    // switched on later have been preloaded too.
    if (TestData::s_closeSound)
        return;
    for (const Effect& effect : effects)
        sound::preload(effect.info.file);
    for (const char* file : enemySounds)
        sound::preload(file);
}

void AudioSer::clearData()
{
    // The exchange resets the five places and the id in one step and hands back the old entry,
    // whose id is still needed for the stop.
    for (Playing& playing : m_playing)
        sound::stop(std::exchange(playing, {}).stoppableId);
}

// The reference points into a static table, so callers may keep it.
const AudioInfo& AudioSer::getEffectAudioInfo(EffectType effect) { return infoByNumber[numberOf(effect)]; }
