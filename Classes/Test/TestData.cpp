/*
 * Turns start-up settings into values of TestData's static switches and can put the shipped values
 * back. A constant table holds, for each switch, its setting's name and two plain functions, one
 * that parses and assigns and one that restores. readSettings and reset both walk that table, so a
 * switch that is not listed there is reached by neither.
 */
#include "Classes/Test/TestData.h"
#include "engine/app/Window.h"
#include "engine/core/Value.h"

namespace {

void assign(bool& value, const Value& text) { value = text.asBool(); }
void assign(int& value, const Value& text) { value = text.asInt(); }
void assign(float& value, const Value& text) { value = text.asFloat(); }
void assign(std::string& value, const Value& text) { value = text.asText(); }

struct Switch {
    const char* setting;
    void (*set)(const Value& text);
    void (*reset)();
};

// Copied from the switch during static initialisation, so it holds the shipped value only as long
// as nothing writes the switch before that.
template <auto& value>
const auto shipped = value;

// The switch is a template argument, so the lambdas capture nothing and convert to the plain
// function pointers in Switch. The type of the switch picks the assign overload.
template <auto& value>
constexpr Switch switchFor(const char* setting)
{
    return {setting, [](const Value& text) { assign(value, text); }, [] { value = shipped<value>; }};
}

// The name serves twice: SWITCH(noAD) ties TestData::s_noAD to "dev.noAD", so renaming a switch
// renames its setting too.
#define SWITCH(name) switchFor<TestData::s_##name>("dev." #name)
constexpr Switch switches[] = {
    SWITCH(logEnable),
    SWITCH(devConfig),
    SWITCH(closeSound),
    SWITCH(testOriSound),
    SWITCH(testStandResolutionSize),
    SWITCH(physicsDebug),
    SWITCH(whiteVerson),
    SWITCH(diamondMax),
    SWITCH(passNormalMoode),
    SWITCH(openEndlessMode),
    SWITCH(openAllArtifact),
    SWITCH(testMaxRefreshArtifact),
    SWITCH(testMaxUseGameProgressDataTime),
    SWITCH(readLocalData),
    SWITCH(testingEnemyData),
    SWITCH(vqEditor),
    SWITCH(testNewMapInNormalProgress),
    SWITCH(hardMode),
    SWITCH(testEndlessLoop),
    SWITCH(useTestDataForEndless),
    SWITCH(startTurnForEndless),
    SWITCH(disableDrops),
    SWITCH(testTurntable),
    SWITCH(testRewardNPC),
    SWITCH(testingMinEnemyHP),
    SWITCH(testingMaxEnermyHP),
    SWITCH(testingMultEnermyHP),
    SWITCH(disableEnemyLoop),
    SWITCH(testEnemyBarrage),
    SWITCH(bossLoopInOrder),
    SWITCH(disableEnemyBarrage),
    SWITCH(disableRepel),
    SWITCH(freezeBossEasily),
    SWITCH(disableContacts),
    SWITCH(disablePlayerBarrage),
    SWITCH(minHurtPlayer),
    SWITCH(maxHurtPlayer),
    SWITCH(disableHurtPlayer),
    SWITCH(testMaxRelive),
    SWITCH(testingDownTimeSkill),
    SWITCH(testingDownCountSkill),
    SWITCH(disableCacheBullet),
    SWITCH(disableBulletBlast),
    SWITCH(disableBulletShadow),
    SWITCH(disableShake),
    SWITCH(disableShowScoreText),
    SWITCH(multLanguageForVelmora),
    SWITCH(noAD),
    SWITCH(testInteAD),
    SWITCH(testAskComment),
    SWITCH(testLocalServer),
    SWITCH(testLocalServerIPString),
};
#undef SWITCH

} // namespace

void TestData::readSettings()
{
    // An empty text counts as not set and leaves the switch at its present value.
    for (const Switch& entry : switches)
        if (const std::string_view text = window::setting(entry.setting); !text.empty())
            entry.set(Value(std::string(text)));
}

void TestData::reset()
{
    for (const Switch& entry : switches)
        entry.reset();
}
