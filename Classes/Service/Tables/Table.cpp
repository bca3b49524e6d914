/*
 * Wraps the records of an XML file in rows that convert their cells and log what is wrong with
 * them. The readers reach a cell through cell() or text(), which note a missing column, and every
 * complaint ends in report(), which also marks the table as having problems. Rows refer back to
 * their table, so they must not outlive it.
 */
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <cstdarg>
#include <cstdio>

Table::Table(const std::string& file, const char* element) : Table(file, XMLParser::readRecords(file, element)) {}

Table::Table(std::string nameInLog, XMLRecords records) : m_name(std::move(nameInLog)), m_whole(records.isWhole)
{
    m_rows.reserve(records.rows.size());
    for (XMLRow& cells : records.rows)
        m_rows.emplace_back(*this, std::move(cells), size() + 1);
}

TableRow::TableRow(const Table& table, XMLRow cells, int number)
    : m_table(table), m_cells(std::move(cells)), m_number(number)
{
}

bool TableRow::expectColumn(std::string_view column) const
{
    if (m_cells.getCells().contains(column))
        return true;
    // The table remembers the column, so a column missing from 100 rows is logged once, though
    // each row still gets false.
    if (std::ranges::count(m_table.m_missingColumns, column) == 0) {
        m_table.m_missingColumns.emplace_back(column);
        report(column, "the column is missing");
    }
    return false;
}

const Value& TableRow::cell(std::string_view column) const
{
    expectColumn(column);
    return m_cells[column];
}

const std::string& TableRow::translated(std::string_view column) const
{
    // Without the language's own column the plain one is read, and the gap is logged.
    const std::string own = QzStringUtil::getLanKeyName(column);
    return expectColumn(own) ? text(own) : text(column);
}

float TableRow::positive(std::string_view column, float otherwise) const
{
    // Zero, negative numbers and NaN all fail this test and give the fallback.
    if (const float value = number(column); value > 0)
        return value;
    report(column, "must be above 0");
    return otherwise;
}

std::vector<std::string> TableRow::texts(std::string_view column, std::string_view separator) const
{
    return QzStringUtil::splitString(text(column), separator);
}

std::vector<int> TableRow::integers(std::string_view column, std::string_view separator, std::size_t atLeast) const
{
    std::vector<int> numbers = QzStringUtil::cutStringToVectorInt(text(column), separator);
    if (numbers.size() < atLeast) {
        // Logged before the resize, while the true count is still known: four numbers where six
        // are needed are reported as 4, then two zeros follow. A longer list is neither cut nor
        // reported.
        expectCount(column, numbers.size(), atLeast);
        numbers.resize(atLeast);
    }
    return numbers;
}

void TableRow::expectCount(std::string_view column, std::size_t count, std::size_t wanted) const
{
    if (count != wanted)
        report(column, "has %zu numbers where it needs %zu", count, wanted);
}

void TableRow::report(std::string_view column, const char* format, ...) const
{
    // A longer message is cut to 255 characters and the closing zero.
    char problem[256];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(problem, sizeof problem, format, arguments);
    va_end(arguments);

    m_table.m_reported = true;
    // A string_view need not end in a zero, which %s relies on, hence the copy.
    writeLog("%s, row %d (line %d), \"%s\": %s", m_table.m_name.c_str(), m_number, m_cells.getLine(),
             std::string(column).c_str(), problem);
}

int getVecValue(const std::vector<int>& list, int index)
{
    return index >= 0 && index < std::ssize(list) ? list[index] : 0;
}
