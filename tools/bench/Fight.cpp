/*
 * Builds a battle room from the counts in a Load and repeats its work on demand, so each kind of
 * cost can be driven separately. The constructor lays out room, enemies, bullets and chores on one
 * scaled map node; on entering, plain nodes make up the requested total. After that the caller
 * invokes the camera, physics, query and churn methods, which use the stage's current scene and
 * the lists filled during construction. The random generator has its default seed, so the order of
 * calls that draw from it shapes the layout.
 */
#include "tools/bench/Fight.h"
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Effects.h"
#include "engine/picture/Picture.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/sound/Sound.h"
#include "engine/text/Label.h"
#include <cmath>

namespace {

constexpr Size room(1900, 2000);

// Each kind is a bit of its own, so that kinds can be joined into masks. Bodies that should meet
// name each other: a playerBullet lists enemyBox, and an enemyBox lists playerBullet. A change to
// one side needs the same change on the other.
enum Kind : unsigned {
    playerFoot = 1,
    playerBox = 2,
    enemyFoot = 4,
    enemyBox = 16,
    obstacle = 32,
    walkersWall = 64,
    enemyBullet = 128,
    playerBullet = 256,
    weapon = 1048576,
    bulletWall = 2097152,
    bulletBox = 4194304,
};

// Copies the leader's position unconverted, so both must have the same parent. The pointer does
// not own the leader, which must outlive the follower.
class Follower : public Node {
public:
    explicit Follower(Node* leader) : m_leader(leader) { startUpdates(1); }
    void update(float) override { setPosition(m_leader->getPosition()); }

private:
    Node* m_leader;
};

} // namespace

SpriteFrame* Fight::makePicture()
{
    const std::vector<std::uint8_t> white(64 * 64 * 4, 255);
    return make<SpriteFrame>(make<Texture>(white, 64, 64), Rect(0, 0, 64, 64));
}

Fight::Fight(const Load& load) : m_load(load), m_picture(makePicture()), m_map(add(make<Node>(), {.scale = 0.6f}))
{
    // Registered before the enemies and bullets are built, because the ribbons ask for "tail.png"
    // by name.
    for (const char* name : {"vague_circle.png", "tail.png"})
        pictures::add(name, m_picture);
    addRoom();
    addEnemies();
    addBullets(load.enemyBullets, {40, 40}, enemyBullet, playerBox | bulletWall | bulletBox, 630);
    addBullets(load.playerBullets, {20, 90}, playerBullet, enemyBox | bulletWall | bulletBox, 2500);
    addChores();
    listenToContacts({.begin = [this] { return ++m_contacts > 0; }});
}

void Fight::onEntered()
{
    // The count is taken once, before the loop: if 500 are wanted and 420 exist, 80 are added. If
    // there are already enough, none are.
    for (int missing = m_load.nodes - host::countFigures().nodes; missing > 0; --missing)
        m_map->add(make<Node>(), {.at = anywhere()});
}

Vec2 Fight::anywhere() { return {float(m_random() % int(room.width)), float(m_random() % int(room.height))}; }

// The body sits on a child node of its own, so it moves with the parent, and one parent can carry
// several, such as a foot and a box. The kind is passed twice: as a collision bit and as the
// number that query filters test.
Node* Fight::addBody(Node* parent, Size size, unsigned kind, unsigned meets)
{
    Node* node = parent->add(make<Node>());
    node->setBody(make<PhysicsBody>(Outline::box(size), PhysicsMasks{kind, meets}, int(kind)));
    return node;
}

void Fight::addRoom()
{
    // Nineteen bricks to a row, 100 apart: brick 20 lands at (100, 100), and 380 cover the room.
    for (int i = 0; i < m_load.bricks; ++i)
        m_map->add(make<Sprite>(m_picture), {.at = {float(i % 19 * 100), float(i / 19 * 100)}, .z = -1});

    // Four strips, 100 thick, just outside the room's edges. Each gets two bodies, one for walkers
    // and one for bullets.
    const Rect walls[] = {{-100, 0, 100, room.height},
                          {room.width, 0, 100, room.height},
                          {0, -100, room.width, 100},
                          {0, room.height, room.width, 100}};
    for (const Rect& wall : walls) {
        addBody(m_map, wall.size, walkersWall, playerFoot | enemyFoot)->setPosition(wall.center());
        addBody(m_map, wall.size, bulletWall, enemyBullet | playerBullet)->setPosition(wall.center());
    }
    for (int i = 0; i < m_load.obstacles; ++i) {
        Node* block = m_map->add(make<Sprite>(m_picture), {.at = anywhere()});
        block->add(make<Sprite>(m_picture), {.z = -1});
        addBody(block, {100, 100}, obstacle, playerFoot | enemyFoot);
        // Five in eight also stop bullets: of ten obstacles, numbers 0 to 4, 8 and 9.
        if (i % 8 < 5)
            addBody(block, {100, 100}, bulletBox, enemyBullet | playerBullet);
    }

    Node* player = m_map->add(make<Node>(), {.at = room / 2});
    addBody(player, {80, 40}, playerFoot, obstacle | walkersWall);
    addBody(player, {50, 50}, playerBox, enemyBullet | weapon);
}

void Fight::addEnemies()
{
    for (int i = 0; i < m_load.enemies; ++i) {
        Node* enemy = m_enemies.emplace_back(m_map->add(make<Node>(), {.at = anywhere()}));
        addBody(enemy, {75, 37.5f}, enemyFoot, obstacle | walkersWall);
        addBody(enemy, {150, 150}, enemyBox, playerBullet);
        enemy->run(forever({moveTo(5, anywhere()), moveTo(5, anywhere())}));
    }
    // Hands out extras in turn: with 3 enemies and 7 skeletons, the first gets three and the
    // others two. The modulo needs at least one enemy whenever the load asks for any of these
    // extras.
    const auto someEnemy = [this](int i) { return m_enemies[i % m_enemies.size()]; };
    for (int i = 0; i < m_load.skeletons; ++i)
        someEnemy(i)->add(make<SkeletonNode>(skeletons::get("jelly-2", 1)))->play("run", {.loop = true});
    for (int i = 0; i < m_load.weapons; ++i)
        addBody(someEnemy(i), {60, 60}, weapon, playerBox)->run(forever(rotateBy(2, 360)));
    // Whole emitters of 25 only: 60 particles make two emitters, and fewer than 25 make none.
    for (int i = 0; i < m_load.particles / 25; ++i)
        someEnemy(i)->add(make<Particles>("enemy_onfire.plist"))->count = 25;
    for (int i = 0; i < m_load.updates; ++i)
        m_map->add(make<Follower>(someEnemy(i)));
}

void Fight::addBullets(int count, Size size, unsigned kind, unsigned meets, float speed)
{
    for (int i = 0; i < count; ++i) {
        const Vec2 from = anywhere();
        const Vec2 to = anywhere();
        // Keeps the speed equal over any distance: 1260 points at 630 take 2 seconds. The bullet
        // then shuttles between both ends forever, so the number in flight stays constant.
        const float seconds = from.distance(to) / speed;
        Node* bullet = m_map->add(make<Sprite>(m_picture),
                                  {.at = from, .z = 3000, .rotation = rotationForHeading((to - from).heading())});
        bullet->add(make<Sprite>(m_picture), {.z = -1});
        bullet->run(forever({moveTo(seconds, to), moveTo(seconds, from)}));
        addBody(bullet, size, kind, meets);
        // The counter runs on across both calls of addBullets(), enemy bullets first. With 10
        // ribbons, 8 enemy bullets and 5 player bullets, all 8 and the first 2 get one.
        if (m_ribbons++ >= m_load.ribbons)
            continue;
        // The tail is a sibling of the bullet, just below it in z, and copies its position every
        // frame. It holds a plain pointer, so a bullet must not be removed before its tail.
        Node* tail = m_map->add(make<Ribbon>(Ribbon::Style{.fadeSeconds = 0.2f, .picture = "tail.png"}), {.z = 2999});
        tail->everyFrame("follow", [=] { tail->setPosition(bullet->getPosition()); });
    }
}

void Fight::addChores()
{
    const Action pulse = forever({scaleTo(0.4f, 1.1f), scaleTo(0.4f, 1)});
    for (int i = 0; i < m_load.pulses; ++i)
        m_map->add(make<Node>(), {.at = anywhere()})->run(pulse);
    // Intervals run from 0.5 to 0.99 seconds and repeat after 50 timers, which spreads the ticks
    // over many frames.
    for (int i = 0; i < m_load.timers; ++i)
        m_map->add(make<Node>())->every(0.5f + float(i % 50) / 100, "tick", [this] { ++m_answers; });
    for (int i = 0; i < m_load.texts; ++i) {
        m_numbers.push_back(
            m_map->add(make<Label>("0", TextStyle{.font = "font_cn_title.ttf"}), {.at = anywhere(), .z = 5000}));
        m_numbers.back()->setOutline({60, 30, 50, 255});
    }
}

void Fight::moveCamera()
{
    // Time comes from the frame count, not a clock, so every run moves the map alike.
    const float time = float(++m_frame) * frameInterval;
    m_map->setPosition({50 + 40 * std::sin(time), 400 + 300 * std::cos(time)});
    // Tilts the map for two frames in twenty: 20 and 21, 40 and 41, and so on.
    m_map->setRotation(m_frame % 20 < 2 ? 0.5f : 0);
}

void Fight::stepPhysics() { stage::scene()->getPhysics().step(frameInterval); }

// Walkers, muzzles and shots ask for what can stop them, which a bullet cannot.
void Fight::ask()
{
    askAbout([](int kind) { return !(kind & (enemyBullet | playerBullet)); });
}

void Fight::askAboutBulletsToo() { askAbout({}); }

void Fight::askAbout(const Function<bool(int)>& kinds)
{
    PhysicsWorld& world = stage::scene()->getPhysics();
    const float scale = m_map->getScale();
    // Points and sizes are turned from map into world units: at scale 0.6 the 80 x 40 box becomes
    // 48 x 24.
    for (int i = 0; i < m_load.rects; ++i)
        m_answers += world.shapesIn({m_map->toWorld(anywhere()), Size(80, 40) * scale}, kinds).size();
    for (int i = 0; i < m_load.points; ++i)
        m_answers += world.shapesAt(m_map->toWorld(anywhere()), kinds).size();
    for (int i = 0; i < m_load.rays; ++i) {
        const Vec2 from = m_map->toWorld(anywhere());
        // The angle is in radians, from 0 to 6.27, nearly a full turn. A length of 5000 reaches
        // past the room from any point in it.
        m_answers += world.cast(from, from + Vec2::polar(float(m_random() % 628) / 100, 5000), kinds).size();
    }
}

void Fight::churn()
{
    // The sequence has four timed steps of one beat each, so its pieces live about as long as
    // those removed by the timer, 0.04 seconds.
    constexpr float beat = 0.01f;
    for (int i = 0; i < m_load.births; ++i) {
        Node* piece = m_map->add(make<Sprite>(m_picture), {.at = anywhere(), .z = 4000 + i % 3});
        if (i >= m_load.sequences) {
            piece->after(4 * beat, "remove", {piece, &Node::removeSelf});
            continue;
        }
        piece->run({appear(), moveBy(beat, {5, 5}), scaleTo(beat, 1.2f), call([this] { ++m_answers; }),
                    rotateBy(beat, 30), together({fadeOut(beat), scaleTo(beat, 0)}), wait(0), vanish(), leave()});
    }
    for (Label* number : m_numbers)
        number->setText(std::to_string(m_random() % 10000));
    for (int i = 0; i < m_load.zChanges; ++i) {
        Node* enemy = m_enemies[i % m_enemies.size()];
        // Enemies lower in the room get a higher z and are drawn in front. Adding i makes repeated
        // turns differ: with 3 enemies, turns 0 and 3 give the same enemy values 3 apart.
        enemy->setZ(int(room.height - enemy->getY()) + i);
    }
    for (int i = 0; i < m_load.sounds; ++i)
        sound::play("hit.mp3");
}
