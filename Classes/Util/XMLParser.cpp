#include "Classes/Util/XMLParser.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include <tinyxml.h>
#include <tinyxml2.h>

const Value& XMLRow::operator[](std::string_view column) const
{
    static const Value empty;
    const auto cell = m_cells.find(column);
    return cell != m_cells.end() ? cell->second : empty;
}

void XMLRow::add(std::string column, std::string text) { m_cells.try_emplace(std::move(column), std::move(text)); }

std::vector<XMLRow> XMLParser::praseXml01(std::string_view fileName, const std::vector<std::string>& attributeNames)
{
    const std::string file(fileName);
    if (!files::exists(file)) {
        writeLog("%s: the table is missing", file.c_str());
        return {};
    }

    TiXmlDocument document;
    document.Parse(files::readText(file).c_str());
    if (document.Error())
        writeLog("%s, line %d: %s", file.c_str(), document.ErrorRow(), document.ErrorDesc());
    const TiXmlElement* root = document.RootElement();
    if (!root)
        return {};

    std::vector<XMLRow> rows;
    std::vector<bool> missed(attributeNames.size()); // one line for each column is enough
    for (auto* element = root->FirstChildElement("row"); element; element = element->NextSiblingElement("row")) {
        XMLRow& row = rows.emplace_back(element->Row());
        for (std::size_t column = 0; column < attributeNames.size(); ++column) {
            const std::string& name = attributeNames[column];
            const char* text = element->Attribute(name.c_str());
            if (!text && !missed[column]) {
                missed[column] = true;
                writeLog("%s, line %d: the row lacks \"%s\"", file.c_str(), row.getLine(), name.c_str());
            }
            row.add(name, text ? text : "");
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
        for (auto* cell = record->FirstChildElement(); cell; cell = cell->NextSiblingElement())
            row.add(cell->Name(), cell->GetText() ? cell->GetText() : "");
    }
    return rows;
}
