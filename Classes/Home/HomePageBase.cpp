/*
 * Gives the home pages shared places: side buttons stand 102 from their edge, each 190 below the
 * one before.
 */
#include "Classes/Home/HomePageBase.h"
#include "Classes/Base/ScreenLayout.h"
#include "engine/node/Stage.h"

Vec2 HomePageBase::getSmallBtnPoint(bool left, int index)
{
    constexpr float margin = 102;
    return {left ? margin : stage::size().width - margin, screen::designTop() - 495 - 190 * index};
}

void HomePageBase::createTestInfo(const std::string& text)
{
    m_childCreator.createChildLabel(text, 100, false, {screen::center().x, stage::size().height - 500});
}
