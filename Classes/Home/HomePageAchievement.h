#pragma once
#include "Classes/Home/HomePageBase.h"
#include "engine/widget/Button.h"

// A column of nine achievement banners, the first of them won. The game keeps no achievements, so the list is fixed
// and the home scene has no place for this page.
class HomePageAchievement : public HomePageBase {
public:
    HomePageAchievement();
};

// One banner, with a medal in its upper left corner. A tap does nothing.
class AchievementItemNode : public Button {
public:
    explicit AchievementItemNode(bool achieved);
};
