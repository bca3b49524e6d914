#pragma once
#include "Classes/Platform/ADTypes.h"
#include "Classes/Service/Types/VelmoraTypes.h"
#include <string>
#include <vector>

namespace Json {
class Value;
}

// Velmora's analytics: events named "gt_...", each with a JSON object that holds the player's rank and
// the event's own fields. Every edition reports here; only Velmora's sends anything.
class VelmoraEventMgr : public Object {
public:
    static VelmoraEventMgr* getInstance() { return service<VelmoraEventMgr>(); }

    void eventModule(VqModuleType type);
    void eventGuide(VqGuideType guide);
    void eventLevelUp(int level);
    void eventUnlockSystem(VqUnlockSystem system);
    void eventRank(int rank, int afterRank, int points);

    void eventStartPlay(int room, bool resumed);
    void eventEndPlay(int room, bool resumed, bool success, int score, int seconds, int kills, bool passedBefore,
                      int skills);
    void eventRevive(int room);

    void eventItemSelect(const std::vector<std::string>& shown, const std::vector<std::string>& chosen);
    void eventGetItem(int id, const std::string& name, VqItemType type);
    void eventItemLevelUp(int id, const std::string& name, VqItemType type, int level, int afterLevel);
    void eventGetDiamond(VqGetDiamondMethod method, int amount, int balance);
    void eventCostDiamond(VqCostDiamondMethod method, int amount, int balance);

    void eventADRequest();
    void eventADSend(const std::string& code);
    void eventADButtonShow(ADPositionType position);
    void eventADButtonClick(ADPositionType position);
    void eventADShow(ADPositionType position);
    void eventADShowEnd(ADPositionType position, VelmoraADResult result);

    std::string getADPositionName(ADPositionType position); // type and name, joined with "_"
    std::string getADPositionTypeName(ADPositionType position);

    int getLev();
    Json::Value getCommonJson();
    Json::Value getCommonADJson();
    void lg_event(const std::string& name, const Json::Value& json);
    void printJsonString(const std::string& name, std::string json); // on one line of the developer log
};
