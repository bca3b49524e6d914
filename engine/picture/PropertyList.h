#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

// One value of an XML property list, as atlases and particle systems are written: a text, or a
// dict or array of further values.
struct Property {
    std::string key; // in a dict
    std::string text;
    std::vector<Property> items;

    static Property parse(std::string_view xml); // empty when it is no property list

    const Property& operator[](std::string_view itemKey) const; // an empty one when absent

    // Its text as exactly that many finite numbers. If it is anything else: false, and they stay as they are.
    bool read(std::span<float> numbers) const;
};
