#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

class HomeLayer;
class HomeSelectorItem;

// The bar of five page buttons along the bottom of the home scene. It opens on the page of the mode that
// was played last. Pages that the player has not earned yet answer with a toast.
class HomePageMenu : public BaseNode {
public:
    explicit HomePageMenu(HomeLayer* home);

    void moveToBtnIndex(int index, bool animated); // and the home scene to that page
    int getSelectedIndex() const { return m_selected; }

private:
    void initShadow();
    void initSelector();
    void initSideBlock();
    void onTap(int index, const std::string& lockMessage);
    void adjustButtonPoints();
    void moveHighLight(bool animated);

    HomeLayer* m_home;
    std::vector<HomeSelectorItem*> m_buttons; // by HomeLayer::Page
    int m_selected = 0;
    Node* m_highlight;
    Node* m_wipeLight; // calls the player back to the battle page
};
