#pragma once
#include "engine/core/TextMap.h"
#include "engine/core/Value.h"
#include <vector>

// One record of a table: its cells by column name. row["hp"].asInt()
class XMLRow {
public:
    explicit XMLRow(int line = 0) : m_line(line) {}

    const Value& operator[](std::string_view column) const; // the empty text for a column that it lacks
    void add(std::string column, std::string text);         // of two with one name the first stays
    const TextMap<Value>& getCells() const { return m_cells; }
    int getLine() const { return m_line; } // in its file, for messages

private:
    TextMap<Value> m_cells;
    int m_line;
};

struct XMLRecords {
    std::vector<XMLRow> rows;
    bool isWhole = false; // else the file is missing, cut off or malformed
};

// Reads the game's tables: XML files whose root holds one <row> for each record. Every table
// loader starts here. What is wrong with a file is logged, and the rows that could be read are answered.
class XMLParser {
public:
    // Cells are attributes; each row holds exactly the columns asked for.
    static std::vector<XMLRow> praseXml01(std::string_view fileName, const std::vector<std::string>& attributeNames);

    // The root's children of that name, each with all the attributes that it has.
    static XMLRecords readRecords(std::string_view fileName, const char* element = "row");
    static XMLRecords parseRecords(const std::string& text, const std::string& nameInLog, const char* element);

    // Every child of the root is a record, and its cells are child elements with text.
    static std::vector<XMLRow> praseXml02(std::string_view fileName);

    static void printData(const std::vector<XMLRow>&) {} // a place for a breakpoint
};
