/*
 * Moves and turns a room's view by running each shake on an invisible child node and copying the
 * combined motion to the screen in every update. A shake lives in the map from its start until its
 * motion ends or stopShake is called, and the last to go puts the screen back.
 */
#include "Classes/Game/Game/Helper/ShakeMgr.h"
#include "Classes/Test/TestData.h"
#include <cmath>

ShakeMgr::ShakeMgr(Node* gameScreen) : m_gameScreen(gameScreen), m_screenOrigin(gameScreen->getPosition())
{
    startUpdates();
}

int ShakeMgr::startShake(Action motion)
{
    const int id = m_nextId++;
    m_drivers[id] = add(make<Node>());
    m_drivers[id]->run({std::move(motion), call([this, id] { stopShake(id); })});
    return id;
}

int ShakeMgr::createShake(int count, float period, Vec2 offset)
{
    // A count of 0 or less gets an empty motion, leaving only the call that ends the shake.
    return startShake(count > 0 ? repeat(count, {moveTo(period / 2, offset), moveTo(period / 2, {0, 0})}) : Action());
}

int ShakeMgr::createRotateShake()
{
    // The turns add up to 0, so it ends upright after 0.1 seconds.
    return startShake({rotateBy(0.025f, 0.5f), rotateBy(0.05f, -1), rotateBy(0.025f, 0.5f)});
}

void ShakeMgr::stopShake(int id)
{
    // Taking the entry out first makes a second stop of the same id harmless.
    const auto shake = m_drivers.extract(id);
    if (!shake)
        return;
    shake.mapped()->removeSelf();
    // Without drivers the offset and rotation are 0. This runs even while shaking is disabled.
    if (m_drivers.empty())
        moveScreen(); // back to its place
}

void ShakeMgr::update(float)
{
    if (!m_drivers.empty() && !TestData::s_disableShake)
        moveScreen();
}

void ShakeMgr::moveScreen()
{
    // Compares sizes but keeps the sign: of 15 and -20 it takes -20.
    const auto stronger = [](float a, float b) { return std::abs(b) > std::abs(a) ? b : a; };
    Vec2 offset;
    float rotation = 0;
    for (const auto& [id, driver] : m_drivers) {
        offset = {stronger(offset.x, driver->getX()), stronger(offset.y, driver->getY())};
        // Unlike the offsets, rotations are summed.
        rotation += driver->getRotation();
    }
    if (Node* screen = m_gameScreen) {
        screen->setPosition(m_screenOrigin + offset);
        screen->setRotation(rotation);
    }
}
