#pragma once
#include "Classes/Base/BaseDialog.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/SkillType.h"
#include <array>
#include <set>

class SkillLogo;

// One of the nine cards of the daily challenge's choice. A tap picks it, a long touch explains it.
class DCSkillSelectorItem : public BaseNode {
public:
    DCSkillSelectorItem(SkillType type, int rank, Function<void(DCSkillSelectorItem*, int)> onTouch, int index);

    SkillLogo* getSkillLogo() const { return m_card; } // null once it has been turned away
    bool getSelected() const { return m_mark->isVisible(); }
    void setSelected(bool selected) { m_mark->setVisible(selected); }

private:
    Weak<SkillLogo> m_card;
    Node* m_mark;
};

// The daily challenge's choice of skills: exactly three of nine, and one video redraws the others. The lobby's spell
// book opens it in place of the skill page.
class DayChallengeSkillLayer : public BaseDialog {
public:
    DayChallengeSkillLayer();

    Function<void()> getOnSkillConfigCompleteFunc() const { return m_onComplete; }
    void setOnSkillConfigCompleteFunc(Function<void()> function) { m_onComplete = std::move(function); }

private:
    void initMenu();
    void initOrRefreshSkillSelector();
    void changeSkillItem(DCSkillSelectorItem* old, DCSkillSelectorItem* next, float seconds);
    void onSkillSelectorItemTouch(DCSkillSelectorItem* item, int index);
    void adjustSelectedInfoUI();
    void completeSelectingSkills();

    std::set<int> m_picked; // places of the grid, row by row
    std::array<DCSkillSelectorItem*, 9> m_items{};
    QzCommonButton* m_videoButton;
    QzCommonButton* m_countButton;
    QzCommonButton* m_confirmButton;
    Function<void()> m_onComplete;
};
