#pragma once
#include "Classes/Base/BaseNode.h"

class DynamicThorn;

// Raises and lowers all moving thorns of a battle room in one rhythm. Once the fight is over they stay down.
class DynamicThornMgr : public BaseNode {
public:
    void pushDynamicThorn(DynamicThorn* thorn); // it stays where it stands
    void startThornAction();
    void thornsAppear();
    void thornsDisappear();

private:
    void setRisen(bool risen);

    std::vector<Weak<DynamicThorn>> m_thorns;
    bool m_risen = false;
};
