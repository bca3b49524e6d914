#pragma once
#include "Classes/Base/BaseNode.h"

class ProgressBar;
class QzNumberLabel;

// The player's experience rank on a badge, and to its right the bar toward the next one. The battle page
// shows it; the results page lets it fill.
class ExpRankNode : public BaseNode {
public:
    ExpRankNode(const std::string& framePicture, const std::string& barPicture, int rank, float percent);

    void runChangingPercent(float percent, Function<void()> onDone); // to a lower one it jumps
    void setNewRank(int rank);                                       // with an empty bar

private:
    ProgressBar* m_bar;
    QzNumberLabel* m_rankLabel;
};
