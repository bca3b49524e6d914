/*
 * Keeps a note of a run's unpaid diamonds in the local data, one for each difficulty, and turns
 * leftover notes into a single payment. The key is built from the current difficulty, so a note is
 * written, read or cleared for whatever difficulty is set at that moment. Small amounts and those
 * outside normal games get no note; secure() credits them at once instead, and release() takes
 * them back.
 */
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Main/DiamondCompensationBoard.h"
#include "Classes/Main/SettleScoreHelper.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/data/Store.h"

namespace {

std::string getUnrewardedDiamondKey()
{
    const GameDifficulty difficulty = CommonData::getInstance()->getGameDifficulty();
    return "ol538xlcmmksppcy518pvvls0495679557807" + std::to_string(int(difficulty));
}

void clearRecord() { LocalDataSer::getInstance()->setValue(getUnrewardedDiamondKey(), 0); }

bool getsRecord(int diamonds)
{
    return CommonData::getInstance()->isNormalGame() && diamonds > ProxyDataMgr::getInstance()->adjustDiamondValue(100);
}

// Makes the difficulty the current one, because saved runs are looked up by that.
int takeDueDiamonds(GameDifficulty difficulty)
{
    CommonData::getInstance()->setGameDifficulty(difficulty);
    const int diamonds = LocalDataSer::getInstance()->getValue(getUnrewardedDiamondKey());
    // A run that can still be resumed keeps its note, since it may yet reach its results.
    if (diamonds <= 0 || GameRoot::getInstance()->getGameProgressDataManager()->enableUseGameProgressData())
        return 0;
    LogUtil::log("gameDifficutly:%d 需要补偿:%d", int(difficulty), diamonds);
    // From here the amount exists only in the return value, so the caller has to pay it in the
    // same transaction.
    clearRecord();
    return diamonds;
}

// An odd number, so that who has tampered with the record does not see that there is a limit.
int drawLimit()
{
    const int limit = RandUtil::randInt(13186, 15678);
    // Halving comes before the adjustment and drops the remainder: 13187 becomes 6593.
    return ProxyDataMgr::getInstance()->adjustDiamondValue(GameDefineData::isBrastow() ? limit / 2 : limit);
}

} // namespace

void DiamondCompensation::recordUnrewardedDiamondForScore()
{
    const int score = SettleScoreHelper::createSettleScoreInfos().total;
    if (score <= 0)
        return;
    const int diamonds = NumericalHelper::getDiamondWithSettleScore(score);
    LogUtil::log("save scoreDiamond:%d", diamonds);
    recordUnrewardedDiamond(diamonds);
}

void DiamondCompensation::recordUnrewardedDiamond(int diamonds)
{
    if (getsRecord(diamonds))
        LocalDataSer::getInstance()->setValue(getUnrewardedDiamondKey(), diamonds);
}

void DiamondCompensation::removeRecord()
{
    if (CommonData::getInstance()->isNormalGame())
        clearRecord();
}

void DiamondCompensation::secure(int diamonds)
{
    if (getsRecord(diamonds))
        recordUnrewardedDiamond(diamonds);
    else
        CommonData::getInstance()->addDiamondOnlyForLocalData(diamonds);
}

// Reverses secure(), so it needs the same amount and the same kind of game. Where the threshold
// comes to 100, an amount of 40 was credited and is subtracted here, while 500 had only a note.
void DiamondCompensation::release(int diamonds)
{
    removeRecord();
    if (!getsRecord(diamonds))
        CommonData::getInstance()->addDiamondOnlyForLocalData(-diamonds);
}

bool DiamondCompensation::checkUnrewardedDiamond()
{
    const store::Transaction allOrNothing; // the records go in the same write in which the board stores the diamonds
    // Two int amounts can exceed an int together, so the sum is wide and is narrowed only after
    // the limit.
    std::int64_t due = 0;
    for (const GameDifficulty difficulty : {GameDifficulty::easy, GameDifficulty::endless})
        due += takeDueDiamonds(difficulty);
    // The loop leaves the difficulty at endless.
    CommonData::getInstance()->setGameDifficulty(GameDifficulty::easy);
    if (due == 0)
        return false;

    make<DiamondCompensationBoard>()->show(
        LanguageService::getText("钻石"), LanguageService::getText("你有未结算的钻石"),
        int(std::min<std::int64_t>(due, drawLimit())), VqGetDiamondMethod::Compensation);
    PlatformHelper::getInstance()->event("通用_补偿");
    return true;
}
