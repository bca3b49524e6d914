/*
 * Writes small XML tables for a test and switches the language, starting in Chinese.
 */
#include "tests/support/TableStage.h"
#include "Classes/Service/LanguageService.h"
#include "engine/data/Files.h"

TableStage::TableStage(Options options) : TestStage(std::move(options)) { changeLanguage(LanguageType::chinese); }

void TableStage::writeFile(const std::string& name, std::string_view text) { files::write(name, text); }

void TableStage::writeTable(const std::string& file, const std::vector<std::string>& rows)
{
    writeFile(file, tableText(rows));
}

void TableStage::changeLanguage(LanguageType language)
{
    LanguageService::getInstance()->setCurrentLanguageType(language);
    LanguageService::getInstance()->onLanguageChanged();
}

std::string tableText(const std::vector<std::string>& rows, const std::string& element)
{
    std::string text = "<root>\n";
    for (const std::string& row : rows)
        text += "<" + element + " " + row + "/>\n";
    return text + "</root>\n";
}
