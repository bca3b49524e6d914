/*
 * Turns XML tables into rows of cells in two ways. Attribute tables go through TinyXML:
 * readRecords() loads the text, parseRecords() collects the rows and judges whether the last one
 * is complete, and praseXml01() narrows them to the requested columns. Tables with child elements
 * go through tinyxml2 in praseXml02(), which answers no rows at all after a parse error, whereas
 * the first way keeps those read before it.
 */
#include "Classes/Util/XMLParser.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include <algorithm>
#include <tinyxml.h>
#include <tinyxml2.h>

const Value& XMLRow::operator[](std::string_view column) const
{
    // Static because the caller gets a reference, which must outlive the call.
    static const Value empty;
    const auto cell = m_cells.find(column);
    return cell != m_cells.end() ? cell->second : empty;
}

void XMLRow::add(std::string column, std::string text) { m_cells.try_emplace(std::move(column), std::move(text)); }

XMLRecords XMLParser::readRecords(std::string_view fileName, const char* element)
{
    const std::string file(fileName);
    if (!files::exists(file)) {
        writeLog("%s: the table is missing", file.c_str());
        return {};
    }
    return parseRecords(files::readText(file), file, element);
}

XMLRecords XMLParser::parseRecords(const std::string& text, const std::string& nameInLog, const char* element)
{
    TiXmlDocument document;
    document.Parse(text.c_str());
    if (document.Error()) {
        // The parser names no line when the text ends too early.
        const int line = document.ErrorRow() > 0 ? document.ErrorRow() : int(std::ranges::count(text, '\n')) + 1;
        writeLog("%s, line %d: %s", nameInLog.c_str(), line, document.ErrorDesc());
    }
    const TiXmlElement* root = document.RootElement();
    if (!root)
        return {};

    // After an error the document still holds the elements read up to it, so the rows are gathered
    // and only marked as not whole.
    XMLRecords records{.isWhole = !document.Error()};
    for (auto* record = root->FirstChildElement(element); record; record = record->NextSiblingElement(element)) {
        XMLRow& row = records.rows.emplace_back(record->Row());
        for (auto* cell = record->FirstAttribute(); cell; cell = cell->Next())
            row.add(cell->Name(), cell->Value());
    }

    // The row in which the parser broke off must not pass for a record with empty cells.
    const int error = document.ErrorId();
    // These two errors arise after an element's start tag has been read, so its attributes are
    // complete and the row may stay.
    const bool brokeOffInTag = !records.isWhole && error != TiXmlBase::TIXML_ERROR_READING_END_TAG &&
                               error != TiXmlBase::TIXML_ERROR_READING_ELEMENT_VALUE;
    const TiXmlNode* last = root->LastChild();
    // A node after the root shows that the root was read to its end, so the error lies behind all
    // rows.
    const bool rootIsClosed = root->NextSibling();
    // Reading stopped in the last child; if that is a comment or another element, the last record
    // before it is complete.
    if (brokeOffInTag && !rootIsClosed && last && last->ToElement() && last->ValueStr() == element)
        records.rows.pop_back();
    return records;
}

std::vector<XMLRow> XMLParser::praseXml01(std::string_view fileName, const std::vector<std::string>& attributeNames)
{
    std::vector<XMLRow> rows;
    std::vector<bool> missed(attributeNames.size()); // one line for each column is enough
    for (const XMLRow& record : readRecords(fileName).rows) {
        XMLRow& row = rows.emplace_back(record.getLine());
        for (std::size_t column = 0; column < attributeNames.size(); ++column) {
            const std::string& name = attributeNames[column];
            if (!record.getCells().contains(name) && !missed[column]) {
                missed[column] = true;
                writeLog("%s, line %d: the row lacks \"%s\"", std::string(fileName).c_str(), row.getLine(),
                         name.c_str());
            }
            // A missing column reads as the empty text, so callers find each requested name in the
            // row.
            row.add(name, record[name].asText());
        }
    }
    return rows;
}

std::vector<XMLRow> XMLParser::praseXml02(std::string_view fileName)
{
    tinyxml2::XMLDocument document;
    const tinyxml2::XMLError error = files::exists(fileName) ? document.Parse(files::readText(fileName).c_str())
                                                             : tinyxml2::XML_ERROR_FILE_NOT_FOUND;
    if (error != tinyxml2::XML_SUCCESS) {
        writeLog("*KprERROR ID:%d", error);
        return {};
    }
    const tinyxml2::XMLElement* root = document.RootElement();
    if (!root)
        return {};

    std::vector<XMLRow> rows;
    for (auto* record = root->FirstChildElement(); record; record = record->NextSiblingElement()) {
        XMLRow& row = rows.emplace_back(record->GetLineNum());
        // GetText() is null for an element without leading text, and a string must not be made
        // from null.
        for (auto* cell = record->FirstChildElement(); cell; cell = cell->NextSiblingElement())
            row.add(cell->Name(), cell->GetText() ? cell->GetText() : "");
    }
    return rows;
}
