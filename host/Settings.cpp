/*
 * Reads NAME = VALUE lines into a map, and finds the data folder and the language from settings
 * and environment. A language comes from the setting if there is one, else from the first locale
 * variable that is not empty; both go through languageNumber, which answers 0 for what it does not
 * know.
 */
#include "host/Settings.h"
#include "engine/core/Log.h"
#include "host/Words.h"
#include <algorithm>
#include <cstdlib>
#include <fstream>

namespace {

// The first that a name begins with counts.
constexpr std::pair<std::string_view, int> languages[] = {
    {"zh_tw", 19}, {"zh_hk", 19}, {"zh_mo", 19}, {"zh_hant", 19}, {"zh", 1},  {"fr", 2},  {"it", 3},
    {"es", 5},     {"ru", 7},     {"ko", 8},     {"ja", 9},       {"pt", 11}, {"tr", 15}, {"vi", 20},
};

// An unset variable and an empty one look the same to the callers.
std::string environment(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

// Takes an unsigned char because isalnum is undefined for negative values, which bytes beyond
// ASCII can have as plain char.
bool isNameCharacter(unsigned char c) { return std::isalnum(c) || c == '_' || c == '.' || c == '-'; }

} // namespace

settings::Map settings::read(const std::string& path)
{
    Map settings;
    std::ifstream file(path);
    int firstFaulty = 0;
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
        // A byte order mark would otherwise become part of the first name, which would then be
        // refused.
        const std::string_view text =
            words::trim(std::string_view(line).substr(line.starts_with(byteOrderMark) ? byteOrderMark.size() : 0));
        if (!text.empty() && !text.starts_with('#') && !addLine(settings, text) && !firstFaulty)
            firstFaulty = number;
    }
    if (firstFaulty)
        writeLog("%s: line %d is no NAME = VALUE; such lines are left out.", path.c_str(), firstFaulty);
    return settings;
}

bool settings::addLine(Map& settings, std::string_view line)
{
    const std::size_t sign = line.find('=');
    const std::string_view name = words::trim(line.substr(0, sign));
    if (sign == line.npos || name.empty() || !std::ranges::all_of(name, isNameCharacter))
        return false;
    // The first sign splits, so "a = b=c" stores "b=c". A later line replaces an earlier one of
    // the same name, and a value may be empty.
    settings[std::string(name)] = words::trim(line.substr(sign + 1));
    return true;
}

std::string settings::usualDataFolder()
{
    const std::string base = environment("XDG_DATA_HOME");
    // A relative XDG_DATA_HOME counts as unset.
    return (base.starts_with('/') ? base : environment("HOME") + "/.local/share") + "/sugarspell/";
}

int settings::deviceLanguage(const Map& settings)
{
    if (const auto chosen = settings.find("language"); chosen != settings.end())
        return languageNumber(chosen->second);
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const std::string locale = environment(variable); !locale.empty())
            return languageNumber(locale);
    return 0;
}

int settings::languageNumber(std::string_view name)
{
    if (const std::optional<int> number = words::toNumber<int>(name))
        return *number;
    std::string plain(name);
    // "zh_TW.UTF-8" becomes "zh_tw_utf__", and one more underscore follows. It matches "zh_tw" and
    // gives 19, while "zh_CN" falls through to "zh" and gives 1. The underscore demanded after the
    // match keeps "fra" from counting as "fr".
    for (char& c : plain)
        c = std::isalpha(static_cast<unsigned char>(c)) ? static_cast<char>(std::tolower(c)) : '_';
    plain += '_';
    for (const auto& [start, number] : languages)
        if (plain.starts_with(start) && plain[start.size()] == '_')
            return number;
    return 0;
}
