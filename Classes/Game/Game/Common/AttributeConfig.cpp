/*
 * Builds one element from its table row. Name, file word and description come from the row, while
 * sounds and colour come from a fixed list that is searched by the attribute. The description is
 * checked on the way, because it is later used as a format text with a single int.
 */
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

using enum EffectType;

struct Look {
    SkillAttribute attribute;
    AttributeSoundTypes sounds;
    Color3B color;
};

constexpr Look looks[] = {
    {SkillAttribute::ice, {iceCast, iceHit, iceUltimate}, {221, 221, 255}},
    {SkillAttribute::poison, {poisonCast, poisonHit, thorns}, {100, 235, 0}},
    {SkillAttribute::fire, {fireCast, fireHit, fireUltimate}, {250, 113, 6}},
    {SkillAttribute::dark, {darkCast, darkHit, darkUltimate}, {167, 65, 204}},
    {SkillAttribute::thunder, {thunderCast, thunderHit, thunderUltimate}, {249, 231, 26}},
};

// The doubled percent sign prints as one, so with 15 the placeholder shows as "15%".
std::string asFormat(std::string_view cell) { return QzStringUtil::replaceString(cell, "【N%】", "%d%%"); }

// The result goes to printf with one int, so any other placeholder would read wild memory.
std::string readBuffDescription(const TableRow& row)
{
    constexpr const char* column = "buff_description";
    std::string chinese = asFormat(row.text(column));
    if (!QzStringUtil::hasSamePlaceholders(chinese, "%d") && !QzStringUtil::hasSamePlaceholders(chinese, "")) {
        row.report(column, "may hold one 【N%%】 and no other percent sign");
        // Starts again from the raw cell and doubles each percent sign, so that the text prints
        // literally and reads no int.
        chinese = QzStringUtil::replaceString(row.text(column), "%", "%%");
    }

    std::string translation = asFormat(row.translated(column));
    // The Chinese text has passed the check above and so serves as the measure for the
    // translation; one that differs is reported and the Chinese shown instead.
    if (QzStringUtil::hasSamePlaceholders(chinese, translation))
        return translation;
    row.report(QzStringUtil::getLanKeyName(column), "has other placeholders than it may");
    return chinese;
}

} // namespace

AttributeConfig::AttributeConfig(const TableRow& row)
{
    attribute = row.word("type", attributeNames);
    name = row.text("type") + (LanguageService::getInstance()->isChinese() ? "元素" : "");
    fileString = row.text("file_string");
    buffDescription = readBuffDescription(row);
    // An attribute without an entry in looks keeps the default sounds and black.
    for (const Look& look : looks)
        if (look.attribute == attribute) {
            soundTypes = look.sounds;
            color = look.color;
        }
}
