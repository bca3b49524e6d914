#pragma once
#include "engine/core/Function.h"
#include <string>

class BaseLayer;
class Node;

// What the common screens need of the run, the home pages and the store. Those are built on these
// screens, so they are handed in here at start-up instead of being included. What is not handed in
// is not shown.
class UiLinks : public Object {
public:
    static UiLinks* getInstance() { return service<UiLinks>(); }

    // The run.
    Function<int()> getRunCoins;

    // The home pages.
    Function<Node*()> makeDiamondNode; // it places itself
    Function<Node*(const std::string& frame, const std::string& progress, int rank, float percent)> makeExpRankNode;
    Function<void(int score, int leaderboard)> uploadScore; // 0: day challenge, 1: endless

    // The store. A board that cannot be made is null.
    Function<BaseLayer*()> makeDiamondShopBoard;
    Function<BaseLayer*()> makeGrowthFundBoard;
    Function<bool(int pack)> canShowGiftPack;
    Function<BaseLayer*(int pack)> makeGiftPackBoard;
    Function<void()> showWatchAdBoard;
};
