#pragma once
#include "Classes/Home/HomePageBase.h"

// The home page that sells and upgrades cloaks and magic books, each on a tab of its own.
class HomePageShop : public HomePageBase {
public:
    HomePageShop();

private:
    void createSelectorBoard(const Rect& grid);
    void showTab(int tab);

    CommonTitleBanner* m_title;
    Node* m_skinBoard;
    Node* m_skillBookBoard;
};
