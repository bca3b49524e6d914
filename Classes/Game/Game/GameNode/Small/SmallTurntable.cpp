/*
 * Takes the little wheel through its stages: it drops, waits for the mage and opens a
 * LotteryTurntable of the same type. The contact checker is made only in the drop's callback.
 * onTrigger runs just before the big wheel is made, onClosed when that closes, and then the small
 * one leaves the ground.
 */
#include "Classes/Game/Game/GameNode/Small/SmallTurntable.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Game/GameNode/Turntable/LotteryTurntable.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Service/AudioSer.h"
#include <algorithm>

SmallTurntable::SmallTurntable(TurntableType type, Function<void()> onTrigger, Function<void()> onClosed)
    : m_type(type), m_onTrigger(std::move(onTrigger)), m_onClosed(std::move(onClosed))
{
    const char* picture = type == TurntableType::normal ? "normal_turntable_small.png" : "devil_turntable_small.png";
    m_picture = add(BaseSprite::create(picture), {.scale = 0.75f, .anchor = {0.5f, 0}});
}

void SmallTurntable::runAppearAction()
{
    const float seconds = CommonActionHelper::runDropToGroundAction(this, [this] { createTrigger(); });
    // The drop helper returns its length, and the sound comes at three quarters of it: a drop of
    // 0.4 seconds is heard after 0.3.
    runFuncActionWithDelay([] { AudioSer::getInstance()->playEffect(EffectType::turntableAppears); }, 0.75f * seconds);
}

void SmallTurntable::createTrigger()
{
    constexpr float depth = 100;
    // The area is 50 narrower than the picture but at least 100 wide: 200 gives 150, while 120 or
    // a missing picture gives 100.
    const float width =
        std::max(m_picture->getCurrentSize().width - 50, depth); // the doors wait for it, picture or not
    const auto open = [this] {
        m_onTrigger();
        showLotteryTurntable();
    };
    add(make<ContactPlayerChecker>(open, Rect::around(getPosition(), {width, depth})));
}

void SmallTurntable::showLotteryTurntable()
{
    LotteryTurntable* wheel = LotteryTurntable::create(m_type);
    wheel->runEnter()->setZ(1); // below the coin counter
    wheel->setOnCloseFunc({this, [this] {
                               if (!isInScene()) // the wheel goes down with the room
                                   return;
                               m_onClosed();
                               CommonActionHelper::runLeaveGroundAction(this);
                           }});
}
