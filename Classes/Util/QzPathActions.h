#pragma once
#include "Classes/Util/HeadingTracker.h"
#include "engine/action/SplineAction.h"

// Flights along curves, relative to where the node stands at their start. Most tell their heading whenever
// the node has moved, so that a bullet can face its way. Copies and reverses carry no callbacks.

// Base of curves that go along with whatever else moves the node meanwhile.
class QzStackingAction : public TimedAction {
protected:
    using TimedAction::TimedAction;
    void start(Node* node) override;
    Vec2 advance(Node* node, Vec2 offset); // puts it at this offset from its start; answers the way since the last step

    HeadingTracker m_tracker;

private:
    Vec2 m_start;
    Vec2 m_previous;
};

class QzJumpBy : public QzStackingAction {
public:
    static QzJumpBy* create(float duration, Vec2 delta, float height, int jumps); // null for jumps below 0
    QzJumpBy(float duration, Vec2 delta, float height, int jumps)
        : QzStackingAction(duration), m_delta(delta), m_height(height), m_jumps(jumps)
    {
    }
    QzJumpBy* copy() const override;
    QzJumpBy* reverse() const override;

    const HeadingFunc& getOnChangeAngleFunc() const { return m_onHeading; }
    void setOnChangeAngleFunc(HeadingFunc function) { m_onHeading = std::move(function); }
    // Told the length of every step.
    const Function<void(Node*, float)>& getOnChangeVelocityFunc() const { return m_onVelocity; }
    void setOnChangeVelocityFunc(Function<void(Node*, float)> function) { m_onVelocity = std::move(function); }

protected:
    void step(Node* node, float t) override;

private:
    Vec2 m_delta;
    float m_height;
    int m_jumps;
    HeadingFunc m_onHeading;
    Function<void(Node*, float)> m_onVelocity;
};

class QzBezierBy : public QzStackingAction {
public:
    struct Curve {
        Vec2 end;
        Vec2 control1;
        Vec2 control2;
    };
    static QzBezierBy* create(float duration, const Curve& curve);
    QzBezierBy(float duration, const Curve& curve) : QzStackingAction(duration), m_curve(curve) {}
    QzBezierBy* copy() const override;
    QzBezierBy* reverse() const override;

    const HeadingFunc& getChangeRotationFunc() const { return m_onHeading; }
    void setChangeRotationFunc(HeadingFunc function) { m_onHeading = std::move(function); }
    bool getReverseAngle() const { return m_reverseAngle; } // tell the opposite heading
    void setReverseAngle(bool reverse) { m_reverseAngle = reverse; }

protected:
    void step(Node* node, float t) override;

private:
    Curve m_curve;
    HeadingFunc m_onHeading;
    bool m_reverseAngle = false;
};

class QzParabola : public TimedAction {
public:
    struct Arc {
        float width; // between its two points of height 0
        float height;
        float from; // these three are shares of the width
        float to;
        float limit; // from here on the node falls straight down
    };
    static QzParabola* create(float duration, float width, float height, float from, float to);
    // Rises by `height` and meets the landing point after `duration`; falls on for count - 1 times as long.
    static QzParabola* create(float duration, Vec2 landing, float height, int count);
    QzParabola(float duration, const Arc& arc);
    QzParabola* copy() const override;

protected:
    void start(Node* node) override;
    void step(Node* node, float t) override;

private:
    Vec2 pointAt(float share) const;

    Arc m_arc;
    Vec2 m_origin;
};

class QzCardinalSplineBy : public SplineAction {
public:
    static QzCardinalSplineBy* create(float duration, PointArray* points, float tension); // null without points
    QzCardinalSplineBy* copy() const override;
    QzCardinalSplineBy* reverse() const override;

    const HeadingFunc& getOnChangeAngleFunc() const { return m_onHeading; }
    void setOnChangeAngleFunc(HeadingFunc function) { m_onHeading = std::move(function); }

protected:
    void start(Node* node) override;
    void place(Node* node, Vec2 point) override;

private:
    Vec2 m_start;
    HeadingTracker m_tracker;
    HeadingFunc m_onHeading;
};
