#pragma once
#include "Classes/Service/LanguageType.h"
#include "engine/core/Function.h"
#include "engine/core/TextMap.h"
#include <vector>

// The current language and the translations. The game is written in simplified Chinese; every text
// that the player sees passes through getText() before its placeholders are filled.
class LanguageService : public Object {
public:
    static LanguageService* getInstance() { return service<LanguageService>(); }
    LanguageService();

    // A text without translation comes back as it is. A translation has the placeholders of its source.
    static std::string getText(std::string_view chinese);
    void load(); // language.xml, once; getText() sees to it when nobody has

    LanguageType getCurrentLanguageType() const { return m_current; }
    void setCurrentLanguageType(LanguageType type) { m_current = type; } // saves nothing and tells nobody
    bool isChinese() const { return m_current == LanguageType::chinese; }
    bool isEnglish() const { return m_current == LanguageType::english; }
    bool isKorean() const { return m_current == LanguageType::korean; }
    bool isLongTextLan() const;
    std::string getWordSpace() const { return isLongTextLan() ? " " : ""; }

    void pushLanguageChangeFunc(Function<void()> function);
    void onLanguageChanged(); // runs them in the order of their coming

private:
    LanguageType m_current;
    bool m_loaded = false;
    std::unordered_map<LanguageType, TextMap<std::string>> m_translations;
    std::vector<Function<void()>> m_changeFunctions;
};

// A table cell as a format text: "[n]" becomes "%d", "[text]" becomes "%s".
std::string adjustText(std::string_view cell);
