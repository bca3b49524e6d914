/*
 * Gives modal dialogs their shared behaviour: taking touches, counting as open, dimming what lies
 * behind and closing on a tap outside. Entering the scene and becoming visible both lead to
 * onShow(), leaving and hiding both to onHide(), and m_shown makes each pair count once. The ways
 * to close end in one function, which the touch layer and the back key share.
 */
#include "Classes/Base/BaseDialog.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/TouchLayer.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"
#include "engine/app/Loop.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

// Never darker than its colour, however the dialog fades.
class Mask : public ColorLayer {
public:
    Mask(Color4B color, Size size) : ColorLayer(color, size), m_darkest(color.a) {}
    // Scales the requested opacity by the mask's own alpha: with an alpha of 200, 255 gives 200
    // and 128 gives 100.
    void setOpacity(int opacity) override { ColorLayer::setOpacity(opacity * m_darkest / 255); }

private:
    int m_darkest;
};

} // namespace

// Takes the dialog off the back key's list, so that no key press reaches a dialog that is gone.
BaseDialog::~BaseDialog() { BackKeyHelper::getInstance()->pop(this); }

// The layer must have a parent, since its siblings are searched. Only those listed after it count.
bool BaseDialog::liesOver(const Node* layer)
{
    bool above = false;
    for (const Node* other : layer->getParent()->getChildren()) {
        if (above && other->isVisible() && dynamic_cast<const BaseDialog*>(other))
            return true;
        // Set after the test, so that the layer does not count as lying over itself.
        above = above || other == layer;
    }
    return false;
}

void BaseDialog::setVisible(bool visible)
{
    const Strong<Node> held = this; // what runs at closing may remove the dialog
    // Outside the scene only the flag changes; onEntering() makes up for it once a visible dialog
    // is added.
    if (visible != isVisible() && isInScene())
        visible ? onShow() : onHide();
    BaseLayer::setVisible(visible);
}

void BaseDialog::onEntering()
{
    if (isVisible())
        onShow();
}

void BaseDialog::onShow()
{
    registerTouchEvents(true);
    // The count rises only on the change from hidden to shown, so a repeated onShow() does not add
    // a second time.
    if (!std::exchange(m_shown, true))
        GlobalData::getInstance()->addDialogCount(1);
}

void BaseDialog::onHide()
{
    // Cleared before m_onClose() runs: if that function removes the dialog, the onHide() from
    // onLeft() returns here, and neither the function nor the count runs twice.
    if (!std::exchange(m_shown, false))
        return;
    removeTouchEvents();
    m_onClose();
    GlobalData::getInstance()->addDialogCount(-1);
}

// Three windows wide, so that it covers the screen while the dialog slides in.
void BaseDialog::addGrayLayer()
{
    const Size window = stage::size();
    // Subtracting the dialog's position puts the mask in the window's space, so set the position
    // before calling this. On a window 1080 wide it reaches from -1080 to 2160.
    m_grayLayer = add(make<Mask>(maskColor, Size(3 * window.width, window.height)),
                      {.at = -getPosition() - Vec2(window.width, 0), .z = backgroundZ});
}

void BaseDialog::setGrayLayerVisible(bool visible)
{
    if (Node* mask = m_grayLayer)
        mask->setVisible(visible);
}

void BaseDialog::hideGrayLayerWithDuration(float seconds)
{
    setGrayLayerVisible(false);
    run({wait(seconds), call([this] { setGrayLayerVisible(true); })});
}

BaseSprite* BaseDialog::createBoardTitle(const std::string& title)
{
    BaseSprite* plate =
        m_childCreator.createChildSprite("common_title_bg.png", {screen::center().x, stage::size().height - 300});
    plate
        ->add(BaseLabel::create(title, 60, BaseLabel::TITLE, true),
              {.at = {plate->getWidth() / 2, plate->getHeight() - 60}})
        ->limitLength(450);
    return plate;
}

void BaseDialog::createTouchEmptyToClose(const Rect& content, Function<void()> close)
{
    // The hint stands 200 below the content but no higher than 200 above the design's bottom. With
    // that bottom at 0, content starting at 600 puts it at 200, content starting at 300 at 100.
    addCloseHint(Vec2(content.midX(), std::min(content.minY() - 200, screen::designBottom() + 200)) - getPosition());
    if (!close)
        close = {this, [this] { after(frameInterval, "runLeaveFunc", [this] { runLeave(LEAVE_NONE); }); }};
    const auto closeByTouch = [close] {
        // Raised before close(), so that it is already in place when the dialog starts to go. The
        // back key calls close directly, without it.
        SwallowTouchLayer::showForDoubleTap();
        close();
    };
    // The shielded rectangle is the content, so touches on it do not close the dialog.
    add(TouchLayer::create(closeByTouch, false))->addShieldRect(content);
    BackKeyHelper::getInstance()->push(this, close);
}

void BaseDialog::createTouchEmptyToClose(Vec2 center, Size size, Function<void()> close)
{
    createTouchEmptyToClose(Rect::around(center, size), std::move(close));
}

void BaseDialog::addCloseHint(Vec2 point)
{
    BaseLabel* hint = m_childCreator.createChildLabel(LanguageService::getText("点击空白处关闭"), 50, true, point);
    CommonActionHelper::runRepeatFadeAction(hint, 1, 0, 255);
}
