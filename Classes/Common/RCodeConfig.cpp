#include "Classes/Common/RCodeConfig.h"
#include "Classes/Service/Tables/Table.h"

RCodeConfig::RCodeConfig()
{
    for (const TableRow& row : Table("rcode_config.xml")) {
        // An empty answer and an error page both read as 0, so that id must never pay.
        if (row.integer("id") <= 0)
            row.report("id", "must be above 0");
        else if (row.integer("diamond") <= 0)
            row.report("diamond", "must be above 0");
        else
            m_diamondsById[row.integer("id")] = row.integer("diamond");
    }
}

std::optional<int> RCodeConfig::getDiamond(int id) const
{
    const auto found = m_diamondsById.find(id);
    return found != m_diamondsById.end() ? std::optional(found->second) : std::nullopt;
}
