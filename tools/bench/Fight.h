#pragma once
#include "engine/node/Node.h"
#include <random>
#include <vector>

class Label;
class PhysicsWorld;
class SpriteFrame;

// What one frame holds.
struct Load {
    int nodes = 0; // at least: plain ones make up the number
    int bricks = 0;
    int obstacles = 0;
    int enemies = 0;
    int skeletons = 0;
    int enemyBullets = 0;
    int playerBullets = 0;
    int weapons = 0;
    int ribbons = 0;
    int particles = 0;
    int pulses = 0; // endless actions beside the bullets' own
    int timers = 0;
    int updates = 0;
    int births = 0;    // effect pieces a frame; as many go
    int sequences = 0; // of ten steps, on the newborn
    int rays = 0;
    int points = 0;
    int rects = 0;
    int texts = 0;
    int zChanges = 0;
    int sounds = 0;
};

// A battle room as the engine sees it: a moving map with walls, enemies, bullets and effects, in the
// kinds and sizes of the game's own. The benchmark steps it as a whole or part by part.
class Fight : public Node {
public:
    explicit Fight(const Load& load);

    void moveCamera();
    void stepPhysics();
    void ask();
    void askAboutBulletsToo();
    void churn();

    long getContactCount() const { return m_contacts; }

    static SpriteFrame* makePicture();

private:
    void onEntered() override;
    void askAbout(const Function<bool(int)>& kinds);
    Vec2 anywhere();
    Node* addBody(Node* parent, Size size, unsigned kind, unsigned meets);
    void addRoom();
    void addEnemies();
    void addBullets(int count, Size size, unsigned kind, unsigned meets, float speed);
    void addChores();

    Load m_load;
    std::minstd_rand m_random;
    Strong<SpriteFrame> m_picture;
    Node* m_map;
    std::vector<Node*> m_enemies;
    std::vector<Label*> m_numbers;
    int m_frame = 0;
    int m_ribbons = 0;
    long m_contacts = 0;
    long m_answers = 0;
};
