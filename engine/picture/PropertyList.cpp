/*
 * Turns an XML property list into a tree of Property values and reads numbers from their texts.
 * Faulty input gives empty values or false.
 */
#include "engine/picture/PropertyList.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <tinyxml2.h>

namespace {

std::string textOf(const tinyxml2::XMLElement& element) { return element.GetText() ? element.GetText() : ""; }

Property propertyOf(const tinyxml2::XMLElement& element, std::string key)
{
    Property property{std::move(key), textOf(element)};
    std::string itemKey;
    // In a dict a key element precedes its value, so the key is remembered for the element after
    // it. Items of an array have none and get an empty key.
    for (auto* item = element.FirstChildElement(); item; item = item->NextSiblingElement()) {
        if (std::string_view(item->Name()) == "key")
            itemKey = textOf(*item);
        else
            property.items.push_back(propertyOf(*item, itemKey));
    }
    return property;
}

} // namespace

Property Property::parse(std::string_view xml)
{
    tinyxml2::XMLDocument document;
    if (document.Parse(xml.data(), xml.size()) != tinyxml2::XML_SUCCESS)
        return {};
    // The handle passes null along, so a missing element needs no test until the end.
    const auto* top = tinyxml2::XMLConstHandle(document).FirstChildElement("plist").FirstChildElement().ToElement();
    return top ? propertyOf(*top, "") : Property();
}

const Property& Property::operator[](std::string_view itemKey) const
{
    // Static, so that the returned reference stays valid and lookups can be chained. Of duplicate
    // keys the first is found.
    static const Property absent;
    const auto found = std::ranges::find(items, itemKey, &Property::key);
    return found == items.end() ? absent : *found;
}

bool Property::read(std::span<float> numbers) const
{
    constexpr std::string_view blanks = " \t\r\n";
    std::vector<float> found;
    for (std::size_t at = text.find_first_not_of(blanks); at != text.npos; at = text.find_first_not_of(blanks, at)) {
        // Stops at the first character that is not part of the number, where the next round
        // begins: "1 2" gives two numbers, while "1,2" fails at the comma.
        const auto [end, error] = std::from_chars(text.data() + at, text.data() + text.size(), found.emplace_back());
        if (error != std::errc() || !std::isfinite(found.back()))
            return false;
        at = end - text.data();
    }
    if (found.size() != numbers.size())
        return false;
    std::ranges::copy(found, numbers.begin());
    return true;
}
