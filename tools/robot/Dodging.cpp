#include "tools/robot/Dodging.h"
#include "tools/robot/Floor.h"
#include <algorithm>
#include <cmath>

namespace robot {
namespace {

constexpr float tick = 0.05f; // seconds between two looks into the future
constexpr int ticksAhead = 12;
constexpr int ticksOfWalk[] = {2, 5, ticksAhead}; // after which he would stand again
constexpr int headings = 16;

// All costs are measured against a hit in the next tick, which costs 1.
constexpr float fading = 0.88f; // with each tick: what is far off may never come
constexpr float costOfCloseCall = 0.06f;
constexpr float costOfStraying = 0.06f; // from the wish
constexpr float costOfCorner = 0.12f;
constexpr float costOfTurning = 0.02f;
constexpr float costOfTickWalked = 0.004f;

// How far outside of it the point is at that time; below 0: inside. A shot must not slip through between two ticks.
float clearance(const Threat& threat, Vec2 point, float seconds)
{
    const Vec2 offset = point - threat.middle - threat.velocity * seconds;
    const Vec2 blur = threat.velocity * (tick / 2);
    return std::max(std::abs(threat.axis.dot(offset)) - threat.reach.x - std::abs(threat.axis.dot(blur)),
                    std::abs(threat.axis.cross(offset)) - threat.reach.y - std::abs(threat.axis.cross(blur)));
}

// The coming moments, each with the threats that he could meet in it.
class Future {
public:
    Future(const Floor& floor, const std::vector<Threat>& threats, Vec2 feet, float speed, Move wish)
        : m_floor(floor), m_feet(feet), m_speed(speed), m_wish(wish)
    {
        for (int ticks = 1; ticks <= ticksAhead; ++ticks)
            for (const Threat& threat : threats)
                if (const float seconds = float(ticks) * tick;
                    seconds > threat.harmlessFor && clearance(threat, feet, seconds) < speed * seconds + threat.berth)
                    m_near[ticks - 1].push_back(&threat);
    }

    // Gives up once it is above the limit.
    float getDanger(Move move, int walkedTicks, float limit) const
    {
        const Vec2 step = move ? Vec2::polar(*move, m_speed * tick) : Vec2();
        Vec2 feet = m_feet;
        float danger = 0;
        float share = 1;
        for (int ticks = 1; ticks <= ticksAhead && danger < limit; ++ticks, share *= fading) {
            if (move && ticks <= walkedTicks)
                feet = m_floor.walk(feet, step);
            for (const Threat* threat : m_near[ticks - 1]) {
                const float gap = clearance(*threat, feet, float(ticks) * tick);
                if (gap < threat->berth)
                    danger += share * threat->weight * ((gap < 0) + costOfCloseCall * (1 - gap / threat->berth));
            }
        }
        return danger > 0 || move != m_wish ? danger + getCrampedness(feet) * costOfCorner : 0;
    }

private:
    // From 0 to 1: who flees to a wall has nowhere to go next.
    float getCrampedness(Vec2 feet) const
    {
        constexpr Vec2 around[] = {{90, 0},    {0, 90},     {-90, 0},    {0, -90},
                                   {130, 130}, {-130, 130}, {130, -130}, {-130, -130}};
        return float(std::ranges::count_if(around, [&](Vec2 way) { return !m_floor.isFree(feet + way); })) /
               std::size(around);
    }

    const Floor& m_floor;
    Vec2 m_feet;
    float m_speed;
    Move m_wish;
    std::vector<const Threat*> m_near[ticksAhead];
};

float difference(Move a, Move b) // from 0 to 1
{
    return a && b ? (1 - std::cos(*a - *b)) / 2 : a || b ? 0.5f : 0;
}

} // namespace

Move dodge(const Floor& floor, const std::vector<Threat>& threats, Vec2 feet, float speed, Move wish, Move last)
{
    const Future future(floor, threats, feet, speed, wish);
    Move best = wish;
    float least = future.getDanger(wish, ticksOfWalk[0], INFINITY);
    const auto consider = [&](Move move, int walkedTicks) {
        const float effort = costOfStraying * (move == wish ? 0 : 0.5f + difference(move, wish)) +
                             costOfTurning * difference(move, last) + costOfTickWalked * float(walkedTicks);
        if (const float cost = effort + future.getDanger(move, walkedTicks, least - effort); cost < least) {
            least = cost;
            best = move;
        }
    };
    consider({}, 0);
    for (const int walkedTicks : ticksOfWalk) {
        consider(wish, walkedTicks);
        for (int i = 0; i < headings; ++i)
            consider(2 * pi * float(i) / headings, walkedTicks);
    }
    return best;
}

} // namespace robot
