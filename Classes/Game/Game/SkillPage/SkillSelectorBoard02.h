#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/SkillType.h"
#include <vector>

class ClippingGuideLayer;
class CoinUI;
class NineSlice;
class ShopSkillLogo2;
class SkillLayer;
struct SkillInfo;

// The three skills that the skill page offers. A first touch on a card explains it, a second one takes it: as a new
// card of the bag, or as one more star on the held one. Coins or a video draw three others.
class SkillSelectorBoard02 : public BaseNode {
public:
    explicit SkillSelectorBoard02(SkillLayer* page); // which it is to hang on

    void onBagSkillRemoved(SkillType type); // an offer to upgrade it becomes an offer of the skill itself
    int getRefreshPrice() const { return m_refreshPrice; }

private:
    void createBoard();
    void createMenu();
    void onRefresh();
    void showVideoButton();
    void refreshSkillLogos();
    void createSkillLogos();
    ShopSkillLogo2* createSkillLoog(SkillInfo* offer, Vec2 point);
    float runEnterAction(ShopSkillLogo2* card); // answers its seconds

    void onTouchSkillLogo(SkillInfo* offer, ShopSkillLogo2* card);
    bool secondTouchSkillLogo(SkillInfo* offer, ShopSkillLogo2* card); // answers whether it was taken
    void moveSkillLogo(SkillInfo* offer, ShopSkillLogo2* card);
    void recordSelectingSkill(const ShopSkillLogo2* taken) const;
    void moveOutOtherSkillLogo(const ShopSkillLogo2* taken);

    void showTipsForSelectingSkillLogo(const SkillInfo* offer, const ShopSkillLogo2* card);
    void showTutorialFinger(Vec2 point);
    void closeSelectingSkillLogoTips();
    void setTipsShown(bool shown);

    SkillLayer* m_page;
    Vec2 m_restCenter;
    std::vector<Vec2> m_places;
    std::vector<ShopSkillLogo2*> m_cards; // as the selector's offers; none once one is taken
    Weak<ShopSkillLogo2> m_selected;
    NineSlice* m_frame;
    Weak<Node> m_banner;

    ClippingGuideLayer* m_tipsMask;
    Node* m_description;
    Node* m_finger = nullptr;

    // Null where no refresh is offered.
    Menu* m_menu = nullptr;
    QzScaleButton* m_refreshButton = nullptr;
    QzScaleButton* m_videoButton = nullptr;
    CoinUI* m_priceTag = nullptr;
    int m_refreshPrice = 1;
};
