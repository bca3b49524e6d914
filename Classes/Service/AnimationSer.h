#pragma once
#include "Classes/Service/AnimType.h"
#include "engine/action/Action.h"
#include <map>
#include <string>
#include <vector>

class SpriteFrame;

// Which pictures make an animation: PREFIX1.png, PREFIX2.png ... in playing order.
struct AnimModel {
    AnimModel(std::string prefix, int first, int last, float rate);
    AnimModel(std::string prefix, std::vector<int> frames, float rate);

    std::string getCacheName() const { return prefix + std::to_string(first); }
    std::string getFrameName(int frame) const { return prefix + std::to_string(frame) + ".png"; }

    std::string prefix;
    int first;
    float rate; // frames a second
    std::vector<int> frames;
};

// The frame animations of a battle: lightning, orbs, blasts, thorns and animated bullets. They are built
// once, when the battle's pictures have been loaded. `id` is the image id of an AnimType::bullet; the
// other types ignore it.
class AnimationSer : public Object {
public:
    static AnimationSer* getInstance() { return service<AnimationSer>(); }

    void load(); // all but fireBlast and xmasLights, which nothing shows
    void unload();
    bool hasBulletAnim(int imageId) const { return m_bulletAnims.contains(imageId); }

    // Null, or an action that does nothing, when the animation is not loaded.
    FrameAnimation* getAnimation(AnimType type, int id = -1);
    Action getAnimate(AnimType type, int id = -1);
    Action getRepeatForever(AnimType type, int id = -1);
    FrameAnimation* getRangeAnimation(AnimType type, int start, int end, int id = -1); // from 1, both included
    SpriteFrame* getAnimationFrame(AnimType type, int frame, int id = -1);

    static AnimModel getAnimModel(AnimType type, int id = -1, int count = -1, int rate = 10);
    void addAnimationToCache(AnimType type, int id = -1, int count = -1, int rate = 10);
    void addAnimationToCacheWithModel(const AnimModel& model);
    FrameAnimation* getAnimationWithModel(const AnimModel& model);
    FrameAnimation* getRangeAnimationWithModel(const AnimModel& model, int start, int end);
    SpriteFrame* getAnimationFrameWithModel(const AnimModel& model, int frame);

    SpriteFrame* getFrame(std::string_view name); // from an atlas or a file; null when missing
    FrameAnimation* createTempAnimation(const std::string& prefix, int count, float rate); // not cached

private:
    struct BulletAnim {
        int count;
        int rate;
    };
    std::map<int, BulletAnim> m_bulletAnims; // by image id
    std::vector<std::string> m_cacheNames;   // of what is loaded
    std::map<std::pair<AnimType, int>, std::string> m_namesByKind;
};
