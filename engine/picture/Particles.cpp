/*
 * Reads particle files into shared recipes and runs the particle systems made from them. A system
 * copies the values that may differ from its recipe into fields of its own, and looks up the rest
 * in the recipe. update() moves and removes the living particles before it lets out new ones, in
 * numbers set by countBirths(). draw() changes nothing: it works out colour, size and turn from a
 * particle's age. All systems draw their random numbers from one shared generator.
 */
#include "engine/core/Log.h"
#include "engine/core/TextMap.h"
#include "engine/data/Files.h"
#include "engine/picture/Effects.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Picture.h"
#include "engine/picture/PropertyList.h"
#include <algorithm>
#include <cmath>

// What a particle file says. It is read once and shared by all systems of its name.
struct ParticleRecipe : Object {
    struct Varied {
        float mean = 0;
        float variance = 0;
    };

    std::string picture;
    Blend blend = Blend::normal;
    float count = 0;
    // In seconds. Below zero the system never ends; at zero all particles are born at once.
    float duration = -1;
    Varied life = {1};
    Varied angle = {90};
    Varied speed;
    Varied startSize = {32};
    Varied spin;
    // Below zero it stands for the mean start size, which fill() puts in its place.
    float endSize = -1;
    float rotationVariance = 0;
    float spread[2] = {};
    float gravity[2] = {};
    // The rate at which speed decays: after one second exp(-drag) of it is left.
    float drag = 0;
    float startColor[4] = {255, 255, 255, 255};
    float endColor[4] = {255, 255, 255, 255};
    // Like fadeOut a share of the particle's life, not seconds.
    float fadeIn = 0;
    float fadeOut = 0;

    bool isEndless() const { return duration < 0; }
};

namespace {

constexpr int mostParticles = 10000;

// The recipes by file, and dice of their own: the order of the game's random numbers is the game's.
struct Kitchen : Object {
    TextMap<Strong<ParticleRecipe>> recipes;
    // Must never be zero, since shifting and xoring would then give zero for ever.
    std::uint32_t dice = 0x2545F491;
};

// Evenly within `variance` of `mean`.
float vary(float mean, float variance)
{
    std::uint32_t& dice = service<Kitchen>()->dice;
    dice ^= dice << 13;
    dice ^= dice >> 17;
    dice ^= dice << 5;
    return mean + variance * (float(dice >> 8) / float(1 << 23) - 1);
}

// A key that is absent or has no text leaves the default. One that cannot be read ends the filling
// half way, so after false the recipe must not be used.
bool fill(ParticleRecipe& recipe, const Property& list)
{
    const auto one = [](float& number) { return std::span(&number, 1); };
    const std::pair<std::string_view, std::span<float>> fields[] = {
        {"count", one(recipe.count)},
        {"duration", one(recipe.duration)},
        {"life", one(recipe.life.mean)},
        {"lifeVariance", one(recipe.life.variance)},
        {"angle", one(recipe.angle.mean)},
        {"angleVariance", one(recipe.angle.variance)},
        {"speed", one(recipe.speed.mean)},
        {"speedVariance", one(recipe.speed.variance)},
        {"startSize", one(recipe.startSize.mean)},
        {"startSizeVariance", one(recipe.startSize.variance)},
        {"endSize", one(recipe.endSize)},
        {"spin", one(recipe.spin.mean)},
        {"spinVariance", one(recipe.spin.variance)},
        {"rotationVariance", one(recipe.rotationVariance)},
        {"spread", recipe.spread},
        {"gravity", recipe.gravity},
        {"drag", one(recipe.drag)},
        {"startColor", recipe.startColor},
        {"endColor", recipe.endColor},
        {"fadeIn", one(recipe.fadeIn)},
        {"fadeOut", one(recipe.fadeOut)},
    };
    for (const auto& [key, numbers] : fields)
        if (const Property& property = list[key]; !property.text.empty() && !property.read(numbers))
            return false;
    if (recipe.endSize < 0)
        recipe.endSize = recipe.startSize.mean;
    recipe.blend = list["blend"].text == "add" ? Blend::add : Blend::normal;
    recipe.picture = list["picture"].text;
    return !recipe.picture.empty() && recipe.count >= 0 && recipe.count <= mostParticles;
}

ParticleRecipe* recipeOf(std::string_view file)
{
    auto& recipes = service<Kitchen>()->recipes;
    // Failed files are found here too, so they are read and logged once.
    if (const auto known = recipes.find(file); known != recipes.end())
        return known->second;

    const std::string name(file);
    auto* recipe = make<ParticleRecipe>();
    const bool exists = files::exists(name);
    if (!exists || !fill(*recipe, Property::parse(files::readText(name)))) {
        writeLog("The particle file %s is %s.", name.c_str(), exists ? "damaged" : "missing");
        // A fresh one, because fill() may have changed some fields already. Its count is zero, so
        // isDone() is true from the start.
        recipe = make<ParticleRecipe>();
        recipe->duration = 0; // so that who waits for its end does not wait for ever
    }
    return recipes[name] = recipe;
}

// Clamped first, as converting a float outside the byte's range is undefined.
std::uint8_t toByte(float value) { return std::uint8_t(std::clamp(value, 0.f, 255.f)); }

Color4B toColor(const float (&rgba)[4]) { return {toByte(rgba[0]), toByte(rgba[1]), toByte(rgba[2]), toByte(rgba[3])}; }

Color4B between(Color4B from, Color4B to, float t)
{
    const auto mix = [t](float a, float b) { return toByte(a + (b - a) * t); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

// Climbs from 0 to 1 over `length`: 0.1 of 0.2 gives 0.5. A length of zero gives 1 and is never
// divided by.
float ramp(float t, float length) { return t < length ? t / length : 1; }

} // namespace

// m_frame is found through m_recipe, so the class must declare m_recipe first.
Particles::Particles(std::string_view file) : m_recipe(recipeOf(file)), m_frame(pictures::get(m_recipe->picture))
{
    updateWhileInScene();
    count = int(m_recipe->count);
    speed = m_recipe->speed.mean;
    life = m_recipe->life.mean;
    lifeVariance = m_recipe->life.variance;
    startColor = toColor(m_recipe->startColor);
    endColor = toColor(m_recipe->endColor);
    setBlend(m_recipe->blend);
}

void Particles::restart()
{
    m_particles.clear();
    // At zero, the next update() also forgets the last source, so no births are strewn along a
    // jump made in between.
    m_seconds = 0;
    m_due = 0;
    m_born = 0;
}

bool Particles::isDone() const { return !m_recipe->isEndless() && m_born >= count && m_particles.empty(); }

void Particles::update(float dt)
{
    const Vec2 pull = Vec2(m_recipe->gravity[0], m_recipe->gravity[1]) * dt;
    // As an exponential, two half steps slow a particle exactly as much as one whole step.
    const float keptSpeed = std::exp(-m_recipe->drag * dt);
    for (Particle& particle : m_particles) {
        particle.age += dt;
        particle.velocity = particle.velocity * keptSpeed + pull;
        particle.at += particle.velocity * dt;
    }
    // Leaves just particles with an age below their life, which keeps the ratio in draw() under 1.
    std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });

    // Births are strewn along this frame's way, or a fast node would leave a row of clumps.
    const Vec2 source = getPosition();
    const Vec2 way = m_seconds > 0 ? source - m_lastSource : Vec2();
    m_lastSource = source;
    m_seconds += dt;
    const int births = countBirths(dt);
    // Four births lie 3/4, 1/2, 1/4 and 0 of the way back, so the last is at the node itself.
    // Without births the loop does not run, and nothing is divided by zero.
    for (int i = births - 1; i >= 0; --i)
        letOut(source - way * (float(i) / float(births)));

    // After the births, so that isDone() takes this frame's into account.
    if (removeWhenDone && isDone())
        removeSelf();
}

int Particles::countBirths(float dt)
{
    const float all = float(std::clamp(count, 0, mostParticles));
    if (m_recipe->isEndless()) {
        // A full set is born per lifetime, which keeps about `count` alive. With 100 particles, a
        // life of 2 and a dt of 0.016, 0.8 falls due: none is born now, one in the next frame, and
        // 0.6 is carried over. The lower bound on life limits a frame to one full set.
        m_due += all * dt / std::max(life, std::max(dt, 0.001f));
        const int births = int(m_due);
        m_due -= float(births);
        return births;
    }
    // Counts from the start and not per frame, so no rounding adds up: 10 particles over 2 seconds
    // make 3 after half a second. update() must have added dt to m_seconds before.
    const int bornByNow = int(std::ceil(all * ramp(m_seconds, m_recipe->duration)));
    // The difference is negative when `count` was lowered meanwhile; then none is born.
    return std::max(bornByNow - std::exchange(m_born, bornByNow), 0);
}

void Particles::letOut(Vec2 source)
{
    const ParticleRecipe& recipe = *m_recipe;
    const float heading = toRadians(vary(recipe.angle.mean, recipe.angle.variance));
    // The initializers run in the order written, so inserting or moving one changes which random
    // number the others get. The life has a floor because draw() divides by it. The size varies as
    // a factor, which then holds for start and end alike: 32 with a variance of 8 gives 0.75 to
    // 1.25.
    m_particles.push_back({
        .source = source,
        .at = {vary(0, recipe.spread[0]), vary(0, recipe.spread[1])},
        .velocity = Vec2::polar(heading, vary(speed, recipe.speed.variance)),
        .age = 0,
        .life = std::max(vary(life, lifeVariance), 0.001f),
        .sizeFactor = recipe.startSize.mean > 0 ? vary(1, recipe.startSize.variance / recipe.startSize.mean) : 1,
        .rotation = vary(0, recipe.rotationVariance),
        .spin = vary(recipe.spin.mean, recipe.spin.variance),
    });
}

void Particles::draw(Painter& painter)
{
    if (!m_frame)
        return;
    const ParticleRecipe& recipe = *m_recipe;
    const Size picture = m_frame->getSize();
    Look look = getLook();
    const Color4B tint = look.color;
    // Sources are positions of the node, and therefore in its parent's coordinates.
    const Matrix above = getParent() ? getParent()->getWorldMatrix() : Matrix();
    Matrix space = getWorldMatrix();
    for (const Particle& particle : m_particles) {
        const float t = particle.age / particle.life;
        const Color4B own = between(startColor, endColor, t);
        // With a fadeIn of 0.2 and a fadeOut of 0.5, a particle is half present at t = 0.1 and
        // again at t = 0.75.
        const float presence = ramp(t, recipe.fadeIn) * ramp(1 - t, recipe.fadeOut);
        look.color = {dimmed(own.r, tint.r), dimmed(own.g, tint.g), dimmed(own.b, tint.b),
                      toByte(dimmed(own.a, tint.a) * presence)};

        const float side = std::lerp(recipe.startSize.mean, recipe.endSize, t) * particle.sizeFactor;
        // The minus makes positive rotation clockwise. `up` is `across` turned a quarter
        // counterclockwise.
        const Vec2 across = Vec2::polar(-toRadians(particle.rotation + particle.spin * particle.age), side);
        const Vec2 up = {-across.y, across.x};
        const Vec2 corner = particle.at - (across + up) / 2;
        // addPicture() paints one pixel to a point, so dividing the axes by the picture's size
        // fits it into the square, whatever its proportions.
        const Matrix square = {across.x / picture.width,
                               across.y / picture.width,
                               up.x / picture.height,
                               up.y / picture.height,
                               corner.x,
                               corner.y};
        // Just the translation is replaced: particles stay where they were born, but still turn
        // and scale with the node.
        if (!movesWithNode) {
            const Vec2 source = above.apply(particle.source);
            space.x = source.x;
            space.y = source.y;
        }
        painter.addPicture(*m_frame, space * square, look);
    }
}
