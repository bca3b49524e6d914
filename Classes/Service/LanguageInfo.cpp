/*
 * Holds the list of languages and looks entries up by place or by type. Lookups that find nothing
 * answer with the first entry, so callers get a valid reference in any case.
 */
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/Assertion.h"

namespace {

// English must stay first, since languages[0] is the fallback. Each index must equal the row's
// position, because lookups by index use the position and never read the field.
constexpr LanguageInfo languages[] = {
    {0, LanguageType::english, "English", "en", true},
    {1, LanguageType::chinese, "简体中文", "cn", false},
    {2, LanguageType::traditionalChinese, "繁體中文", "tc", false},
    {3, LanguageType::japanese, "日本語", "ja", false},
    {4, LanguageType::korean, "한국어", "ko", false},
    {5, LanguageType::portuguese, "Português", "po", true},
    {6, LanguageType::italian, "Italiano", "it", true},
    {7, LanguageType::french, "Français", "fr", true},
    {8, LanguageType::spanish, "Español", "es", true},
    {9, LanguageType::russian, "русский", "ru", true},
    {10, LanguageType::vietnamese, "Tiếng Việt", "vn", true},
    {11, LanguageType::turkish, "Türk", "tr", true},
};

} // namespace

std::span<const LanguageInfo> LanguageInfoManager::getLanguageInfos() { return languages; }

const LanguageInfo& LanguageInfoManager::getLanguageInfoWithIndex(int index)
{
    return languages[expect(index >= 0 && index < getLanguageCount()) ? index : 0];
}

const LanguageInfo& LanguageInfoManager::getLanguageInfoWithType(LanguageType type)
{
    for (const LanguageInfo& language : languages)
        if (language.type == type)
            return language;
    return languages[0];
}

const LanguageInfo& LanguageInfoManager::getCurrentLanguageInfo()
{
    return getLanguageInfoWithType(LanguageService::getInstance()->getCurrentLanguageType());
}

// The fallback gives itself away by its type: a missing language comes back as English, whose type
// differs from the one asked for.
bool LanguageInfoManager::isLanguageExisted(LanguageType type) { return getLanguageInfoWithType(type).type == type; }

bool LanguageInfoManager::isLanguageLongText(LanguageType type)
{
    // Without the first test a missing language would count as long, because the English fallback
    // has longText set.
    return isLanguageExisted(type) && getLanguageInfoWithType(type).longText;
}
