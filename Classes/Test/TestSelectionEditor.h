#pragma once
#include "Classes/Base/BaseDialog.h"
#include <vector>

// A grid of things that a test run may start with, opened from the developer page. Those that are not chosen are dark.
// Every tap is stored at once.
class TestSelectionEditor : public BaseDialog {
protected:
    void initGrid(const std::string& hint, std::vector<BaseSprite*> items, int columns, float rowSpacing);

    virtual void onTap(int index) = 0;
    virtual void clearData() = 0;
    virtual bool refreshItem(int index) = 0; // answers whether it is chosen

    std::vector<BaseSprite*> m_items;

private:
    void refresh();
};

// Each tap on a card adds a star, and the one after the third takes the card out of the bag.
class TestSkillEditor : public TestSelectionEditor {
public:
    TestSkillEditor();

private:
    void onTap(int index) override;
    void clearData() override;
    bool refreshItem(int index) override;
};

class TestArtifactEditor : public TestSelectionEditor {
public:
    TestArtifactEditor();

private:
    void onTap(int index) override;
    void clearData() override;
    bool refreshItem(int index) override;
};
