#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

class ScrollView;

// A grid of items that the finger scrolls up and down, opened at its top. It may be split into
// segments, each of which begins a new row under its title.
class QzScrollView : public BaseNode {
public:
    // All distances are measured to the items' positions, which usually are their centres.
    struct ScrollArrangeInfo {
        int columns = 1;
        float firstColumnX = 0;
        float topMargin = 0;
        float bottomMargin = 0;
        float columnSpacing = 0;
        float rowSpacing = 0;
    };

    struct SegmentInfo {
        std::vector<int> counts;        // none: one segment of all items
        std::vector<std::string> texts; // from the first segment on; these two may end early
        std::vector<Color3B> colors;

        bool hasSegmentText(int segment) const { return segment < int(texts.size()); }
        std::string getSegmentText(int segment) const { return hasSegmentText(segment) ? texts[segment] : ""; }
    };

    QzScrollView(Vec2 position, Size viewSize, int itemCount, const ScrollArrangeInfo& arrangement,
                 const Function<Node*(int index)>& makeItem, SegmentInfo segments = {});

    ScrollView* getScrollView() const { return m_view; }
    int computeRowNumber() const;
    bool isSegmentEndIndex(int index) const;

private:
    float computeHeight() const;
    void layOutItems(const Function<Node*(int)>& makeItem, float top);
    bool checkCreateSegmentText(int segment, Vec2 position);

    int m_itemCount;
    ScrollArrangeInfo m_arrangement;
    SegmentInfo m_segments;
    ScrollView* m_view;
};

// A scroll view over the rectangle that shows the top of its content and lets touches through.
// Its container is at least as high as the rectangle.
ScrollView* addScrollView(Node* parent, const Rect& window, float contentHeight);
