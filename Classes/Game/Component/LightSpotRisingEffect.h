/*
 * Keeps all that shapes the dots in one Look value, whose member initialisers make up the standard
 * look. The inline getters and setters only read or store a value there and start nothing by
 * themselves. The rectangle and the running action are held outside the look, so replacing the
 * look as a whole leaves both untouched.
 */
#pragma once
#include "Classes/Base/BaseNode.h"

// Dots of light that appear in a rectangle, drift away and vanish. show() begins with the standard
// look, so change the look after it.
class LightSpotRisingEffect : public BaseNode {
public:
    enum MoveAngleType { ANY_DIRECTION, UP, ROUGHLY_UP };
    enum DisappearType { SHRINK, FADE };

    static LightSpotRisingEffect* create() { return make<LightSpotRisingEffect>(); }
    LightSpotRisingEffect* show(const Rect& area, float lifeTime, float interval, Node* parent); // life 0: for ever

    float getrate() const { return m_look.rate; }
    void changeRate(float rate); // at 2 the dots come twice as often and are twice as fast
    void setStableScale(float scale);

    // The reference points into m_look and shows the new name after a call of setSpotFilename().
    // Copy it to keep the old one.
    const std::string& getSpotFilename() const { return m_look.picture; }
    void setSpotFilename(const std::string& picture) { m_look.picture = picture; }
    // Hands out a copy of the function, so a caller who wants to change it has to give it back
    // through the setter.
    Function<void(BaseSprite*)> getOnSpotCreateFunc() const { return m_look.onSpot; }
    void setOnSpotCreateFunc(Function<void(BaseSprite*)> function) { m_look.onSpot = std::move(function); }
    float getAppearScale() const { return m_look.appearScale; }
    void setAppearScale(float scale) { m_look.appearScale = scale; }
    float getAppearScaleVar() const { return m_look.appearScaleVar; }
    void setAppearScaleVar(float variance) { m_look.appearScaleVar = variance; }
    float getTargetScale() const { return m_look.targetScale; }
    void setTargetScale(float scale) { m_look.targetScale = scale; }
    float getTargetScaleVar() const { return m_look.targetScaleVar; }
    void setTargetScaleVar(float variance) { m_look.targetScaleVar = variance; }
    MoveAngleType getMoveAngleType() const { return m_look.moveAngleType; }
    void setMoveAngleType(MoveAngleType type) { m_look.moveAngleType = type; }
    DisappearType getDisappearType() const { return m_look.disappearType; }
    void setDisappearType(DisappearType type) { m_look.disappearType = type; }

private:
    // One assignment of a fresh Look resets every setting at once, the rate and the function
    // included. A new setting needs its initialiser here to take part in that.
    struct Look {
        std::string picture = "flash_dot.png";
        Function<void(BaseSprite*)> onSpot;
        float rate = 1;
        float appearScale = 0.5f;
        float appearScaleVar = 0.1f;
        float targetScale = 1;
        float targetScaleVar = 0.2f;
        MoveAngleType moveAngleType = ANY_DIRECTION;
        DisappearType disappearType = SHRINK;
    };

    void createLightSpot();

    Rect m_area;
    Look m_look;
    RunningAction m_spawning;
};
