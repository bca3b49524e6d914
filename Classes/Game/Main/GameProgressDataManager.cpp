/*
 * Decides when a run may be saved, resumed or given up. Beside the record, the store holds a flag
 * that a run exists and a count of its resumes, and the questions about a saved run are answered
 * from these two, not from the record. Saving sets the flag, resuming raises the count, and
 * clearing zeroes both.
 */
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Game/Main/SavedRunKey.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/TestData.h"
#include "engine/data/Store.h"
#include "engine/node/Events.h"

namespace {

LocalDataSer* saved() { return LocalDataSer::getInstance(); }

bool hasSavedRun() { return isRecordGameMode() && saved()->getValue(getGameProgressDataExistedKey()); }

} // namespace

bool isRecordGameMode()
{
    return CommonData::getInstance()->isNormalGame() && !saved()->getValue(LocalDataType::firstRun);
}

int getUseGameProgressDataTimeMax() { return TestData::s_testMaxUseGameProgressDataTime ? 999 : 3; }

std::string getGameProgressDataExistedKey() { return savedRunKey("GameProgressDataExistedKey_8_"); }

std::string getActiveExistedGameProgressDataTimeKey() { return savedRunKey("ActiveExistedGameProgressDataTimeKey_8_"); }

void GameProgressDataManager::recordGameProgress()
{
    if (!isRecordGameMode())
        return;
    // Open until the function returns, so the notice has to be posted inside this scope for its
    // observers' writes to belong to it.
    const store::Transaction together;
    m_record.saveData();
    m_statistics.saveData();
    current::mode()->getGuankiaProgressManager()->recordDataToCache();
    // The resume count is left as it is: it adds up over the whole run, however many rooms are
    // saved in between.
    saved()->setValue(getGameProgressDataExistedKey(), 1);
    notices::post(GameEvent::SAVE_GAME_PROGRESS);
}

void GameProgressDataManager::loadGameProgress()
{
    if (!isRecordGameMode())
        return;
    m_record.loadData();
    m_statistics.loadData();
}

void GameProgressDataManager::clearGameProgress()
{
    if (isRecordGameMode()) {
        const store::Transaction together;
        // The stored record itself stays; with the flag at 0 it no longer counts as a saved run.
        saved()->setValue(getGameProgressDataExistedKey(), 0);
        saved()->setValue(getActiveExistedGameProgressDataTimeKey(), 0);
    }
    // Done in every mode, since challenge and test runs also start from the cleared record in
    // memory.
    m_statistics.clearData();
    m_record.clear();
}

void GameProgressDataManager::addActiveExistedGameProgressDataTime()
{
    if (isRecordGameMode())
        saved()->addValue(getActiveExistedGameProgressDataTimeKey(), 1);
}

int GameProgressDataManager::getActiveExistedGameProgressDataTime() const
{
    return saved()->getValue(getActiveExistedGameProgressDataTimeKey());
}

bool GameProgressDataManager::enableUseGameProgressData() const
{
    // With a limit of 3, counts 0, 1 and 2 allow a resume, and 3 does not.
    return hasSavedRun() && getActiveExistedGameProgressDataTime() < getUseGameProgressDataTimeMax();
}

bool GameProgressDataManager::hasGameProgressDataAndDisableRecord() const
{
    return hasSavedRun() && !enableUseGameProgressData();
}

// A fall that the mage has survived drops the saved run, and the next cleared room brings it back.
bool GameProgressDataManager::isLostOnLeaving() const
{
    // Without a saved run, room index 2 is not yet a loss, but 3 is.
    const bool isDropped =
        isRecordGameMode() && !hasSavedRun() && CommonData::getInstance()->getTurnGuankiaIndex() > firstSavedRoom;
    return isDropped || hasGameProgressDataAndDisableRecord();
}
