/*
 * Reads one enemy from its table row and adds what the table cannot express: traits that are fixed
 * in code and chosen by family name and rank. Cells that map animation states to numbers or to
 * other states are first split into text pairs and then translated into states. The remaining
 * functions answer questions about the finished config or, for certain channels, change its look
 * afterwards.
 */
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include <cmath>

namespace {

// The hp column may hold fractions, since the product is rounded afterwards: 2.5 gives 125.
constexpr float hpPerTableUnit = 50;

using Body = EnemyTraits::Body;
using Attacks = EnemyTraits::OwnAttacks;
using HighJump = EnemyTraits::HighJump;
using enum EnemyType;
// In the rank column of families, none stands for every rank.
constexpr EnemyType anyRank = none;

constexpr HighJump clockJump = {1.f / 3, 1.f / 6};
constexpr HighJump teapotJump = {0.6f, 1.f / 6};

// All that the column "name" decides. The first row that fits is taken; a name without a row is a plain enemy.
constexpr struct {
    std::string_view name;
    // A row for one rank must stand before the anyRank row of the same name, or the search would
    // never get to it.
    EnemyType rank;
    // Rows are not merged, so a row for one rank has to repeat what it shares with the rest of its
    // family, as the boss clock repeats the high jump. Traits that a row leaves out keep their
    // defaults.
    EnemyTraits traits;
} families[] = {
    {"cake", anyRank, {.rushLeavesBullets = true}},
    {"cake-main", anyRank, {.startsUnmirrored = true}},
    {"cake-mini", anyRank, {.bornRunningAway = true}},
    {"candy", anyRank, {.drawnLookingRight = true, .creepsSideways = true, .aimsAtFeet = true}},
    {"cherry", normal, {.splashesLikeBlood = true}},
    {"clock", boss, {.ownAttacks = Attacks::cobweb, .highJump = clockJump}},
    {"clock", anyRank, {.highJump = clockJump}},
    {"cube", anyRank, {.breedBone = "breed"}},
    {"donut", boss, {.ownAttacks = Attacks::icing}},
    {"doupeng", anyRank, {.body = Body::ringedByGears, .ownAttacks = Attacks::gears}},
    {"egg", boss, {.ownAttacks = Attacks::eggRings}},
    {"heart", normal, {.cheapKill = true, .partOfBoss = true, .seldomBurstsByCurse = true}},
    {"heart", elite, {.cheapKill = true, .sharesBossBar = true}},
    {"heart", boss, {.ownAttacks = Attacks::heartSplit, .cheapKill = true}},
    {"jelly", boss, {.bouncesAndSheds = true}},
    {"popcorn-mini", boss, {.bornFacingItsJump = true}},
    {"popcorn-mini", anyRank, {.ownAttacks = Attacks::selfBlast, .bornFacingItsJump = true}},
    {"question", anyRank, {.body = Body::questionMark}},
    {"tea", anyRank, {.highJump = HighJump{0.9f, 0.11166667f}, .alwaysHopsHigh = true}},
    {"teapot", boss, {.ownAttacks = Attacks::mortar, .highJump = teapotJump}},
    {"teapot", anyRank, {.highJump = teapotJump}},
    {"umbrella", anyRank, {.turnsOnlyToRush = true}},
};

// Reads a cell like "attack-0.3#run-2". So a state with a hyphen in its name cannot stand in one.
std::map<std::string, std::string> getMapString(const TableRow& row, std::string_view column)
{
    // "attack-0.3#run-2" becomes attack with 0.3 and run with 2. If a key comes twice, the last
    // item wins.
    std::map<std::string, std::string> items;
    for (const std::string& item : row.texts(column, "#")) {
        const std::vector<std::string> pieces = QzStringUtil::splitString(item, "-");
        if (pieces.size() != 2)
            row.report(column, "\"%s\" is not key-value", item.c_str());
        // An item with the wrong number of pieces is reported but still stored, its first piece as
        // key and its last as value: "run" alone maps run to itself.
        if (!pieces.empty())
            items[pieces.front()] = pieces.back();
    }
    return items;
}

std::map<CharacterState, float> readNumbersByState(const TableRow& row, std::string_view column)
{
    std::map<CharacterState, float> numbers;
    // Both the word and its number arrive as text; the word is looked up among animStateNames,
    // with the column passed along.
    for (const auto& [state, number] : getMapString(row, column))
        numbers[row.meaning(column, state, animStateNames)] = Value(number).asFloat();
    return numbers;
}

std::map<CharacterState, CharacterState> readStatesByState(const TableRow& row, std::string_view column)
{
    std::map<CharacterState, CharacterState> states;
    // Here both sides of a pair are state names, so both go through the same lookup.
    for (const auto& [state, next] : getMapString(row, column))
        states[row.meaning(column, state, animStateNames)] = row.meaning(column, next, animStateNames);
    return states;
}

std::vector<Color3B> readColors(const TableRow& row)
{
    const std::vector<int> channels = row.integers("color", ",");
    // Numbers after the third are ignored. Channels belong in 0 to 255, as the cast keeps only the
    // low 8 bits. Fewer than three are reported and give an empty list, for which getRandColor has
    // a fallback.
    if (channels.size() >= 3)
        return {Color3B{std::uint8_t(channels[0]), std::uint8_t(channels[1]), std::uint8_t(channels[2])}};
    row.expectCount("color", channels.size(), 3);
    return {};
}

} // namespace

// Compares the whole name, so "cake-main" gets nothing from the "cake" row. A boss "donut" finds
// its row, while a normal one finds none and gets the default traits.
EnemyTraits EnemyTraits::of(std::string_view family, EnemyType rank)
{
    for (const auto& row : families)
        if (row.name == family && (row.rank == rank || row.rank == anyRank))
            return row.traits;
    return {};
}

EnemyConfig::EnemyConfig(const TableRow& row)
{
    monsterId = row.integer("monster_id");
    type = EnemyType(row.integer("type"));
    name = row.text("name");
    displayName = row.text("display_name");
    // Needs name and type, so both must be read before it.
    traits = EnemyTraits::of(name, type);

    animName = row.text("anim_name");
    animScale = row.number("anim_scale");
    defaultAnim = row.word("default_anim", animStateNames);
    rereAnims = row.words("rere_anim", ",", animStateNames);
    appendAnims = readStatesByState(row, "anim_append");
    animTimeScales = readNumbersByState(row, "anim_timescale");
    animDelays = readNumbersByState(row, "anim_delay");

    ground = row.flag("ground");
    hp = int(std::lround(row.number("hp") * hpPerTableUnit));
    contactHurt = row.integer("contact_hurt");
    normalRepel = row.integer("normal_repel");
    // There is no column for this: a normal_repel of 0 or less switches repelling off.
    repelEnabled = normalRepel > 0;
    deadRepel = row.integer("dead_repel");
    // Only the first number of the cell counts; anything but 0 means soft.
    soft = row.integers("soft", "_", 1)[0] != 0;
    particles = row.texts("particle", "#");
    colors = readColors(row);

    enableFlip = row.flag("enable_flip");
    hurtFlip = row.flag("hurt_flip");
    enableRotate = row.flag("enable_rotate");
    useBodyCenterAsShootCenter = row.flag("use_bodycenter_as_shootcenter");

    shootCenterRatio = row.number("shoot_center_ratio");
    gunDistance = row.integer("gun_distance");
    bodyCenterRatio = row.number("body_center_ratio");
    physicsCenterOffsetRatio = row.number("physics_center_offset_ratio");
    physicsSizeRatio = {row.number("physics_width_ratio"), row.number("physics_height_ratio")};
    bodySizeRatio = {row.number("body_width_ratio"), row.number("body_height_ratio")};
    headHeightRatio = row.number("head_height_ratio");
    rotateCenterRatio = row.number("rotate_center_ratio");

    // An empty cell leaves attackSoundFile as it was and spares the lookup.
    if (const std::string& sound = row.text("attack_sound"); !sound.empty())
        attackSoundFile = CommonSoundFilename::getEnemyAttackSoundFile(sound);
    // The column counts in sixtieths: 30 becomes 0.5.
    poseSoundDelay = float(row.integer("pose_sound_delay")) / 60;
    shootAble = row.flag("shoot_able");
}

bool EnemyConfig::isSkeletonExisted() const
{
    // Judges by the animation name alone and looks for no file. A normal enemy passes at once, an
    // elite needs "-2" in the name, and any other rank needs "-3".
    return isNormal() || QzStringUtil::isSubStrExisted(animName, isElite() ? "-2" : "-3");
}

Color3B EnemyConfig::getRandColor() const
{
    // White stands in for an empty list, for which the bounds of the draw would be 0 and -1.
    return colors.empty() ? Color3B{255, 255, 255} : colors[RandUtil::randInt(0, int(colors.size()) - 1)];
}

// Replaces the particles and colours that the constructor read, so it has to run on a finished
// config, whose traits are set. In the families table only the normal "cherry" has the trait it
// asks for; other enemies stay as they are, and so does the cherry on other channels. A second
// call changes nothing more.
void checkAdjustEnemyParticle(EnemyConfig& config, std::string_view channel)
{
    if ((channel == "oppo" || channel == "hask") && config.traits.splashesLikeBlood) {
        config.particles = {"purple3"};
        config.colors = {Color3B{88, 48, 91}};
    }
}
