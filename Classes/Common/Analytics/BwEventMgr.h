#pragma once
#include "Classes/Platform/ADTypes.h"
#include <string>

// Brastow's analytics, whose events are plain names such as act_floor_3_pass or iaa_rwdall_show.
// Rooms, advertisements and screens report here; the names are put together and sent to the platform.
class BwEventMgr : public Object {
public:
    static BwEventMgr* getInstance() { return service<BwEventMgr>(); }

    void event(const std::string& name);
    void event(const std::string& name, const std::string& parameter); // joined with "_"

    // Other publishers' editions report only the first room and boss rooms.
    void eventGuankia(const std::string& baseName, const std::string& suffix);
    void eventGuankiaEnter();
    void eventGuankiaPass();
    void eventGuankiaGiveup();
    void eventGuankiaFail();

    // Two events each: one for all advertisements of the kind, one for the position last set.
    void eventVideoAD(const std::string& suffix);
    void eventIntlAD(const std::string& suffix);

    ADPositionType getADPositionType() const { return m_position; }
    void setADPositionType(ADPositionType position) { m_position = position; }
    ADIntlPositionType getADIntlPositionType() const { return m_intlPosition; }
    void setADIntlPositionType(ADIntlPositionType position) { m_intlPosition = position; }

private:
    ADPositionType m_position = ADPositionType::None;
    ADIntlPositionType m_intlPosition = ADIntlPositionType::None;
};

std::string getEventGuankiaBaseName(); // the mode and the room's number: act_floor_3
std::string getADBaseEventName(ADPositionType position);
std::string getADIntlBaseEventName(ADIntlPositionType position);
