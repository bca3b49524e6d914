/*
 * Looks prices up as texts in a table with a dollar column and one for the current language, in
 * either direction. The table is shared by both functions and kept between calls.
 */
#include "Classes/Common/CurrencyConversion.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/XMLParser.h"
#include "engine/core/Object.h"

namespace {

constexpr const char* dollarColumn = "dollar";

std::string localColumn() { return QzStringUtil::getLanKeyName("price"); }

class PriceTable : public Object {
public:
    std::string translate(const std::string& price, const std::string& fromColumn, const std::string& toColumn)
    {
        // The exchange stores the new column and yields the old one, so the file is read for the
        // first lookup and after a change of language, not for each price.
        if (const std::string column = localColumn(); std::exchange(m_localColumn, column) != column)
            m_rows = XMLParser::praseXml01("currency_config.xml", {dollarColumn, column});
        // Texts must match exactly: "0.99" does not find "$0.99". The first match with a filled
        // target wins, which matters when two dollar prices share one local price.
        for (const XMLRow& row : m_rows)
            if (row[fromColumn].asText() == price && !row[toColumn].asText().empty())
                return row[toColumn].asText();
        return price;
    }

private:
    std::string m_localColumn; // of the language that the rows were read for
    std::vector<XMLRow> m_rows;
};

} // namespace

std::string CurrencyConversion::convert(const std::string& dollars)
{
    return service<PriceTable>()->translate(dollars, dollarColumn, localColumn());
}

std::string CurrencyConversion::revConvert(const std::string& shownPrice)
{
    return service<PriceTable>()->translate(shownPrice, localColumn(), dollarColumn);
}
