#pragma once
#include "Classes/Base/BaseLayer.h"
#include "Classes/Base/BaseNode.h"
#include <vector>

// One row of the results. The name is translated already.
struct SettlementScoreItemInfo {
    std::string name;
    int count;
    int score;
};

// What the results of all modes share: the board, the rows that slide in, the total, lights and music. A page builds
// everything at once and hidden; each piece adds its entrance to one show, which onInitComplete() starts.
class SettlementLayerBase : public BaseLayer {
public:
    int getSumScore() const { return m_sumScore; }

protected:
    SettlementLayerBase();
    void onEntered() override;

    void initScoreItems(const std::vector<SettlementScoreItemInfo>& items);
    void initSumScoreNode(int sum);
    void addStamp(Node* node); // it falls onto the board, with a bang
    void onInitComplete();
    QzCommonButton* addHomeButton(const char* caption, float belowCenter); // it slides in from below

    static constexpr float homeButtonSlide = 0.2f;
    const Vec2 m_boardCenter;
    const bool m_isSuccess;
    Action m_show;

private:
    void initBoard();
    void recordEndPlayEvent() const;
    void showSuccessLightEffect();

    Node* m_board = nullptr;
    int m_sumScore = 0;
};

// The pale beams that come and go behind the board of a lost run.
class SettlementFailLightEffect : public BaseNode {
public:
    SettlementFailLightEffect();

private:
    void showLight();

    std::vector<float> m_columns; // in the order of their use
    std::size_t m_next = 0;
};
