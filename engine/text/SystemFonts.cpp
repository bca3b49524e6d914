/*
 * Asks fontconfig for the fonts nearest to "sans-serif", keeps those that have a file, a character
 * set and outlines, and finds the first one that holds a given character. The list is built on the
 * first call of findSystemFont() and not changed afterwards, so the pointers handed out stay good
 * until the program ends.
 */
#include "engine/text/SystemFonts.h"
#include <fontconfig/fontconfig.h>
#include <memory>
#include <vector>

namespace {

template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

struct Candidate {
    SystemFont font;
    Owned<FcCharSet> characters;
};

// The best first.
std::vector<Candidate> listSansSerifs()
{
    const Owned<FcConfig> config(FcInitLoadConfigAndFonts(), FcConfigDestroy);
    const Owned<FcPattern> wanted(FcNameParse(reinterpret_cast<const FcChar8*>("sans-serif")), FcPatternDestroy);
    if (!config || !wanted)
        return {};
    // The rules of the configuration and the defaults must be in the pattern before the sort,
    // which compares fonts with the finished pattern.
    FcConfigSubstitute(config.get(), wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result;
    // FcTrue leaves out fonts that add no characters to those before them.
    const Owned<FcFontSet> sorted(FcFontSort(config.get(), wanted.get(), FcTrue, nullptr, &result), FcFontSetDestroy);

    std::vector<Candidate> candidates;
    for (int i = 0; sorted && i < sorted->nfont; ++i) {
        const FcPattern* font = sorted->fonts[i];
        // The path and the set belong to the pattern, which goes with the sorted list. So the path
        // is copied into a string and the set gets a reference of its own.
        FcChar8* path = nullptr;
        FcCharSet* characters = nullptr;
        FcBool hasOutlines = FcFalse;
        int faceNumber = 0;
        FcPatternGetString(font, FC_FILE, 0, &path);
        FcPatternGetCharSet(font, FC_CHARSET, 0, &characters);
        FcPatternGetBool(font, FC_OUTLINE, 0, &hasOutlines);
        FcPatternGetInteger(font, FC_INDEX, 0, &faceNumber);
        if (path && characters && hasOutlines)
            candidates.push_back(
                {{reinterpret_cast<const char*>(path), faceNumber}, {FcCharSetCopy(characters), FcCharSetDestroy}});
    }
    return candidates;
}

} // namespace

const SystemFont* findSystemFont(char32_t character)
{
    // A fact of the machine and slow to find out, so it outlasts the services.
    static const std::vector<Candidate> candidates = listSansSerifs();
    for (const Candidate& candidate : candidates)
        if (FcCharSetHasChar(candidate.characters.get(), character))
            return &candidate.font;
    return nullptr;
}
