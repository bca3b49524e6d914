#pragma once
#include "engine/math/Vec2.h"
#include <string>
#include <vector>

class GuankiaProgressManager;

// The skill bag of a mode, as the skill page lays it out.
class PlayerBagInfo {
public:
    PlayerBagInfo(int slots, std::vector<Vec2> points, float holeScale)
        : m_slots(slots), m_points(std::move(points)), m_holeScale(holeScale)
    {
    }

    int getSkillCount() const { return m_slots; }
    const std::vector<Vec2>& getBagSkillPoints() const { return m_points; } // from the bag's centre, by slot
    float getHoleScale() const { return m_holeScale; }

private:
    int m_slots;
    std::vector<Vec2> m_points;
    float m_holeScale;
};

// The rules that differ between the kinds of game. Whoever needs one asks
// current::mode(). "Turn" is the endless lap; a room index counts within it.
class GameModeFeatureBase {
public:
    virtual ~GameModeFeatureBase() = default;

    virtual float getGuankiaEnemyHPMultiple(int turn, int roomIndex) const = 0;
    virtual float getEnemyHurtMultiple(int turn, int roomIndex) const = 0;
    virtual GuankiaProgressManager* getGuankiaProgressManager() const = 0; // null in the daily challenge
    virtual void createGuankiaProgressData(int turn, bool recover) = 0;    // a new room list, or the stored one

    // Translated. The index is the chapter less one.
    virtual std::string getChapterBossTitles(int chapterIndex) const = 0;
    virtual std::string getChapterFloorTitles(int chapterIndex) const = 0;

    std::string getName() const { return m_names.name; } // for events and keys: never translated
    std::string getEventGuankiaBaseName() const { return m_names.eventBase; }
    const std::vector<int>& getLevelScore() const { return m_gradeScores; } // the most of each grade of the results
    const PlayerBagInfo& getPlayerBagInfo() const { return m_bag; }
    virtual bool isNegaArtiActive() const { return false; }
    virtual bool isGemstoneActive() const { return false; }
    int getActiveMapCount() const { return 7; }

protected:
    struct Names {
        const char* name;
        const char* eventBase; // how the names of its room events begin
    };
    GameModeFeatureBase(Names names, std::vector<int> gradeScores, PlayerBagInfo bag);

    // The publisher can make enemies grow faster or slower; in the first run they always grow slower.
    void setEnemyHPAndHurtMultiple(const std::string& hpKey, const std::string& hurtKey);
    float adjustEnemyHPMultiple(float multiple) const;
    float adjustEnemyHurtMultiple(float multiple) const;

private:
    Names m_names;
    std::vector<int> m_gradeScores;
    PlayerBagInfo m_bag;
    float m_hpGrowth = 1;
    float m_hurtGrowth = 1;
};
