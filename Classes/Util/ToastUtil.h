#pragma once
#include "engine/math/Vec2.h"
#include <string>

// A short message that pops up over the running scene and floats away. A new one replaces the one that
// is showing. Callers translate the text; in an effect label, words in brackets are highlighted.
class ToastUtil {
public:
    static void showToastTop(const std::string& text, float delay = 0, bool effectLabel = false);
    static void showToastCenter(const std::string& text, float delay = 0, bool effectLabel = false);
    static void showToastWithPoint(const std::string& text, Vec2 point, float delay = 0, bool effectLabel = false);

    static void showPlayVideoFailed();
    static void showVideoADLoading();
};
