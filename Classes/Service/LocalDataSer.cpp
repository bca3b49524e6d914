/*
 * Keeps settings and counts as text in the store, with m_cache in front of it. Types, artifacts
 * and skills are first turned into text keys; reads of values then end in cached() and writes in
 * setStringValue(), which updates cache and store together. Numbers named by a LocalDataType also
 * keep a pointer to their cache entry, which saves building the key on later reads. readBytes()
 * goes past the cache straight to the store.
 */
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/LanguageType.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Test/TestData.h"
#include "engine/app/Window.h"
#include "engine/data/Store.h"
#include <algorithm>
#include <cstring>

namespace {

// Numbers that read as 1 until something is saved; the others start at 0, apart from the language.
constexpr LocalDataType startingAtOne[] = {
    LocalDataType::musicOn,        LocalDataType::soundOn,     LocalDataType::editorRoomId,
    LocalDataType::firstRoomGuide, LocalDataType::shakeOn,     LocalDataType::damageNumbersOn,
    LocalDataType::firstStart,     LocalDataType::firstRun,    LocalDataType::devSetting1,
    LocalDataType::devSetting2,    LocalDataType::devSetting3,
};

int defaultOf(LocalDataType type)
{
    if (type == LocalDataType::language)
        return ProxyDataMgr::getInstance()->isMultLanguageEnable() ? window::language() : int(LanguageType::chinese);
    return std::ranges::count(startingAtOne, type) > 0 ? 1 : 0;
}

// The enum's number is part of the saved key, so renumbering a LocalDataType would detach players'
// saved values from their meaning. The same holds for the artifact and skill keys below.
std::string getNumberedKey(LocalDataType type) { return "LocalDataSerKey_402_" + std::to_string(int(type)); }
std::string getArtifactKey(ArtifactType artifact) { return "artifact_key_" + std::to_string(int(artifact)); }
std::string getRuneSkillKey(SkillType skill) { return "rune_skill_key_" + std::to_string(int(skill)); }
// The suffix keeps a long value apart from an int saved under the same key.
std::string adjustLongKey(std::string_view key) { return std::string(key) + "_llll"; }

// Unsigned, because these may wrap around.
int sum(int a, int b) { return int(unsigned(a) + unsigned(b)); }
// Taking 1 from the lowest int gives the highest one, where signed arithmetic would be undefined.
int difference(int a, int b) { return int(unsigned(a) - unsigned(b)); }

} // namespace

LocalDataModel LocalDataSer::getDataModelByType(LocalDataType type) { return {getNumberedKey(type), defaultOf(type)}; }

int LocalDataSer::getValue(LocalDataType type)
{
    // The pointer is looked up once and then kept. It sees later writes because setStringValue()
    // assigns into the existing entry; removing entries from m_cache would leave it dangling.
    const Value*& value = m_numbered[type];
    if (!value) {
        const LocalDataModel model = getDataModelByType(type);
        value = &cached(model.key, std::to_string(model.defaultValue));
    }
    return value->asInt();
}

void LocalDataSer::setValue(LocalDataType type, int value) { setValue(getNumberedKey(type), value); }
// The sum starts from the default when nothing is saved: adding 1 to an untouched number from
// startingAtOne stores 2.
void LocalDataSer::addValue(LocalDataType type, int amount) { setValue(type, sum(getValue(type), amount)); }
void LocalDataSer::subValue(LocalDataType type, int amount) { setValue(type, difference(getValue(type), amount)); }

int LocalDataSer::getValue(std::string_view key, int defaultValue)
{
    return cached(key, std::to_string(defaultValue)).asInt();
}

void LocalDataSer::setValue(std::string_view key, int value) { setStringValue(key, std::to_string(value)); }
void LocalDataSer::addValue(std::string_view key, int amount) { setValue(key, sum(getValue(key), amount)); }
void LocalDataSer::subValue(std::string_view key, int amount) { setValue(key, difference(getValue(key), amount)); }

std::int64_t LocalDataSer::getLongValue(std::string_view key)
{
    // Parsed from the text to keep all 64 bits. Text that does not start with a number gives 0,
    // and one out of range gives the nearest limit.
    return std::strtoll(cached(adjustLongKey(key), "0").asText().c_str(), nullptr, 10);
}

void LocalDataSer::setLongValue(std::string_view key, std::int64_t value)
{
    setStringValue(adjustLongKey(key), std::to_string(value));
}

std::string LocalDataSer::getStringValue(std::string_view key, std::string_view defaultText)
{
    return cached(key, defaultText).asText();
}

void LocalDataSer::setStringValue(std::string_view key, std::string_view text)
{
    // The cache must change along with the store, since cached() does not ask the store again for
    // a key it holds.
    m_cache.insert_or_assign(std::string(key), Value(std::string(text)));
    store::setText(key, text);
}

bool LocalDataSer::isArtifactUnlocked(ArtifactType artifact)
{
    // An artifact counts as unlocked until a 0 is saved for it. The test flag unlocks them all
    // without touching what is saved.
    return TestData::s_whiteVerson || getValue(getArtifactKey(artifact), 1) != 0;
}

void LocalDataSer::setArtifactUnlocked(ArtifactType artifact, bool unlocked)
{
    setValue(getArtifactKey(artifact), unlocked);
}

bool LocalDataSer::isRuneSKillVisited(SkillType skill) { return getValue(getRuneSkillKey(skill)) != 0; }
void LocalDataSer::setRuneSKillVisited(SkillType skill, bool visited) { setValue(getRuneSkillKey(skill), visited); }

const Value& LocalDataSer::cached(std::string_view key, std::string_view defaultText)
{
    auto entry = m_cache.find(key);
    // The default enters the cache too, so for a key with nothing saved the first caller's default
    // wins: after a read with default 0, a read with default 1 still gives 0.
    if (entry == m_cache.end())
        entry = m_cache.emplace(key, store::getText(key, defaultText)).first;
    return entry->second;
}

void LocalDataSer::readBytes(std::string_view key, void* record, std::size_t size)
{
    // Zeroed first, so a shorter saved record leaves the rest at 0: with 8 bytes saved and a size
    // of 12, the last 4 are 0. Of 16 saved bytes only the first 12 are copied. The record must be
    // a type that may be filled byte by byte.
    std::memset(record, 0, size);
    if (const auto bytes = store::getBytes(key))
        std::copy_n(bytes->begin(), std::min(size, bytes->size()), static_cast<std::uint8_t*>(record));
}
