#pragma once
#include "Classes/Base/BaseNode.h"

// The banner that carries a page's title, short or long as the title needs. The text stands on its origin.
class CommonTitleBanner : public BaseNode {
public:
    explicit CommonTitleBanner(const std::string& title);
    static CommonTitleBanner* create(const std::string& title) { return make<CommonTitleBanner>(title); }

    BaseLabel* getTitleLabel() const { return m_titleLabel; }
    void setTitle(const std::string& title);           // on the same banner, shrunk to fit
    float getHalfWidth() const { return m_halfWidth; } // from its origin to the tip of a ribbon

private:
    BaseLabel* m_titleLabel;
    float m_halfWidth;
    float m_textWidth;
};
