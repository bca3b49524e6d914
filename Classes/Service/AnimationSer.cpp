/*
 * Builds the battle's frame animations from numbered pictures and hands them out by type. load()
 * collects the animated bullets from the configuration, then puts the fixed kinds and the bullets
 * into the shared picture cache under names kept in m_cacheNames, and unload() drops those names
 * again. Lookups work out the same name from an AnimModel and ask the cache, so they find nothing
 * before load(). The name is the prefix plus the first frame number, whatever the other frames
 * are.
 */
#include "Classes/Service/AnimationSer.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "engine/picture/Picture.h"
#include <algorithm>

namespace {

struct Kind {
    AnimModel model;
    bool loadedWithBattle = true;
};

// {"lighting_", 1, 5, 20} means lighting_1.png to lighting_5.png at 20 frames a second, a quarter
// of a second in all. Models with one prefix need different first frames to stay apart in the
// cache: rising thorns end in 1, sinking ones in 4. thunderBall and thunderOrb have equal models
// and so share one name. Bullets have no entry, as their models are made from an image id.
const std::map<AnimType, Kind> kinds = {
    {AnimType::lightning, {{"lighting_", 1, 5, 20}}},
    {AnimType::superLightning, {{"super_lighting_", 1, 5, 20}}},
    {AnimType::bodyLightning, {{"body_lighting_", 1, 2, 8}}},
    {AnimType::fireBlast, {{"fire_blast_", 1, 6, 12}, false}},
    {AnimType::thunderBall, {{"thunder_ball_", 1, 15, 15}}},
    {AnimType::fireBall, {{"_fire_ball_", 1, 9, 16}}},
    {AnimType::enemyBulletBlast, {{"enemy_bullet_blast_", 1, 4, 25}}},
    {AnimType::playerBulletBlast, {{"player_bullet_blast_", 1, 4, 25}}},
    {AnimType::playerHitArea, {{"player_hit_area_", 1, 2, 4}}},
    {AnimType::thornsRising, {{"map_brick_dynamic_thorn_", {1, 2, 3, 4, 5, 4}, 24}}},
    {AnimType::thornsSinking, {{"map_brick_dynamic_thorn_", {4, 5, 4, 3, 2, 1}, 24}}},
    {AnimType::fireOrb, {{"rotation_ball_fire_", 1, 5, 10}}},
    {AnimType::iceOrb, {{"rotation_ball_ice_", 1, 4, 10}}},
    {AnimType::thunderOrb, {{"thunder_ball_", 1, 15, 15}}},
    {AnimType::poisonOrb, {{"rotation_ball_poison_", 1, 5, 10}}},
    {AnimType::darkOrb, {{"rotation_ball_dark_", 1, 2, 10}}},
    {AnimType::xmasLights, {{"xmas_colorlight_", 1, 3, 0.5f}, false}},
};

FrameAnimation* makeAnimation(float rate)
{
    auto* animation = make<FrameAnimation>();
    // A rate of zero or less keeps the default frame time of FrameAnimation and avoids a division
    // by zero.
    if (rate > 0)
        animation->secondsPerFrame = 1 / rate;
    return animation;
}

// A picture that is missing is left out.
FrameAnimation* build(const AnimModel& model)
{
    FrameAnimation* animation = makeAnimation(model.rate);
    for (const int number : model.frames)
        if (SpriteFrame* frame = pictures::get(model.getFrameName(number)))
            animation->frames.push_back(frame);
    return animation;
}

} // namespace

AnimModel::AnimModel(std::string prefix, int first, int last, float rate)
    : prefix(std::move(prefix)), first(first), rate(rate)
{
    // A last frame below the first gives an empty list, as with a bullet model made with the
    // default count of -1.
    for (int frame = first; frame <= last; ++frame)
        frames.push_back(frame);
}

// `first` is declared before `frames` in the struct, so it is read from the list before the list
// is moved away. Swapping the two members would read an emptied list.
AnimModel::AnimModel(std::string prefix, std::vector<int> frames, float rate)
    : prefix(std::move(prefix)), first(expect(!frames.empty()) ? frames.front() : 0), rate(rate),
      frames(std::move(frames))
{
}

void AnimationSer::load()
{
    // Loading twice without unload() between would list the names twice.
    expect(m_cacheNames.empty());

    const ResConfigSer* config = ResConfigSer::getInstance();
    // Bullets with a single picture need no animation and get no entry. Bullets that share an
    // image id share one entry, and the last one read sets its count and rate.
    for (const int id : config->getAllBulletIds())
        if (const BulletConfig* bullet = config->getBulletConfig(id); bullet->frameCount > 1)
            m_bulletAnims[bullet->imageId] = {bullet->frameCount, bullet->frameRate};

    for (const auto& [type, kind] : kinds)
        if (kind.loadedWithBattle)
            addAnimationToCacheWithModel(kind.model);
    for (const auto& [imageId, bullet] : m_bulletAnims)
        addAnimationToCache(AnimType::bullet, imageId, bullet.count, bullet.rate);
}

void AnimationSer::unload()
{
    // The exchange empties the list first, so a second unload() does nothing and load() may run
    // again. m_namesByKind can stay, since it holds texts and no animations.
    for (const std::string& name : std::exchange(m_cacheNames, {}))
        pictures::dropAnimation(name);
}

FrameAnimation* AnimationSer::getAnimation(AnimType type, int id)
{
    // Every bullet asks, so the name is built only once.
    std::string& name = m_namesByKind[{type, type == AnimType::bullet ? id : 0}];
    // A new map entry starts out empty, which marks a name not yet built. Types other than bullet
    // are filed under id 0, so a stray id makes no extra entry.
    if (name.empty())
        name = getAnimModel(type, id).getCacheName();
    return pictures::findAnimation(name);
}

Action AnimationSer::getAnimate(AnimType type, int id)
{
    FrameAnimation* animation = getAnimation(type, id);
    return animation && !animation->frames.empty() ? animate(animation) : Action();
}

Action AnimationSer::getRepeatForever(AnimType type, int id)
{
    const Action once = getAnimate(type, id);
    // An animation that is missing or empty has no duration, and repeating it for ever would never
    // use up any time.
    return once.getDuration() > 0 ? forever(once) : Action();
}

FrameAnimation* AnimationSer::getRangeAnimation(AnimType type, int start, int end, int id)
{
    return getRangeAnimationWithModel(getAnimModel(type, id), start, end);
}

SpriteFrame* AnimationSer::getAnimationFrame(AnimType type, int frame, int id)
{
    return getAnimationFrameWithModel(getAnimModel(type, id), frame);
}

AnimModel AnimationSer::getAnimModel(AnimType type, int id, int count, int rate)
{
    // The count shapes the frame list but not the cache name: image 7 gives "bullet_7_1" with any
    // count. That is why lookups can leave the count out.
    if (type == AnimType::bullet)
        return {"bullet_" + std::to_string(id) + "_", 1, count, float(rate)};
    const auto kind = kinds.find(type);
    return kind != kinds.end() ? kind->second.model : AnimModel("", 0, 0, 0);
}

void AnimationSer::addAnimationToCache(AnimType type, int id, int count, int rate)
{
    addAnimationToCacheWithModel(getAnimModel(type, id, count, rate));
}

void AnimationSer::addAnimationToCacheWithModel(const AnimModel& model)
{
    for (const int number : model.frames) {
        const std::string name = model.getFrameName(number);
        // Pictures are registered by name because getAnimationFrameWithModel() asks find() for
        // them later. A number that occurs twice, like 4 in the thorns, is found the second time
        // and not added again.
        if (!pictures::find(name))
            if (SpriteFrame* fromFile = getFrame(name))
                pictures::add(name, fromFile);
    }
    // The name is recorded even when no picture was found, so unload() covers the empty animation
    // too.
    pictures::addAnimation(m_cacheNames.emplace_back(model.getCacheName()), build(model));
}

FrameAnimation* AnimationSer::getAnimationWithModel(const AnimModel& model)
{
    return pictures::findAnimation(model.getCacheName());
}

FrameAnimation* AnimationSer::getRangeAnimationWithModel(const AnimModel& model, int start, int end)
{
    const FrameAnimation* whole = getAnimationWithModel(model);
    if (!whole)
        return nullptr;
    FrameAnimation* part = makeAnimation(model.rate);
    // Positions count from 1 and are cut to what exists: 2 to 9 of five frames gives frames 2 to
    // 5, and a range wholly outside gives an empty animation, not null. They count the pictures
    // that were found, so a missing one shifts those after it.
    for (int position = std::max(start, 1); position <= std::min(end, int(whole->frames.size())); ++position)
        part->frames.push_back(whole->frames[position - 1]);
    return part;
}

SpriteFrame* AnimationSer::getAnimationFrameWithModel(const AnimModel& model, int frame)
{
    // Here `frame` is the number in the picture's file name, not a position in the playing order
    // as in the range methods.
    return pictures::find(model.getFrameName(frame));
}

SpriteFrame* AnimationSer::getFrame(std::string_view name) { return pictures::get(name); }

FrameAnimation* AnimationSer::createTempAnimation(const std::string& prefix, int count, float rate)
{
    return build({prefix, 1, count, rate});
}
