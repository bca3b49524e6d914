/*
 * Builds the whole grid once, in the constructor: the height is computed from rows and titles, the
 * scroll view is made with it, and then items and titles are placed from the top down.
 * computeHeight and layOutItems follow the same spacing rules separately, so a change to one needs
 * the matching change in the other.
 */
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Base/BaseLabel.h"
#include "engine/widget/ScrollView.h"
#include <algorithm>

namespace {

constexpr float titleShare = 0.7f; // of the row spacing, between a title and the rows on both its sides

} // namespace

ScrollView* addScrollView(Node* parent, const Rect& window, float contentHeight)
{
    const Size content = {window.size.width, std::max(contentHeight, window.size.height)};
    auto* view = parent->add(make<ScrollView>(window.size, content), {.at = window.origin});
    view->setSwallow(false);
    view->showTop();
    return view;
}

QzScrollView::QzScrollView(Vec2 position, Size viewSize, int itemCount, const ScrollArrangeInfo& arrangement,
                           const Function<Node*(int)>& makeItem, SegmentInfo segments)
    : m_itemCount(itemCount), m_arrangement(arrangement), m_segments(std::move(segments))
{
    if (m_segments.counts.empty())
        m_segments.counts.push_back(itemCount);
    m_view = addScrollView(this, {position, viewSize}, computeHeight());
    // Measured from the container, which may be higher than the computed height, so that a short
    // list begins at the top of the window.
    layOutItems(makeItem, m_view->getContainer()->getHeight() - arrangement.topMargin);
}

// Rounds up within each segment: 7 items in 3 columns give 6 / 3 + 1 = 3 rows. An empty segment
// takes none, and columns must not be 0.
int QzScrollView::computeRowNumber() const
{
    int rows = 0;
    for (const int count : m_segments.counts)
        if (count > 0)
            rows += (count - 1) / m_arrangement.columns + 1;
    return rows;
}

bool QzScrollView::isSegmentEndIndex(int index) const
{
    int sum = 0;
    for (const int count : m_segments.counts)
        if ((sum += count) == index + 1)
            return true;
    return false;
}

float QzScrollView::computeHeight() const
{
    const float row = m_arrangement.rowSpacing;
    const int titles = int(m_segments.texts.size());
    // The first title adds 0.7 of a row, and each later one widens a gap of one row to 1.4. With
    // rows 100 apart, two titles add 3 * 70 - 100 = 110.
    const float forTitles = titles > 0 ? (2 * titles - 1) * titleShare * row - (titles - 1) * row : 0;
    return (computeRowNumber() - 1) * row + m_arrangement.topMargin + m_arrangement.bottomMargin + forTitles;
}

void QzScrollView::layOutItems(const Function<Node*(int)>& makeItem, float top)
{
    const ScrollArrangeInfo& grid = m_arrangement;
    const float titleGap = titleShare * grid.rowSpacing;
    const float titleX = grid.firstColumnX + (grid.columns - 1) * grid.columnSpacing / 2;

    float y = checkCreateSegmentText(0, {titleX, top}) ? top - titleGap : top;
    int column = 0;
    int segment = 0;
    for (int index = 0; index < m_itemCount; ++index) {
        m_view->getContainer()->add(makeItem(index), {.at = {grid.firstColumnX + column * grid.columnSpacing, y}});
        // The end of a segment is tested before the full row, so that a last row which is exactly
        // full moves y down only once.
        if (isSegmentEndIndex(index)) {
            y -= checkCreateSegmentText(++segment, {titleX, y - titleGap}) ? 2 * titleGap : grid.rowSpacing;
            column = 0;
        } else if (++column == grid.columns) {
            y -= grid.rowSpacing;
            column = 0;
        }
    }
}

bool QzScrollView::checkCreateSegmentText(int segment, Vec2 position)
{
    if (!m_segments.hasSegmentText(segment))
        return false;
    const Color3B color = segment < int(m_segments.colors.size()) ? m_segments.colors[segment] : Color3B{};
    BaseLabel* title = m_childCreator.createChildLabel(m_segments.getSegmentText(segment), 60, false, position,
                                                       m_view->getContainer());
    title->setColor(color);
    title->createDecoration(color);
    return true;
}
