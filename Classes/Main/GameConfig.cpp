/*
 * Reads the rows of the settings table into a map from key to value, then copies the score
 * multipliers out of it. The map lives only during load(), so a setting that is not copied there
 * is lost.
 */
#include "Classes/Main/GameConfig.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/XMLParser.h"
#include "engine/core/Log.h"

namespace {

constexpr const char* tableFile = "game_config.xml";

Value getConfigValue(const TextMap<Value>& values, std::string_view key)
{
    const auto found = values.find(key);
    if (expect(found != values.end()))
        return found->second;
    writeLog("%s: there is no key %s", tableFile, std::string(key).c_str());
    // Text, like a value from the table, so that callers convert both alike.
    return Value("0");
}

int getConfigIntValue(const TextMap<Value>& values, std::string_view key)
{
    return getConfigValue(values, key).asInt();
}

} // namespace

void GameConfig::load()
{
    TextMap<Value> values;
    // If a key occurs twice, the later row wins.
    for (const XMLRow& row : XMLParser::praseXml01(tableFile, {"key", "value"}))
        values.insert_or_assign(row["key"].asText(), row["value"]);

    m_scoreMult = {
        .layer = getConfigIntValue(values, "se_layer"),
        .coin = getConfigIntValue(values, "se_coin"),
        .artifact = getConfigIntValue(values, "se_artifact"),
        .fullHP = getConfigIntValue(values, "se_fullhp"),
        .notInjured = getConfigIntValue(values, "se_notinjured"),
    };
    LogUtil::log("GameConfig load complete");
}
