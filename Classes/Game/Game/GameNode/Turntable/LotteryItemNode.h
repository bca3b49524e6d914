#pragma once
#include "Classes/Base/BaseNode.h"

class BaseSkeletonAnimation;

// The value of the mage that a boost raises.
enum class BasePlayerDataType { attack, crit, hp, speed };

// One prize of a turntable.
struct LotteryItemInfo {
    enum Kind { BASE_PLAYER_DATA, ARTIFACT, HP, COIN, NEGA_ARTIFACT };

    Kind kind;
    int type = 0;  // a BasePlayerDataType, an ArtifactType or the id of a curse, by the kind
    int level = 1; // of a boost: one arrow or two
};

// A prize in its sector of the wheel: it shows what it is, and gives it when it is won.
class LotteryItemNodeBase : public BaseNode {
public:
    explicit LotteryItemNodeBase(const LotteryItemInfo& info);
    const LotteryItemInfo& getInfo() const { return m_info; }
    void activate() const;

private:
    LotteryItemInfo m_info;
};

// A heart without its shadow, for prizes and prices. It stands on its position.
class HeartSprite : public BaseNode {
public:
    HeartSprite();
    void playAnimation();

private:
    BaseSkeletonAnimation* m_heart;
};
