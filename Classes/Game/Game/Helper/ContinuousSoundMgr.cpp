/*
 * Turns a wanted duration into a number of plays and runs them as an action on the owner. The
 * length of a sound comes from a small table, looked up by its exact file name.
 */
#include "Classes/Game/Game/Helper/ContinuousSoundMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Util/Assertion.h"
#include <cmath>

float getAudioTime(std::string_view file)
{
    static constexpr std::pair<std::string_view, float> lengths[] = {
        {CommonSoundFilename::ENEMY_ATTACK_BOSS_BIG, 0.8f}, {CommonSoundFilename::ENEMY_BOSS_UMBRELLA_SPIN, 0.7f},
        {CommonSoundFilename::ENEMY_LASER, 0.2f},           {CommonSoundFilename::PLAYER_SKILL_ANYINGSHEXIAN, 0.15f},
        {CommonSoundFilename::ENEMY_RUSH, 0.35f},
    };
    for (const auto& [name, seconds] : lengths)
        if (name == file)
            return seconds;
    return 0;
}

void ContinuousSoundMgr::playAudio(const std::string& file, float seconds, Node* owner, float volume)
{
    const float length = getAudioTime(file);
    // Rounds to the nearest whole number: a laser sound of 0.2 seconds is played 5 times for 1
    // second, and not at all for 0.05. A sound without a length is played once.
    const int count = length > 0 ? int(std::lround(seconds / length)) : 1;
    expect(count < 100);
    playAudio(file, count, length, owner, volume);
}

void ContinuousSoundMgr::playAudio(const std::string& file, int count, float interval, Node* owner, float volume)
{
    if (count <= 0)
        return;
    const Action sounds =
        repeat(count, {call([file, volume] { AudioSer::getInstance()->playEffect(file, volume); }), wait(interval)});
    // An enemy gets the action through its own method for pausable actions; a plain run() would
    // play on while it is held.
    if (auto* enemy = dynamic_cast<BaseEnemy*>(owner))
        enemy->runActionWithPauseTag(sounds);
    else
        owner->run(sounds);
}
