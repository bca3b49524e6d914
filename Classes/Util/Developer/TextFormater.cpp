/*
 * Fills fixed pieces of C++ text with names read from two lists and saves them as one draft. Both
 * public methods differ only in the kind, which also names the files, and in the order of the
 * sections. The two lists are paired by position, so a name missing in the middle of one shifts
 * all that follow.
 */
#include "Classes/Util/Developer/TextFormater.h"
#include "Classes/Util/Developer/ToolFolder.h"
#include "Classes/Util/QzFileUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/core/Log.h"
#include <cctype>

namespace {

// What each section of the draft holds for one name.
constexpr const char* enumerator = "{Kind}Type{Name},\n";
constexpr const char* nameEntry = "_dic{Kind}Types[\"{Chinese}\"] = {Kind}Type{Name};\n";
constexpr const char* declaration = "void on{Kind}{Name}({Kind}Details& details);\n";
constexpr const char* dispatchEntry = "_dic{Kind}Functions[{Kind}Type{Name}] = &Player{Kind}Manager::on{Kind}{Name};\n";
constexpr const char* definition = "void Player{Kind}Manager::on{Kind}{Name}({Kind}Details& details)\n{\n}\n";

std::string capitalized(std::string word)
{
    if (!word.empty())
        word[0] = char(std::toupper(static_cast<unsigned char>(word[0])));
    return word;
}

// With kind "skill" and pinyin "huo qiu" the enumerator becomes "SkillTypeHuoqiu,": spaces go
// first, then the first letter is raised.
std::string fill(std::string text, const std::string& kind, const std::string& pinyin, const std::string& chinese)
{
    text = QzStringUtil::replaceString(text, "{Kind}", capitalized(kind));
    text = QzStringUtil::replaceString(text, "{Name}", capitalized(QzStringUtil::removeSpace(pinyin)));
    return QzStringUtil::replaceString(text, "{Chinese}", chinese);
}

bool writeDraft(const std::string& kind, std::initializer_list<const char*> sections)
{
    std::vector<std::string> pinyin = QzFileUtil::readLinesWithSpace(toolPath(kind + "_py.txt"));
    const std::vector<std::string> chinese = QzFileUtil::readLines(toolPath(kind + "_cn.txt"));
    // A file that ends with a line break gives an empty last line, which is no name.
    if (!pinyin.empty() && pinyin.back().empty())
        pinyin.pop_back();
    // Surplus Chinese names are ignored, but too few would let the loop below read past their end.
    // They are read word by word, so one name must not contain a blank.
    if (pinyin.empty() || chinese.size() < pinyin.size()) {
        writeLog("No %s draft: %zu pinyin names, %zu Chinese ones", kind.c_str(), pinyin.size(), chinese.size());
        return false;
    }

    std::string draft;
    // A section is written for all names before the next begins, so that each block can be pasted
    // whole.
    for (const char* section : sections) {
        if (!draft.empty())
            draft += "\n\n";
        for (std::size_t i = 0; i < pinyin.size(); ++i)
            draft += fill(section, kind, pinyin[i], chinese[i]);
    }
    return saveToolFile(kind + "_result.txt", draft);
}

} // namespace

bool TextFormater::runSkillType()
{
    return writeDraft("skill", {enumerator, nameEntry, declaration, dispatchEntry, definition});
}

bool TextFormater::runArtifactType()
{
    return writeDraft("artifact", {enumerator, nameEntry, dispatchEntry, declaration, definition});
}
