#pragma once
#include "Classes/Service/Types/GuankiaType.h"
#include <vector>

// The shape of a mode's run, or of one endless lap.
struct NormalGameGuankiaConfig {
    int chapterCount = 0;
    int roomsPerChapter = 0;    // with its boss
    int specialRoomCount = 0;   // between the last chapter and the queen
    std::vector<int> barCounts; // by chapter
    std::vector<int> eliteCounts;
    std::vector<int> difficulties; // 1 to 3, by position
    bool endsWithQueen = false;

    int getChapterRoomCount() const { return chapterCount * roomsPerChapter; }
    int getTotalGuankiaCount() const { return getChapterRoomCount() + specialRoomCount + (endsWithQueen ? 1 : 0); }
};

// The doors that lead to one position of a run: one, or two to choose from.
struct GuankiaTypeChoice {
    int count = 0;
    GuankiaType types[2] = {};

    bool offers(GuankiaType type) const { return (count > 0 && types[0] == type) || (count > 1 && types[1] == type); }
    bool hasBonfire() const { return offers(GuankiaType::bar); }
    bool hasElite() const { return offers(GuankiaType::elite); }
    bool operator==(const GuankiaTypeChoice&) const = default;
};

// Decides where the elites, bars and bosses of a run stand. The room list then picks a room for each door.
class GuankiaTypeManager {
public:
    explicit GuankiaTypeManager(NormalGameGuankiaConfig config) : m_config(std::move(config)) {}

    void createDataForNewGame();
    const GuankiaTypeChoice& getGuankiaTypeChoice(int position) const { return m_choices.at(position); }
    void clearGuankiaTypeChoice() { m_choices.clear(); }
    void printAllGuankiaTypeChoice() const;

private:
    bool createChapterGuankiaTypeChoice(int chapter, int bars, int elites); // false when they did not all fit

    NormalGameGuankiaConfig m_config;
    std::vector<GuankiaTypeChoice> m_choices;
};
