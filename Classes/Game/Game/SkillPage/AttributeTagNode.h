#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/StrategyType.h"
#include <array>

// The bookmark of one strategy whose combo is active. A touch on it explains the combo.
class AttributeTagSprite : public Button {
public:
    AttributeTagSprite(StrategyType strategy, int rank);

    StrategyType getStrategyType() const { return m_strategy; }
    int getBuffRank() const { return m_rank; }
    void setBuffRank(int rank) { m_rank = rank; }
    float getSizeHeight() const { return getHeight() * getScaleY(); }

    void runHighLight();
    void removeHighLightIfNeed();

private:
    StrategyType m_strategy;
    int m_rank;
    Weak<Node> m_highlight;
};

// The bookmarks that stand out of the skill page's book, one for each active combo. They sink when a combo ends or
// changes, and rise with mist and a toast when it begins or grows.
class AttributeTagNode : public BaseNode {
public:
    AttributeTagNode();

    void initOrResetTags(bool initial);                                     // initial: they simply stand there
    AttributeTagSprite* getAttributeTagSprite(StrategyType strategy) const; // null without a combo

private:
    int getEmptyIndex() const;
    void runDisapearAction(AttributeTagSprite* tag, Vec2 home, Action then);
    void runAppearAction(AttributeTagSprite* tag, Vec2 home, bool showTips);

    std::array<AttributeTagSprite*, 12> m_tags{}; // by place: two rows of six
};

// The mist of its strategy that rises from a tag as it comes up.
class AttributeAppearEffect : public BaseNode {
public:
    explicit AttributeAppearEffect(StrategyType strategy);

private:
    void updateCreateMist();

    StrategyType m_strategy;
};
