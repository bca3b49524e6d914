/*
 * Loads and drops sets of atlases and skeletons by name. The base class walks the lists that its
 * subclasses give: entering loads the atlases, leaving drops both atlases and skeletons. The lists
 * are built anew each time, so they must give the same names on entering and on leaving. While the
 * editor or the test scene runs, the common set takes on the screens' atlases and the home and
 * game lists are empty, so changing screens drops nothing through those lists. The map's atlas is
 * kept apart, one at a time, by its id.
 */
#include "Classes/Main/SceneResStatus.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/SkeletonDataCache.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/TextureSer.h"
#include "Classes/Test/DefineClass.h"
#include "Classes/Test/TestLayer2.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/app/Window.h"
#include "engine/data/Files.h"
#include "engine/picture/Picture.h"

namespace {

using Names = std::vector<std::string>;

// The editor and the test scene show anything at any time.
bool keepsAllLoaded() { return DefineClass::s_isEditor || TestLayer2::s_isTesting; }

// The setting "atlas.key" holds the four hexadecimal words that the atlases were enciphered with, between commas.
pictures::AtlasFormat getAtlasFormat()
{
    pictures::AtlasFormat format;
    const Names words = QzStringUtil::splitString(window::setting("atlas.key"), ",");
    // The key is filled only when the number of words fits exactly; otherwise the format keeps the
    // key that it was made with. Each word is read in base 16, so "1f" becomes 31.
    if (words.size() == std::size(format.key))
        for (std::size_t i = 0; i < words.size(); ++i)
            format.key[i] = std::strtoul(words[i].c_str(), nullptr, 16);
    return format;
}

void addRes(const Names& atlases)
{
    // The format is set ahead of the loop, so that it is in place for each atlas that the loop
    // loads.
    pictures::setAtlasFormat(getAtlasFormat());
    // The test is made on the description file: for "home" it looks for "home.plist", though the
    // loader is given the bare name.
    for (const std::string& atlas : atlases)
        if (files::exists(atlas + ".plist"))
            pictures::loadAtlas(atlas);
}

void removeRes(const Names& atlases)
{
    // Nothing is tested here, so names that were passed over on loading reach dropAtlas as well.
    for (const std::string& atlas : atlases)
        pictures::dropAtlas(atlas);
}

std::string getMapFilename(int mapId) { return "game_map_" + std::to_string(mapId); }

} // namespace

void SceneResStatusBase::enter() { addRes(getAtlases()); }

void SceneResStatusBase::exit()
{
    // Skeletons are dropped here although enter() does not load them, so the list may name some
    // that were not shown.
    removeRes(getAtlases());
    for (const std::string& skeleton : getSkeletons())
        SkeletonDataCache::getInstance()->removeSkeletonData(skeleton);
}

void SceneResStatusCommon::enter()
{
    SceneResStatusBase::enter();
    // The instance itself is not used; it is asked for once the common atlases have been loaded.
    TextureSer::getInstance();
}

Names SceneResStatusCommon::getAtlases() const
{
    Names atlases = {"com_artifact_logo", "com_artifact_logo2", "com_skill_frame", "com_skill_logo", "common",
                     "common_big",        "common_light"};
    if (keepsAllLoaded())
        atlases.insert(atlases.end(),
                       {"home",         "home2",           "home_big",          "home_big_2",    "home_endless",
                        "home_light",   "game_common",     "game_dense_effect", "game_effect_2", "game_init",
                        "game_bar",     "game_lobby",      "game_bullet",       "game_map_1",    "game_map_2",
                        "game_map_3",   "game_map_4",      "game_map_5",        "game_map_6",    "game_map_7",
                        "game_map_100", "game_map_common", "game_skill_page",   "game_ui_1",     "game_ui_2",
                        "game_big",     "game_light",      "game_no_pre_alpha", "theme_home",    "theme_game"});
    return atlases;
}

Names SceneResStatusHome::getAtlases() const
{
    // An empty list makes the base's enter() and exit() pass over this set, whose pictures the
    // common set holds in this case.
    if (keepsAllLoaded())
        return {};
    Names atlases = {"home", "home2", "home_big", "home_light", "home_big_2", "home_endless", "theme_home"};
    if (GameDefineData::isBrastow())
        atlases.push_back("iap");
    return atlases;
}

Names SceneResStatusHome::getSkeletons() const
{
    if (keepsAllLoaded())
        return {};
    Names skeletons = {"home_battle_player_2"};
    const PlayerSkinInfoSer* skins = PlayerSkinInfoSer::getInstance();
    // Each skin brings a skeleton of its own, named by its atlas name, on top of the fixed one
    // above.
    for (int i = 0; i < skins->getPlayerSkinCount(); ++i)
        skeletons.push_back(skins->getPlayerSkinInfo(i)->getAtlasName());
    return skeletons;
}

void SceneResStatusGame::enter()
{
    // The atlases come first, then the animations and caches; exit() goes through the three in the
    // same order.
    SceneResStatusBase::enter();
    AnimationSer::getInstance()->load();
    CacheFactory::getInstance()->load();
}

void SceneResStatusGame::exit()
{
    SceneResStatusBase::exit();
    AnimationSer::getInstance()->unload();
    CacheFactory::getInstance()->unload();
}

void SceneResStatusGame::removeOnceRes()
{
    // The lobby's two atlases can go before the rest of the set. They stay in the list of
    // getAtlases(), so exit() asks for them to be dropped once more.
    if (!keepsAllLoaded())
        removeRes({"game_lobby", "game_lobby2"});
}

Names SceneResStatusGame::getAtlases() const
{
    if (keepsAllLoaded())
        return {};
    return {"game_common", "game_dense_effect", "game_effect_2",   "game_init",         "game_bar",   "game_lobby",
            "game_lobby2", "game_bullet",       "game_map_common", "game_skill_page",   "game_pause", "game_ui_1",
            "game_ui_2",   "game_big",          "game_light",      "game_no_pre_alpha", "theme_game"};
}

Names SceneResStatusGame::getSkeletons() const
{
    if (keepsAllLoaded())
        return {};
    Names skeletons;
    const ResConfigSer* tables = ResConfigSer::getInstance();
    // Enemies with the same animName put it into the list more than once, as nothing here filters
    // repeats.
    for (const int id : tables->getAllEnemyIds())
        skeletons.push_back(tables->getEnemyConfig(id)->animName);
    return skeletons;
}

void SceneResGameMap::changeMapID(int id)
{
    if (id == m_mapId)
        return;
    LogUtil::log("切换场景资源  preMap:%d newMap:%d", m_mapId, id);
    // The old map goes before the new one is loaded, so the two are not held together. The new id
    // must be stored after this call, which resets it: going from 3 to 5 drops game_map_3, sets
    // -1, then 5, and loads game_map_5.
    removeCurrentMapRes();
    m_mapId = id;
    addRes({getMapFilename(id)});
}

void SceneResGameMap::removeCurrentMapRes()
{
    if (m_mapId == noMap)
        return;
    LogUtil::log("删除场景资源 _currentMapID:%d ", m_mapId);
    // The exchange hands over the old id for the file name and leaves noMap behind, so a second
    // call returns at the test above.
    removeRes({getMapFilename(std::exchange(m_mapId, noMap))});
}
