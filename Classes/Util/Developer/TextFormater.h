#pragma once
#include <string>
#include <string_view>

// A developer's tool that drafts the enumerators, name tables and handlers for new skills and artifacts.
// In the tool folder, KIND_py.txt holds one pinyin name a line and KIND_cn.txt the Chinese names in the
// same order; the draft becomes KIND_result.txt. False, with a log line, when nothing was written.
class TextFormater {
public:
    static bool runSkillType();
    static bool runArtifactType();
};

// The tool knows no pinyin, which is why it needs the names in a file.
struct ChineseConvertPinyin {
    static std::string convert(std::string_view) { return {}; }
};
