/*
 * Sets the doors for each position of a run. All positions start as a single normal door, and the
 * queen, if there is one, takes the last. Each chapter then gets its boss and fixed bar, followed
 * by the other bars and the elites at random free positions. Random placing can block itself, so a
 * chapter that does not work out is laid out again from the start.
 */
#include "Classes/Game/Main/GuankiaProgress/GuankiaTypeManager.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/GuankiaTypeInfoSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr GuankiaTypeChoice normalDoor = {1, {GuankiaType::normal}};
constexpr GuankiaTypeChoice eliteDoor = {1, {GuankiaType::elite}};
constexpr GuankiaTypeChoice bossDoor = {1, {GuankiaType::boss}};
constexpr GuankiaTypeChoice barDoor = {1, {GuankiaType::bar}};
// In a pair the special kind stands second; the placing code reads it from there.
constexpr GuankiaTypeChoice normalOrBar = {2, {GuankiaType::normal, GuankiaType::bar}};
constexpr GuankiaTypeChoice normalOrElite = {2, {GuankiaType::normal, GuankiaType::elite}};

constexpr int guidedOpeningRooms = 5;
constexpr int firstBarPosition = 5;
constexpr int mostSpacedElites = 4; // more may stand side by side, and earlier
constexpr int firstSpacedElitePosition = 3;
// Where four elites and a bar share ten positions, one layout in a hundred runs out of room.
constexpr int mostLayouts = 100;

} // namespace

void GuankiaTypeManager::createDataForNewGame()
{
    clearGuankiaTypeChoice();
    m_choices.resize(m_config.getTotalGuankiaCount(), normalDoor);
    if (m_config.endsWithQueen)
        m_choices.back() = bossDoor;

    for (int chapter = 1; chapter <= m_config.chapterCount; ++chapter) {
        // Each try resets the chapter's doors, so a failed one leaves nothing behind for the next.
        bool fits = false;
        for (int layout = 0; layout < mostLayouts && !fits; ++layout)
            fits = createChapterGuankiaTypeChoice(chapter, m_config.barCounts[chapter - 1],
                                                  m_config.eliteCounts[chapter - 1]);
        expect(fits); // else the chapter keeps as many as did
    }
}

bool GuankiaTypeManager::createChapterGuankiaTypeChoice(int chapter, int bars, int elites)
{
    // For chapter 2 with 10 rooms, start is 10 and end is 20: the boss stands at 19 and the fixed
    // bar at 18.
    const int start = (chapter - 1) * m_config.roomsPerChapter;
    const int end = start + m_config.roomsPerChapter;
    std::fill(m_choices.begin() + start, m_choices.begin() + end, normalDoor);
    m_choices[end - 1] = bossDoor;
    if (bars > 0)
        m_choices[end - 2] = barDoor;

    const bool guided = chapter == 1 && LocalDataSer::getInstance()->getValue(LocalDataType::firstRoomGuide);
    // The first room of a chapter stays normal. This also keeps the look at the position before,
    // in the lambda below, inside the chapter.
    const int firstFree = start + (guided ? guidedOpeningRooms : 1);
    const auto place = [&](const GuankiaTypeChoice& choice, int lowest, bool spaced) {
        const GuankiaType kind = choice.types[choice.count - 1];
        std::vector<int> allowed;
        // `lowest` counts from the start of the run, not of the chapter. With 10 rooms a chapter
        // it matters only in the first, as the second is free from 11 on. Stopping before the boss
        // keeps at + 1 in range.
        for (int at = std::max(firstFree, lowest); at < end - 1; ++at)
            if (m_choices[at] == normalDoor &&
                !(spaced && (m_choices[at - 1].offers(kind) || m_choices[at + 1].offers(kind))))
                allowed.push_back(at);
        if (allowed.empty())
            return false;
        m_choices[allowed[RandUtil::randInt(0, int(allowed.size()) - 1)]] = choice;
        return true;
    };

    // Counts from 1 because the bar before the boss is already placed. That one also blocks the
    // position in front of it for another bar.
    for (int bar = 1; bar < bars; ++bar)
        if (!place(normalOrBar, firstBarPosition, true))
            return false;
    // With 5 elites or more the spacing is dropped, and they may stand from position 1 on.
    const bool spaced = elites <= mostSpacedElites;
    for (int elite = 0; elite < elites; ++elite)
        if (!place(bars > 0 ? normalOrElite : eliteDoor, spaced ? firstSpacedElitePosition : 1, spaced))
            return false;
    return true;
}

void GuankiaTypeManager::printAllGuankiaTypeChoice() const
{
    int number = 0;
    for (const GuankiaTypeChoice& choice : m_choices) {
        std::string names;
        for (int door = 0; door < choice.count; ++door)
            names.append(GuankiaTypeInfoSer::getGuankiaTypeInfo(choice.types[door])->displayName).append(",");
        LogUtil::log("%02d  %s", ++number, names.c_str());
    }
}
