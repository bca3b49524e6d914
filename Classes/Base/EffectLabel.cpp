/*
 * Splits marked text into plain text and a list of highlighted letters, then builds a label that
 * colours those letters one by one. The parser works from left to right and measures positions in
 * the plain text gathered so far, so they fit the label after the marks are gone.
 */
#include "Classes/Base/EffectLabel.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzStringUtil.h"

void dealWithEffectText(const std::string& marked, std::string& plain, std::vector<EffectInfo>& effects)
{
    constexpr auto none = std::string_view::npos;
    const std::string text = QzStringUtil::replaceString(QzStringUtil::replaceString(marked, "（", "("), "）", ")");
    std::string_view rest = text;
    std::string shown;
    for (std::size_t open = rest.find('('); open != none; open = rest.find('(')) {
        // The first closing parenthesis ends the run, so runs do not nest: "(a(b))" highlights
        // "a(b" and leaves the last ")" as plain text.
        const std::size_t close = rest.find(')', open);
        if (close == none) {
            plain = marked;
            // Runs found earlier are dropped too, since their positions do not fit the unparsed
            // text.
            effects.clear();
            return;
        }
        const std::string_view run = rest.substr(open + 1, close - open - 1);
        const std::size_t hash = run.find('#');
        const std::string color(hash == none ? "" : run.substr(hash + 1));

        shown += rest.substr(0, open);
        // Counting before and after the run is added gives its range. In "Deal (50#ff0000)
        // damage", "Deal " has 5 units and "Deal 50" has 7, so letters 5 and 6 are coloured.
        const int first = QzStringUtil::getStringUTF16Length(shown);
        shown += run.substr(0, hash);
        const int end = QzStringUtil::getStringUTF16Length(shown);
        for (int letter = first; letter < end; ++letter)
            effects.push_back({hash != none, letter, color});
        rest.remove_prefix(close + 1);
    }
    plain = shown.append(rest);
}

EffectLabel::EffectLabel(const std::string& marked, const TextStyle& style, bool shadow, Color3B effectColor)
    : BaseLabel("", style, shadow)
{
    std::string plain;
    std::vector<EffectInfo> effects;
    dealWithEffectText(marked, plain, effects);
    // The text is set before the colours, because the positions refer to its letters.
    setText(plain);
    for (const EffectInfo& effect : effects)
        setLetterColor(effect.letterIndex,
                       effect.hasColor ? KprCommon::convertToColor3B(effect.colorText) : effectColor);
}

EffectLabel* EffectLabel::create(const std::string& marked, float fontSize, bool shadow, Color3B effectColor, Size box,
                                 Align across, Align down)
{
    return make<EffectLabel>(marked, TextStyle{getFontName(TEXT), fontSize, box, across, down}, shadow, effectColor);
}
