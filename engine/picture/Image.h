#pragma once
#include <cstdint>
#include <span>
#include <string_view>

bool savePng(std::string_view path, std::span<const std::uint8_t> rgba, int width, int height); // the upper row first
