#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/XMLParser.h"
#include "engine/core/Log.h"

namespace {

constexpr const char* tableFile = "language.xml";

// Callers hand a translation to printf with the arguments of its source, so other placeholders would
// read wild memory. A source without any "%" is not a format: its translation may say "50% off".
bool canStandFor(std::string_view source, std::string_view translation)
{
    if (QzStringUtil::isSubStrExisted(source, "%"))
        return QzStringUtil::hasSamePlaceholders(source, translation);
    return !QzStringUtil::isSubStrExisted(translation, "%d") && !QzStringUtil::isSubStrExisted(translation, "%s");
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

    std::vector<std::string> codes;
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos())
        codes.push_back(language.code);

    for (const XMLRow& row : XMLParser::praseXml01(tableFile, codes)) {
        const std::string source = adjustText(row["cn"].asText());
        for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
            if (language.type == LanguageType::chinese)
                continue;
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
