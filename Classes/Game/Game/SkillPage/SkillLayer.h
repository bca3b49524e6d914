#pragma once
#include "Classes/Base/BaseDialog.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include <deque>
#include <map>
#include <optional>

class AttributeTagNode;
class SkillSelectorBoard02;
struct HoldingSkillInfo;
struct SkillInfo;

// The open spell book between two rooms. The player takes one skill from the board below it, and may sort the bag's
// cards, look at them and discard them. A room's drops open it and hear when it closes.
class SkillLayer : public BaseDialog {
public:
    static inline Weak<SkillLayer> instanceSkillLayer;

    SkillLayer();

    Function<void()> getOnSkillConfigCompleteFunc() const { return m_onComplete; }
    void setOnSkillConfigCompleteFunc(Function<void()> function) { m_onComplete = std::move(function); }
    void finishConfig();

    SkillLogo* getSkillLogo(HoldingSkillInfo* skill) const; // both null when there is none
    HoldingSkillInfo* getHoldingSKillInfo(const SkillLogo* card) const;
    Vec2 getPointWithPointInfo(SkillPosInfo place) const;
    float getCardScale() const; // at rest

    // For the board of offers.
    SkillLogo* createNewSkill(const SkillInfo* offer); // null when the bag is full
    SkillLogo* upgradeSkill(HoldingSkillInfo* skill);
    void onSkillChanged();
    void setSkillTradeTrue();
    void setCardDetailsEnabled(bool enabled) { m_cardDetailsEnabled = enabled; }

    bool checkSkillMerge(); // answers whether three like cards have begun to merge

protected:
    void onEntered() override;
    void onLeft() override;

private:
    void initBag();
    void initMenu();
    void initTrashButton();
    void onBackKey();

    SkillLogo* createSkillLogo(HoldingSkillInfo* skill);
    void putCard(SkillLogo* card, SkillPosInfo place);
    void onCardDropped(SkillLogo* card);
    std::optional<SkillPosInfo> checkSkillPosInfo(Vec2 point) const;
    void mergeSkills(const std::vector<HoldingSkillInfo*>& group);

    void showSelectingSkillInfo(SkillLogo* card);
    void hideSelectingSkillInfo();
    void onTrashCallback();
    void removeHoldingSkillInfo(HoldingSkillInfo* skill);

    void initOrResetUnlockPosNode();
    void onUnlockCallback(int price);

    Vec2 m_bagCenter;
    std::vector<Vec2> m_slotPoints;
    std::map<HoldingSkillInfo*, SkillLogo*> m_cards;
    std::deque<Node*> m_locks; // lowest slot first
    Weak<Node> m_unlockNode;
    AttributeTagNode* m_tags;
    SkillSelectorBoard02* m_offers;
    Menu* m_menu;
    Weak<Node> m_giveUpButton;
    Node* m_closeButton;

    // The details of the selected card and their buttons lie in the scene, above the page.
    Weak<SkillLogo> m_selected;
    Weak<BaseLayer> m_details;
    Weak<Node> m_cardButtons;
    bool m_cardDetailsEnabled = true;
    Function<void()> m_onComplete;
};
