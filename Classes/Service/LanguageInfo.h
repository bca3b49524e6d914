#pragma once
#include "Classes/Service/LanguageType.h"
#include <span>

struct LanguageInfo {
    int index; // its place in the list
    LanguageType type;
    const char* name; // in the language itself
    const char* code; // its column in the tables, and the ending of its files and keys
    bool longText;    // its texts run longer than the Chinese ones and have blanks between words
};

// The twelve languages, in the order in which the language page lists them.
class LanguageInfoManager {
public:
    static std::span<const LanguageInfo> getLanguageInfos();
    static int getLanguageCount() { return int(getLanguageInfos().size()); }

    // English stands in for what the list lacks.
    static const LanguageInfo& getLanguageInfoWithIndex(int index);
    static const LanguageInfo& getLanguageInfoWithType(LanguageType type);
    static const LanguageInfo& getCurrentLanguageInfo();

    static bool isLanguageExisted(LanguageType type);
    static bool isLanguageLongText(LanguageType type);
};
