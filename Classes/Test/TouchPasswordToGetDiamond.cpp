/*
 * Turns touches into digits, compares the latest ones with the code and shows a collection of 1000
 * diamonds on a match. Touches are registered only if a code is set.
 */
#include "Classes/Test/TouchPasswordToGetDiamond.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "engine/app/Window.h"
#include "engine/node/Touch.h"

TouchPasswordToGetDiamond::TouchPasswordToGetDiamond() : m_code(window::setting("touch.code"))
{
    if (!m_code.empty())
        registerTouchEvents(false);
}

bool TouchPasswordToGetDiamond::onTouchBegan(Touch& touch)
{
    const Vec2 fromMiddle = touch.getLocation() - screen::center();
    // Right adds 1 and below adds 2, so the lower right gives '4'.
    m_touched += char('1' + (fromMiddle.x > 0 ? 1 : 0) + (fromMiddle.y < 0 ? 2 : 0));
    if (m_touched.size() > m_code.size())
        m_touched.erase(0, 1);
    if (m_touched == m_code) {
        m_touched.clear();
        make<CollectDiamondAction>()->show(1000, VqGetDiamondMethod::None);
    }
    return false;
}
