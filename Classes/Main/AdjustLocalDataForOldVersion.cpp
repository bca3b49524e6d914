/*
 * Brings saved scores and ranks from earlier rules into line with the present ones. Each
 * conversion goes through once(), which stores a mark together with the converted values. For the
 * score, the old thresholds tell the rank and the present table tells what that rank now costs;
 * only afterwards is the score held to the end of rank 30's entry.
 */
#include "Classes/Main/AdjustLocalDataForOldVersion.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include "engine/data/Store.h"
#include <algorithm>

namespace {

constexpr int oldRankScores[] = {200, 500, 900, 1400, 2000, 2700, 3500, 4400, 5400, 6500};

void once(std::string_view mark, void (*convert)())
{
    LocalDataSer* saved = LocalDataSer::getInstance();
    if (saved->getValue(mark))
        return;
    // The transaction has to last until convert() returns, so that the mark is not stored without
    // the result. A conversion that finds nothing to do still leaves its mark.
    const store::Transaction allOrNothing;
    saved->setValue(mark, 1);
    convert();
}

void adjustExpScore()
{
    const int score = LocalDataSer::getInstance()->getValue(LocalDataType::experience);
    if (score <= 0)
        return;
    // The rank is the number of old thresholds that the score has reached: 899 gives 2, 900 gives
    // 3, and 6500 or more gives 10. Below 200 it is 0.
    const int rank = int(std::ranges::upper_bound(oldRankScores, score) - oldRankScores);
    LogUtil::log("gg_adjustExpScoreForNewVersion originRank:%d oriScore:%d", rank, score);
    if (const ExpRankConfig* row = ResConfigSer::getInstance()->getExpRankConfig(rank)) {
        LogUtil::log("gg_adjustExpScoreForNewVersion adjustScore:%d", row->totalScore);
        LocalDataSer::getInstance()->setValue(LocalDataType::experience, row->totalScore);
    }
}

// The bar used to end at rank 30, while the score went on growing. The later ranks begin there, so that each one is
// earned and paid.
void returnToFormerLastRank()
{
    constexpr int formerLastRank = 30;
    const ExpRankConfig* row = ResConfigSer::getInstance()->getExpRankConfig(formerLastRank);
    // Only a score above the row's total is lowered; one that is equal or smaller stays.
    if (row && LocalDataSer::getInstance()->getValue(LocalDataType::experience) > row->totalScore)
        LocalDataSer::getInstance()->setValue(LocalDataType::experience, row->totalScore);
}

void doubleRank(ShopItemInfoBase* item)
{
    // Ranks 1, 2 and 3 become 2, 4 and 6, and others stay. A second pass would turn the new 2 into
    // 4, which is why this runs under a mark.
    if (item->getRank() >= 1 && item->getRank() <= 3)
        item->setRank(2 * item->getRank());
}

void adjustSkinAndBookRank()
{
    LogUtil::log("需要调整皮肤数值%d", 4);
    const PlayerSkinInfoSer* skins = PlayerSkinInfoSer::getInstance();
    for (int i = 0; i < skins->getPlayerSkinCount(); ++i)
        doubleRank(skins->getPlayerSkinInfo(i));
    const PlayerSkillBookInfoSer* books = PlayerSkillBookInfoSer::getInstance();
    for (int i = 0; i < books->getPlayerSkillBookInfoCount(); ++i)
        doubleRank(books->getPlayerSkillBookInfo(i));
}

} // namespace

void AdjustLocalDataForOldVersion::adjustExpScoreForNewVersion()
{
    once("adjust_exp_version_7", adjustExpScore);
    once("adjust_exp_version_8", returnToFormerLastRank);
}

void AdjustLocalDataForOldVersion::checkAdjustSkinAndBookRank() { once("local_data_skin_book", adjustSkinAndBookRank); }
