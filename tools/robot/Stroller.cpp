/*
 * Leads the mage through a room without a fight by turning triggers into errands and exits.
 * decide() makes a new plan now and then and follows it on every frame in between. The list of
 * spots only grows while the stroller lives: a spot whose trigger is gone stays as a place to
 * avoid.
 */
#include "tools/robot/Stroller.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/PassDoor.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Room/GameLayerLobby.h"
#include "tools/robot/Sight.h"
#include "tools/robot/Whim.h"
#include <algorithm>

namespace robot {
namespace {

constexpr int framesBetweenPlans = 40;

bool isExit(const ContactPlayerChecker* trigger)
{
    // In the lobby the way out is recognised by the origin of its area, elsewhere by a door as the
    // trigger's parent.
    const auto* lobby = dynamic_cast<GameLayerLobby*>(current::room());
    return lobby ? trigger->getArea().origin == lobby->getExitArea().origin
                 : dynamic_cast<PassDoor*>(trigger->getParent()) != nullptr;
}

// He stops a little short of where he is going.
bool isWellInside(const Rect& area, Vec2 point)
{
    // Taken off on each side: an area of 60 by 60 leaves the middle 36 by 36.
    constexpr float margin = 12;
    return Rect::around(area.center(), {area.size.width - 2 * margin, area.size.height - 2 * margin}).contains(point);
}

} // namespace

std::optional<float> Stroller::decide(Whim& whim)
{
    // Plans on frames 0, 40, 80 and so on. The count is raised after the test, so the first call
    // has a route at once.
    if (m_frames++ % framesBetweenPlans == 0)
        m_route = planRoute(whim);
    return m_floor.follow(m_route, current::mage()->getPosition());
}

// The owl and the counter wait for him anew in the same place; once is enough.
void Stroller::noteNewSpots()
{
    // A trigger is new if it is not in the list and, where there is no battle object, no known
    // spot has the same origin. In a room with a battle, two things may share a place and both
    // count.
    for (ContactPlayerChecker* trigger : findAll<ContactPlayerChecker>(current::room())) {
        const Rect& area = trigger->getArea();
        if (std::ranges::none_of(m_spots, [&](const Spot& spot) {
                return spot.trigger.get() == trigger || (spot.area.origin == area.origin && !current::battle());
            }))
            m_spots.push_back({trigger, area, isExit(trigger)});
    }
}

Floor::Route Stroller::planRoute(Whim& whim)
{
    // New triggers must be in the list before the loop below sorts them.
    noteNewSpots();
    m_floor.look();
    std::vector<Rect> errands;
    std::vector<ContactPlayerChecker*> exits;
    for (const Spot& spot : m_spots) {
        if (spot.trigger && spot.isExit)
            exits.push_back(spot.trigger);
        else if (spot.trigger)
            errands.push_back(spot.area);
        // Used spots and the exits not chosen are avoided, so that he does not leave by accident
        // on the way to an errand. Until an exit is chosen, this holds for every exit.
        if (!spot.trigger || (spot.isExit && spot.trigger.get() != m_exit.get()))
            m_floor.avoid(spot.area);
    }

    const auto routeInto = [this](const std::vector<Rect>& areas) {
        return m_floor.findRoute(current::mage()->getPosition(), [&](Vec2 point) {
            return std::ranges::any_of(areas, [point](const Rect& area) { return isWellInside(area, point); });
        });
    };
    // If no errand can be reached, the plan goes on to the exits instead of waiting for it.
    if (Floor::Route route = errands.empty() ? Floor::Route() : routeInto(errands); !route.empty())
        return route;
    // An empty route keeps him standing while drops are still left or there is no way out.
    if (exits.empty() || current::mageRoom()->getDropItemHelper()->getDropsLeft() > 0)
        return {};
    // The choice is kept from plan to plan, so that he does not waver between doors. The list is
    // not empty here, so anyOf() gives an exit.
    if (!m_exit)
        m_exit = whim.anyOf(exits);
    return routeInto({m_exit.get()->getArea()});
}

} // namespace robot
