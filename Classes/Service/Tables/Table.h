#pragma once
#include "Classes/Service/Tables/Vocabulary.h"
#include "Classes/Util/XMLParser.h"

class Table;

// One row of a table while a record is read from it. Each reader answers something that the game can go on with,
// and what it had to make up is logged with file, row and column.
class TableRow {
public:
    TableRow(const Table& table, XMLRow cells, int number);

    int getNumber() const { return m_number; } // from 1

    const std::string& text(std::string_view column) const { return cell(column).asText(); }
    const std::string& translated(std::string_view column) const; // in Chinese where the language's column is missing
    int integer(std::string_view column) const { return cell(column).asInt(); }
    float number(std::string_view column) const { return cell(column).asFloat(); }
    template <class Number> // for one that is counted up to or multiplied
    Number within(std::string_view column, Number value, Number least, Number most) const
    {
        if (value >= least && value <= most)
            return value;
        report(column, "must lie between %g and %g", double(least), double(most));
        return value > most ? most : least;
    }
    float positive(std::string_view column, float otherwise) const; // for a number that something is divided by
    bool flag(std::string_view column) const { return cell(column).asBool(); } // an empty cell is true

    std::vector<std::string> texts(std::string_view column, std::string_view separator) const;
    // A list that is too short is filled up with zeros.
    std::vector<int> integers(std::string_view column, std::string_view separator, std::size_t atLeast = 0) const;
    void expectCount(std::string_view column, std::size_t count, std::size_t wanted) const;

    // An unknown word gives the value 0.
    template <class T>
    T word(std::string_view column, const Vocabulary<T>& vocabulary) const
    {
        return meaning(column, text(column), vocabulary);
    }
    template <class T>
    std::vector<T> words(std::string_view column, std::string_view separator, const Vocabulary<T>& vocabulary) const
    {
        std::vector<T> values;
        for (const std::string& piece : texts(column, separator))
            values.push_back(meaning(column, piece, vocabulary));
        return values;
    }
    template <class T>
    T meaning(std::string_view column, const std::string& piece, const Vocabulary<T>& vocabulary) const
    {
        const std::optional<T> value = vocabulary.find(piece);
        if (!value)
            report(column, "no %s is called \"%s\"", vocabulary.subject, piece.c_str());
        return value.value_or(T{});
    }

    __attribute__((format(printf, 3, 4))) void report(std::string_view column, const char* format, ...) const;

private:
    const Value& cell(std::string_view column) const;
    bool expectColumn(std::string_view column) const;

    const Table& m_table;
    XMLRow m_cells;
    int m_number;
};

// A table's file while it is being loaded: for (const TableRow& row : Table("bullet_config.xml"))
class Table {
public:
    explicit Table(const std::string& file, const char* element = "row");
    Table(std::string nameInLog, XMLRecords records);
    Table(const Table&) = delete;

    auto begin() const { return m_rows.begin(); }
    auto end() const { return m_rows.end(); }
    int size() const { return static_cast<int>(m_rows.size()); }

    bool isWhole() const { return m_whole; } // else loaders keep what they have read before
    bool hasProblems() const { return !m_whole || m_reported; }

private:
    friend class TableRow;

    std::string m_name;
    bool m_whole;
    std::vector<TableRow> m_rows;
    mutable bool m_reported = false;
    mutable std::vector<std::string> m_missingColumns; // each is logged for its first row only
};

// An entry of a list cell, or 0 outside the list.
int getVecValue(const std::vector<int>& list, int index);
