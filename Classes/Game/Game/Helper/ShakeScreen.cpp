/*
 * Translates a wished strength, direction and duration into a shake by the ShakeMgr of the mage's
 * current room. New shakes need both a room and the player's setting; without either, the caller
 * gets noShake.
 */
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Game/Helper/ShakeMgr.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/LocalDataSer.h"
#include <cmath>

namespace {

// Indexed without a check, so each StrengthType needs an entry here.
constexpr float amplitudes[] = {15, 20, 25}; // by StrengthType
constexpr float usualPeriod = 0.1f;
constexpr int longPeriods = 200;

ShakeMgr* roomShaker()
{
    const GameLayerBattleBase* room = current::mageRoom();
    return room ? room->getShakeMgr() : nullptr;
}

ShakeMgr* wantedShaker()
{
    return LocalDataSer::getInstance()->getValue(LocalDataType::shakeOn) != 0 ? roomShaker() : nullptr;
}

} // namespace

int ShakeScreen::shake(StrengthType strength, TowardType toward, DurationType duration, float seconds, float angle)
{
    ShakeMgr* shaker = wantedShaker();
    if (!shaker)
        return noShake;
    const float heading = toward == ALONG_ANGLE ? angle : toward == VERTICAL ? pi / 2 : 0;
    const Vec2 offset = Vec2::polar(heading, amplitudes[strength]);
    // A LONG shake lasts 200 periods of 0.1, or 20 seconds, unless stopped.
    if (duration != TIMED)
        return shaker->createShake(duration == LONG ? longPeriods : 1, usualPeriod, offset);
    // Whole swings are fitted to the time: 0.33 seconds become 3 swings of 0.11. Very short times
    // round to 0, hence the guard against dividing by it.
    const int count = int(std::lround(seconds / usualPeriod));
    return shaker->createShake(count, count > 0 ? seconds / count : 0, offset);
}

int ShakeScreen::rotateShake()
{
    ShakeMgr* shaker = wantedShaker();
    return shaker ? shaker->createRotateShake() : noShake;
}

void ShakeScreen::stopShake(int id)
{
    // The setting is not asked, so a shake begun before it was turned off can still be stopped.
    if (ShakeMgr* shaker = roomShaker())
        shaker->stopShake(id);
}
