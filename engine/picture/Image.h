#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

// Pixels in memory: RGBA, the upper row first.
struct Image {
    static constexpr int longestSide = 8192;

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;
};

// Both answer nothing for a file that is cut off or garbled.
std::optional<Image> decodePng(std::span<const std::uint8_t> file);
std::optional<Image> decodeTex(std::span<const std::uint8_t> file, std::span<const std::uint32_t, 4> key);
std::optional<Image> measureTex(std::span<const std::uint8_t> file); // its size, without pixels

bool savePng(std::string_view path, std::span<const std::uint8_t> rgba, int width, int height); // the upper row first

void premultiply(std::span<std::uint8_t> rgba);
void unpremultiply(std::span<std::uint8_t> rgba);
