#pragma once
#include "Classes/Service/LanguageType.h"
#include "engine/test/TestStage.h"
#include <vector>

// A stage in simplified Chinese that finds no table but those that the test writes.
//   test.writeTable("bullet_config.xml", {"bullet_id='2' hurt='50'", "bullet_id='3'"});
class TableStage : public TestStage {
public:
    TableStage() : TableStage(Options{}) {}
    explicit TableStage(Options options);

    void writeFile(const std::string& name, std::string_view text);
    void writeTable(const std::string& file, const std::vector<std::string>& rows); // row n stands in line n + 1
    void changeLanguage(LanguageType language);
};

std::string tableText(const std::vector<std::string>& rows, const std::string& element = "row");
