/*
 * Draws a rank number on a badge over the left end of a bar, and fills that bar at a constant
 * speed.
 */
#include "Classes/Home/Shared/ExpRankNode.h"
#include "Classes/Base/Widget/QzNumberLabel.h"

ExpRankNode::ExpRankNode(const std::string& framePicture, const std::string& barPicture, int rank, float percent)
{
    add(make<Sprite>("home_exprank_bg.png"), {.z = 10});
    m_rankLabel = add(QzNumberLabel::create(rank, 50, false), {.z = 20});

    auto* frame = add(make<Sprite>(framePicture));
    frame->setX(frame->getWidth() / 2);
    m_bar = add(make<ProgressBar>(barPicture), {.at = frame->getPosition()});
    m_bar->setPercent(percent);
}

void ExpRankNode::runChangingPercent(float percent, Function<void()> onDone)
{
    // The time grows with the distance: 20 to 70 percent takes 0.25 seconds, and a fall takes
    // none, with onDone still called after it.
    constexpr float secondsForWholeBar = 0.5f;
    const float seconds = std::max(percent - m_bar->getPercent(), 0.f) / 100 * secondsForWholeBar;
    m_bar->run({fillTo(seconds, percent), call(std::move(onDone))});
}

void ExpRankNode::setNewRank(int rank)
{
    m_rankLabel->setNumber(rank);
    m_bar->setPercent(0);
}
