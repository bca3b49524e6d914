#pragma once
#include "Classes/Util/HeadingTracker.h"
#include "engine/action/TimedAction.h"

// Motions under constant acceleration: a rush that brakes, a wheel that runs out, an orb that gathers
// speed. Each start reads where the node stands; copies and reverses carry no callbacks.
class QzVarAction : public TimedAction {
public:
    enum VarType { UNIFORM, ACCELERATE, DECELERATE }; // accelerate from rest, decelerate to rest

protected:
    struct Profile {
        double startSpeed = 0;
        double acceleration = 0;

        float speedAfter(float seconds) const { return float(startSpeed + acceleration * seconds); }
        float amountAfter(float seconds) const { return float((startSpeed + acceleration * seconds / 2) * seconds); }
    };

    QzVarAction(float duration, VarType type) : TimedAction(duration), m_type(type) {}
    Profile profileFor(float amount) const; // covers it in this action's duration

    VarType m_type;
};

class QzMoveVarBy : public QzVarAction {
public:
    static QzMoveVarBy* create(float duration, Vec2 delta, VarType type);
    // Lasts until the end speed is reached; when it never would be, nothing moves.
    static QzMoveVarBy* create(float startSpeed, float endSpeed, float acceleration, Vec2 direction);
    QzMoveVarBy(float duration, Vec2 delta, VarType type);
    QzMoveVarBy(float startSpeed, float endSpeed, float acceleration, Vec2 direction);

    // As of the last step.
    float getCurDuration() const { return m_seconds; }
    float getCurVelocity() const { return m_profile.speedAfter(m_seconds); }
    float getCurDistance() const { return m_profile.amountAfter(m_seconds); }

    enum UpdateMode { BOTH, X_ONLY, Y_ONLY }; // one axis, so that another motion can drive the other
    UpdateMode updateMode = BOTH;
    Function<void(float)> velocityFunc; // the speed of each step; negative when it leads left or down

protected:
    void calVarData(Vec2 delta); // also resets updateMode and velocityFunc
    void start(Node* node) override;
    void step(Node* node, float t) override;

private:
    Profile m_profile;
    Vec2 m_direction;
    Vec2 m_start;
    float m_seconds = 0;
};

// Measures its way when it starts, and so forgets updateMode and velocityFunc then.
class QzMoveVarTo : public QzMoveVarBy {
public:
    static QzMoveVarTo* create(float duration, Vec2 point, VarType type);
    QzMoveVarTo(float duration, Vec2 point, VarType type) : QzMoveVarBy(duration, {}, type), m_point(point) {}
    QzMoveVarTo* copy() const override;

protected:
    void start(Node* node) override;

private:
    Vec2 m_point;
};

class QzRotateVarBy : public QzVarAction {
public:
    static QzRotateVarBy* create(float duration, float degrees, VarType type);
    QzRotateVarBy(float duration, float degrees, VarType type);
    QzRotateVarBy* copy() const override;
    QzRotateVarBy* reverse() const override;

protected:
    void start(Node* node) override;
    void step(Node* node, float t) override;

private:
    float m_degrees;
    Profile m_profile;
    float m_start = 0;
};

// Adds to the scale; it does not multiply.
class QzScaleVarBy : public QzVarAction {
public:
    static QzScaleVarBy* create(float duration, float change, VarType type);
    static QzScaleVarBy* create(float duration, float changeX, float changeY, VarType type);
    QzScaleVarBy(float duration, Vec2 change, VarType type);
    QzScaleVarBy* copy() const override;
    QzScaleVarBy* reverse() const override;

protected:
    void start(Node* node) override;
    void step(Node* node, float t) override;

private:
    Vec2 m_change;
    Profile m_share; // from 0 to 1
    Vec2 m_start;
};

// An orbit, clockwise for positive degrees. The node first jumps onto the start radius; the radius then
// follows the share of the angle that is swept.
class QzCircleVarBy : public QzVarAction {
public:
    static QzCircleVarBy* create(float duration, Vec2 center, float startRadius, float endRadius, float degrees,
                                 VarType type);
    QzCircleVarBy(float duration, Vec2 center, float startRadius, float endRadius, float degrees, VarType type);
    QzCircleVarBy* copy() const override;
    QzCircleVarBy* reverse() const override;

    void resetRadius(float radius) { m_startRadius = m_endRadius = radius; }
    float getCurRadius() const { return m_radius; }
    void setCurRadius(float radius) { m_radius = radius; }
    Vec2 getPosition(float angle, float radius) const { return m_center + Vec2::polar(angle, radius); }
    float getTowardAngle() const { return m_tracker.getHeading(); }

    // Told the heading whenever the node has moved.
    const HeadingFunc& getChangeRotationFunc() const { return m_onHeading; }
    void setChangeRotationFunc(HeadingFunc function) { m_onHeading = std::move(function); }
    bool getChangeRotation() const { return m_changeRotation; } // a note for the owner; the motion ignores it
    void setChangeRotation(bool change) { m_changeRotation = change; }

protected:
    void start(Node* node) override;
    void step(Node* node, float t) override;

private:
    Vec2 m_center;
    float m_startRadius;
    float m_endRadius;
    float m_degrees;
    Profile m_profile; // in radians
    float m_startAngle = 0;
    float m_radius = 0;
    HeadingTracker m_tracker;
    bool m_changeRotation = false;
    HeadingFunc m_onHeading;
};
