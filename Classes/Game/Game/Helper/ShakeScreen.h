#pragma once

// The shakes that hits, blasts and heavy landings give the room's view, unless the player has switched them off.
// Each answers an id for stopShake(). Angles are radians.
struct ShakeScreen {
    enum StrengthType { WEAK, MIDDLE, STRONG };
    enum TowardType { VERTICAL, HORIZONTAL, ALONG_ANGLE };
    enum DurationType {
        SHORT,
        TIMED, // for the given seconds
        LONG,  // until its starter stops it, twenty seconds at most
    };
    static constexpr int noShake = -1;

    static int shake(StrengthType strength, TowardType toward, DurationType duration, float seconds = 0,
                     float angle = 0);
    static int shakeWeak(float angle) { return shake(WEAK, ALONG_ANGLE, SHORT, 0, angle); }
    static int shakeMiddle(float angle) { return shake(MIDDLE, ALONG_ANGLE, SHORT, 0, angle); }
    static int shakeStrong(float angle) { return shake(STRONG, ALONG_ANGLE, TIMED, 0.15f, angle); }
    static int shakeCommon(float angle) { return shakeWeak(angle); }
    static int rotateShake();
    static void stopShake(int id);
};
