#include "Classes/Base/BlockingDialog.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Util/LogUtil.h"

namespace {

// The one that serves the running scene. One that has left its scene may live on for a moment, but counts no more.
template <class Blocker>
Blocker* running(const Weak<Blocker>& instance)
{
    Blocker* blocker = instance;
    return blocker && blocker->isInScene() ? blocker : nullptr;
}

} // namespace

void BlockingDialog::enterOnTop() { runEnter(ENTER_NONE)->setZ(enteredZ + 1); }

int BlockingDialog::addRequest()
{
    if (!isInScene()) // asked while the scene is being taken down: nobody would give the lock back
        return 0;
    if (++m_showCount == 1) {
        setVisible(true);
        BackKeyHelper::getInstance()->addLock();
    }
    return m_showCount;
}

int BlockingDialog::removeRequest()
{
    if (--m_showCount == 0) {
        setVisible(false);
        BackKeyHelper::getInstance()->subLock();
    }
    return m_showCount;
}

void BlockingDialog::onLeft()
{
    BaseDialog::onLeft();
    if (std::exchange(m_showCount, 0) > 0)
        BackKeyHelper::getInstance()->subLock();
}

void SwallowTouchLayer::show()
{
    SwallowTouchLayer* layer = running(s_swallowTouchLayer);
    if (!layer) {
        s_swallowTouchLayer = layer = make<SwallowTouchLayer>();
        layer->enterOnTop();
    }
    LogUtil::log("SwallowTouchLayer show:%d", layer->addRequest());
}

void SwallowTouchLayer::hide()
{
    if (SwallowTouchLayer* layer = running(s_swallowTouchLayer); layer && layer->isRequested())
        LogUtil::log("SwallowTouchLayer hide:%d", layer->removeRequest());
}

// The layer itself waits: whoever asked may be gone before the time is up.
void SwallowTouchLayer::showFor(float seconds)
{
    show();
    s_swallowTouchLayer.get()->run({wait(seconds), call(hide)});
}

LoadingAnimation::LoadingAnimation()
{
    static constexpr const char* dots[] = {"", ".", ". .", ". . ."};
    add(make<NineSlice>("mask_round_square.png", Size(500, 400)), {.at = screen::center()});

    // The dots grow to the right, and all three together are centred.
    BaseLabel* label = m_childCreator.createChildLabel(dots[3], 80, false, screen::center());
    label->setAnchor({0, 0.5f});
    label->setX(label->getX() - label->getWidth() / 2);
    label->setText(dots[0]);
    every(0.5f, "updateLoading", [label, count = 0]() mutable { label->setText(dots[++count % 4]); });
}

void LoadingAnimation::show()
{
    LoadingAnimation* panel = running(s_loadingAnimation);
    if (!panel) {
        s_loadingAnimation = panel = make<LoadingAnimation>();
        panel->enterOnTop();
    }
    LogUtil::log("LoadingAnimation show:%d", panel->addRequest());
}

void LoadingAnimation::hide()
{
    LoadingAnimation* panel = running(s_loadingAnimation);
    if (!panel || !panel->isRequested())
        return;
    LogUtil::log("LoadingAnimation hide:%d", panel->removeRequest());
    if (!panel->isRequested())
        panel->removeSelf();
}
