#pragma once
#include "engine/core/Object.h"
#include <string>
#include <vector>

// The tips in the makers' letter of Brastow's edition, from "mail_tips.xml", in the current language.
class BwMailManager : public Object {
public:
    static BwMailManager* getInstance() { return service<BwMailManager>(); }
    BwMailManager();

    const std::vector<std::string>& getVecMailTips() const { return m_tips; }

private:
    void load();

    std::vector<std::string> m_tips;
};
