/*
 * Builds events by layering fields onto a JSON object: the common part with the player's rank
 * comes first, small helpers add what belongs to a room, run, item, diamond change or
 * advertisement position, and lg_event sends the result. Enum values become texts through tables
 * indexed by the enum's number, so a table's order has to follow its enum. The edition is checked
 * in lg_event alone; the JSON is therefore put together, and the services behind it are asked, in
 * every edition.
 */
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/Analytics/ADPositionInfoMgr.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Util/LogUtil.h"
#include <json/value.h>
#include <json/writer.h>

namespace {

// By the numbers of VelmoraTypes.h.
constexpr const char* guideNames[] = {"摇杆进行移动", "站定自动攻击", "选择法术"};
constexpr const char* systemNames[] = {"普通模式", "困难模式", "挑战模式", "无尽模式"};
constexpr const char* itemTypeNames[] = {"皮肤", "魔法书", "法术", "神器"};
// Indexed by the item's type, not by a method of its own: a type stands for the place its items
// come from, so the first two types share one text. It needs as many entries as itemTypeNames.
constexpr const char* itemMethodNames[] = {"商店", "商店", "法术配置页", "宝箱/酒吧"};
// The empty entry fills place 0, so that the text for watching a video is found at 1.
constexpr const char* getDiamondNames[] = {"", "观看视频", "游戏结算奖励", "评论奖励", "内购", "补偿", "兑换码"};
constexpr const char* costDiamondNames[] = {"购买斗篷", "购买魔法书", "每日挑战", "领取任务", "抽宝石"};
constexpr const char* moduleNames[] = {"初始化"};
constexpr const char* adResultNames[] = {"成功", "失败", "跳过"};

// The table's length is deduced from the array, so the range check follows when a table grows.
// With the four systemNames, 3 gives the last text and 4 gives the fallback; a negative number
// turns into a huge index and gives the fallback too.
template <std::size_t count, class Enum>
const char* nameOf(Enum value, const char* const (&names)[count], const char* otherwise = "")
{
    const auto index = static_cast<std::size_t>(value);
    return index < count ? names[index] : otherwise;
}

using Fields = std::initializer_list<std::pair<const char*, Json::Value>>;

// Takes the object by value and hands it back, which lets the helpers nest without touching the
// caller's copy. A key that is there already is overwritten, so the outermost call wins.
Json::Value with(Json::Value json, Fields fields)
{
    for (const auto& [key, value] : fields)
        json[key] = value;
    return json;
}

// The mode is read from current::mode() at the moment of the call and is not an argument, so the
// event has to be sent while that still is the mode of the room being reported.
Json::Value withRoom(Json::Value json, int room)
{
    return with(std::move(json), {{"play_type", current::mode()->getName()}, {"play_id", ""}, {"play_lev", room}});
}

// The publisher reads 1 as "a new run".
Json::Value withRun(Json::Value json, int room, bool resumed)
{
    return with(withRoom(std::move(json), room), {{"is_continue", resumed ? 0 : 1}});
}

Json::Value withItem(Json::Value json, int id, const std::string& name, VqItemType type)
{
    return with(std::move(json), {{"item_id", id}, {"item_name", name}, {"item_type", nameOf(type, itemTypeNames)}});
}

// Numbers the keys from 1: the items "a" and "b" with the start "get_item" become get_item1_id and
// get_item2_id. An empty list adds no keys.
Json::Value withItemList(Json::Value json, const std::string& keyStart, const std::vector<std::string>& items)
{
    for (std::size_t i = 0; i < items.size(); ++i)
        json[keyStart + std::to_string(i + 1) + "_id"] = items[i];
    return json;
}

// The balance is the one after the change; DiamondButton, for example, reads it once the price has
// been taken.
Json::Value withDiamonds(Json::Value json, const char* method, int amount, int balance)
{
    return with(std::move(json),
                {{"coin_type", "钻石"}, {"method", method}, {"coin_num", amount}, {"coin_left", balance}});
}

Json::Value withPosition(Json::Value json, ADPositionType position)
{
    VelmoraEventMgr* names = VelmoraEventMgr::getInstance();
    return with(std::move(json), {{"ad_position", names->getADPositionName(position)},
                                  {"ad_position_type", names->getADPositionTypeName(position)}});
}

} // namespace

void VelmoraEventMgr::eventModule(VqModuleType type)
{
    lg_event("gt_module_conversion", with(getCommonJson(), {{"module_id", static_cast<int>(type)},
                                                            {"module_name", nameOf(type, moduleNames)}}));
}

void VelmoraEventMgr::eventGuide(VqGuideType guide)
{
    lg_event("gt_guide",
             with(getCommonJson(), {{"guide_id", static_cast<int>(guide)}, {"guide_name", nameOf(guide, guideNames)}}));
}

void VelmoraEventMgr::eventLevelUp(int level)
{
    lg_event("gt_levelup", with(getCommonJson(), {{"type", "玩家等级"}, {"aflev", level}}));
}

void VelmoraEventMgr::eventUnlockSystem(VqUnlockSystem system)
{
    lg_event("gt_unlock_system", with(getCommonJson(), {{"system_id", static_cast<int>(system)},
                                                        {"system_name", nameOf(system, systemNames)}}));
}

void VelmoraEventMgr::eventRank(int rank, int afterRank, int points)
{
    lg_event("gt_rank", with(getCommonJson(),
                             {{"type", "每日挑战"}, {"rank", rank}, {"afrank", afterRank}, {"all_point", points}}));
}

void VelmoraEventMgr::eventStartPlay(int room, bool resumed)
{
    lg_event("gt_start_play", withRun(getCommonJson(), room, resumed));
}

// The duration is in seconds while VelmoraRecord measures in milliseconds, so the caller has to
// divide by 1000 first.
void VelmoraEventMgr::eventEndPlay(int room, bool resumed, bool success, int score, int seconds, int kills,
                                   bool passedBefore, int skills)
{
    lg_event("gt_end_play", with(withRun(getCommonJson(), room, resumed), {{"result", success ? "成功" : "失败"},
                                                                           {"score", score},
                                                                           {"duration", seconds},
                                                                           {"kill_num", kills},
                                                                           {"passed", passedBefore ? "yes" : "no"},
                                                                           {"skill_times", skills}}));
}

void VelmoraEventMgr::eventRevive(int room)
{
    lg_event("gt_revive", with(withRoom(getCommonJson(), room), {{"method", "观看激励视频"}}));
}

void VelmoraEventMgr::eventItemSelect(const std::vector<std::string>& shown, const std::vector<std::string>& chosen)
{
    // Both lists go into the same object; the different key starts keep shown and chosen items
    // from overwriting one another.
    lg_event("gt_item_select", withItemList(withItemList(getCommonJson(), "get_item", chosen), "show_item", shown));
}

void VelmoraEventMgr::eventGetItem(int id, const std::string& name, VqItemType type)
{
    // Callers give no source, as it is looked up from the type, and one call stands for one item.
    lg_event("gt_get_item", with(withItem(getCommonJson(), id, name, type),
                                 {{"method", nameOf(type, itemMethodNames)}, {"item_num", 1}}));
}

void VelmoraEventMgr::eventItemLevelUp(int id, const std::string& name, VqItemType type, int level, int afterLevel)
{
    lg_event("gt_item_levelup",
             with(withItem(getCommonJson(), id, name, type), {{"item_lev", level}, {"item_aflev", afterLevel}}));
}

void VelmoraEventMgr::eventGetDiamond(VqGetDiamondMethod method, int amount, int balance)
{
    // None sends nothing. CollectDiamondAction passes its method on unchecked, so a caller can use
    // None to have the diamonds fly without an event.
    if (method != VqGetDiamondMethod::None)
        lg_event("gt_get_coins", withDiamonds(getCommonJson(), nameOf(method, getDiamondNames), amount, balance));
}

void VelmoraEventMgr::eventCostDiamond(VqCostDiamondMethod method, int amount, int balance)
{
    lg_event("gt_cost_coins", withDiamonds(getCommonJson(), nameOf(method, costDiamondNames), amount, balance));
}

void VelmoraEventMgr::eventADRequest() { lg_event("gt_ad_request", getCommonADJson()); }

void VelmoraEventMgr::eventADSend(const std::string& code)
{
    lg_event("gt_ad_send", with(getCommonADJson(), {{"ad_code", code}}));
}

void VelmoraEventMgr::eventADButtonShow(ADPositionType position)
{
    lg_event("gt_ad_button_show", withPosition(getCommonADJson(), position));
}

void VelmoraEventMgr::eventADButtonClick(ADPositionType position)
{
    lg_event("gt_ad_button_click", withPosition(getCommonADJson(), position));
}

void VelmoraEventMgr::eventADShow(ADPositionType position)
{
    lg_event("gt_ad_show", with(withPosition(getCommonADJson(), position), {{"rit_scene", 0}}));
}

void VelmoraEventMgr::eventADShowEnd(ADPositionType position, VelmoraADResult result)
{
    // A result beyond the table is sent with the text for "undefined", where the other events
    // would send an empty one.
    lg_event("gt_ad_show_end",
             with(withPosition(getCommonADJson(), position), {{"result", nameOf(result, adResultNames, "未定义")}}));
}

std::string VelmoraEventMgr::getADPositionName(ADPositionType position)
{
    return getADPositionTypeName(position) + "_" + ADPositionInfoMgr::getInfo(position).name;
}

std::string VelmoraEventMgr::getADPositionTypeName(ADPositionType position)
{
    return ADPositionInfoMgr::getInfo(position).typeName;
}

int VelmoraEventMgr::getLev() { return CommonData::getInstance()->getCurrentExpRankInfo().rank; }

// Starts from a null value, which jsoncpp turns into an object when the first key is set. The rank
// is read anew for each event, so a level gained meanwhile shows at once.
Json::Value VelmoraEventMgr::getCommonJson() { return with({}, {{"lev", getLev()}}); }

Json::Value VelmoraEventMgr::getCommonADJson()
{
    return with(getCommonJson(), {{"ad_type", "激励视频"}, {"rit_id", PlatformHelper::getInstance()->getVqRWADID()}});
}

// The one gate before the platform: an event that went round it would be sent in other editions as
// well. StyledWriter spreads the JSON over several lines.
void VelmoraEventMgr::lg_event(const std::string& name, const Json::Value& json)
{
    if (GameDefineData::s_currentProoxyVersion == GameDefineData::velmora)
        PlatformHelper::getInstance()->eventVq(name, Json::StyledWriter().write(json));
}

// The text comes by value because the line breaks are erased from it. StyledWriter's indentation
// stays, so the single line still holds runs of spaces.
void VelmoraEventMgr::printJsonString(const std::string& name, std::string json)
{
    std::erase(json, '\n');
    LogUtil::log("event->%s json:%s", name.c_str(), json.c_str());
}
