#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/XMLParser.h"
#include "engine/core/Log.h"
#include <set>

namespace {

constexpr const char* tableFile = "language.xml";

// A "%" that no letter follows is a plain percent sign.
bool hasConversion(std::string_view text)
{
    for (std::size_t at = text.find('%'); at != text.npos; at = text.find('%', at + 1))
        if (const std::size_t kind = text.find_first_not_of("-+#.*$0123456789", at + 1);
            kind != text.npos && std::isalpha(static_cast<unsigned char>(text[kind])))
            return true;
    return false;
}

// Callers hand a translation to printf with the arguments of its source, so other placeholders would
// read wild memory. A source without any is not a format: its translation may say "50% off".
bool canStandFor(std::string_view source, std::string_view translation)
{
    return hasConversion(source) ? QzStringUtil::hasSamePlaceholders(source, translation) : !hasConversion(translation);
}

} // namespace

LanguageService::LanguageService()
    : m_current(LanguageType(LocalDataSer::getInstance()->getValue(LocalDataType::language)))
{
    if (!LanguageInfoManager::isLanguageExisted(m_current))
        m_current = LanguageType::english;
}

std::string LanguageService::getText(std::string_view chinese)
{
    LanguageService* languages = getInstance();
    if (chinese.empty() || languages->isChinese())
        return std::string(chinese);

    languages->load();
    const TextMap<std::string>& translations = languages->m_translations[languages->m_current];
    if (const auto found = translations.find(chinese); found != translations.end())
        return found->second;
    LogUtil::logError("%.*s没找到翻译", int(chinese.size()), chinese.data());
    return std::string(chinese);
}

void LanguageService::load()
{
    if (std::exchange(m_loaded, true))
        return;

    std::set<std::string> missed; // one line for each language is enough
    for (const XMLRow& row : XMLParser::readRecords(tableFile).rows) {
        const std::string source = adjustText(row["cn"].asText());
        for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
            if (language.type == LanguageType::chinese)
                continue;
            if (!row.getCells().contains(language.code)) { // the Chinese text is better than none
                if (missed.emplace(language.code).second)
                    writeLog("%s, line %d: the row lacks \"%s\"", tableFile, row.getLine(), language.code);
                continue;
            }
            std::string translation = adjustText(row[language.code].asText());
            if (canStandFor(source, translation))
                m_translations[language.type][source] = std::move(translation);
            else
                writeLog("%s, line %d: \"%s\" has other placeholders than \"%s\"", tableFile, row.getLine(),
                         language.code, source.c_str());
        }
    }
}

bool LanguageService::isLongTextLan() const { return LanguageInfoManager::isLanguageLongText(m_current); }

void LanguageService::pushLanguageChangeFunc(Function<void()> function)
{
    m_changeFunctions.push_back(std::move(function));
}

void LanguageService::onLanguageChanged()
{
    // A service that is first made in here adds its function, but already speaks the new language.
    for (std::size_t i = 0, count = m_changeFunctions.size(); i < count; ++i)
        m_changeFunctions[i]();
}

std::string adjustText(std::string_view cell)
{
    return QzStringUtil::replaceString(QzStringUtil::replaceString(cell, "[n]", "%d"), "[text]", "%s");
}

std::string QzStringUtil::getLanKeyName(std::string_view key)
{
    if (LanguageService::getInstance()->isChinese())
        return std::string(key);
    return std::string(key) + "_" + LanguageInfoManager::getCurrentLanguageInfo().code;
}
