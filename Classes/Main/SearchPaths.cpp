/*
 * Builds the list of asset folders for a language and the present settings. The fixed folders come
 * first and the season's theme last, and since lookup goes from the front, a file in an earlier
 * folder hides one of the same name further back. Settings are read at the time of the call, so a
 * change of language needs a new list.
 */
#include "Classes/Main/SearchPaths.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Test/DefineClass.h"
#include "Classes/Test/TestData.h"
#include "engine/data/Files.h"

namespace {

// clang-format off
constexpr const char* fixedFolders[] = {
    "assets", "fonts", "res", "res/plist", "res/xml", "res/temp", "res/test", "res/shaders", "res/particle",
    "res/skeleton/player", "res/skeleton/enemy", "res/skeleton/elf", "res/skeleton/other", "res/skeleton/temp",
    "res/image/unpack", "res/image/9gg", "res/image/map", "res/image/map/new", "res/image/big", "res/image/light",
    "res/image/new", "res/image/new/map", "res/image/temp", "res/image/test",
    "res/audio/bgm",
};

// These are relative to the sound folder chosen below: "ui" becomes "res/audio/sound/ui" or
// "res/audio/sound_old/ui".
constexpr const char* soundFolders[] = {
    "skill_page", "ui", "enemy_1", "enemy_2", "enemy_2/normal", "enemy_2/boss_skill", "enemy_2/boss_pose",
    "player", "player_skill_1", "player_skill_2", "other",
};
// clang-format on

std::string getWordPictureFolder(LanguageType language)
{
    std::string folder = "res/image/lan/lan";
    // Chinese uses the bare folder; a language with the code "fr" would get
    // "res/image/lan/lan_fr". A folder that does not exist is replaced by the English one.
    if (language != LanguageType::chinese)
        folder.append("_").append(LanguageInfoManager::getLanguageInfoWithType(language).code);
    return files::folderExists(folder) ? folder : "res/image/lan/lan_en";
}

} // namespace

std::vector<std::string> getSearchPaths(LanguageType language)
{
    std::vector<std::string> paths(std::begin(fixedFolders), std::end(fixedFolders));

    const std::string sounds = TestData::s_testOriSound ? "res/audio/sound_old/" : "res/audio/sound/";
    for (const char* folder : soundFolders)
        paths.push_back(sounds + folder);

    paths.push_back(getWordPictureFolder(language));
    paths.push_back(language == LanguageType::chinese ? "res/image/lan/lan_spec_cn" : "res/image/lan/lan_spec_other");
    if (GameDefineData::isBrastow())
        paths.push_back("res/image/proxy_cindral");
    paths.push_back("android");
    if (DefineClass::s_isEditor)
        paths.push_back("res/__editor");
    paths.push_back(GameDefineData::s_xmas ? "res/theme_xmas" : "res/theme_ori");
    return paths;
}
