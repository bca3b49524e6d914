/*
 * Supplies what scenes, pages and dialogs have in common: entering and leaving, touch listening,
 * and the backgrounds, titles and counters of the top bar. A layer enters by joining the running
 * scene and leaves through runLeave(), either at once or after a fade. Touches are heard by a
 * separate child node, so listening can be switched on and off without touching the layer itself.
 * Nodes that may vanish before the layer does are held by weak pointers and tested before use.
 */
#include "Classes/Base/BaseLayer.h"
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Base/CommonTitleBanner.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Common/Store/GrowthFuncBoard.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/Shared/DiamondNode.h"
#include "Classes/Home/Shared/ExpRankNode.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Stage.h"

namespace {

constexpr float fadeSeconds = 0.25f;
constexpr int topBarZ = 10;

} // namespace

BaseLayer* BaseLayer::runEnter(EnterType type)
{
    // Added to the scene that is running at this moment, in front of children with a lower z.
    stage::scene()->add(this, {.z = enteredZ});
    if (type == ENTER_FADE_IN) {
        // Set before the fade starts, so that the layer does not show at full strength first.
        setOpacity(0);
        run(fadeIn(fadeSeconds));
    }
    return this;
}

void BaseLayer::runLeave(LeaveType type)
{
    // A second call during the fade is ignored, so the layer is not removed twice. Without a
    // parent the call does nothing and leaves the flag unset, so a later one still works.
    if (m_leaving || !getParent())
        return;
    m_leaving = true;
    if (type == LEAVE_FADE_OUT)
        run({fadeOut(fadeSeconds), leave()});
    else
        removeSelf();
}

void BaseLayer::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    setChildrenOpacity(opacity);
}

void BaseLayer::registerTouchEvents(bool swallow)
{
    // The first registration wins, even if the new call asks for another swallow value; call
    // removeTouchEvents() first to change it.
    if (m_touchHolder)
        return;
    Node* holder = add(make<Node>(), {.z = -100}); // asked after all that stands on the layer
    // Bound to the virtual handlers, so subclasses only override them. onTouchBegan() accepts the
    // touch unless overridden.
    m_touches = holder->listenToTouches({
        .began = {this, &BaseLayer::onTouchBegan},
        .moved = {this, &BaseLayer::onTouchMoved},
        .ended = {this, &BaseLayer::onTouchEnded},
        .cancelled = {this, &BaseLayer::onTouchCancelled},
        .swallow = swallow,
    });
    m_touchHolder = holder;
}

void BaseLayer::onKeyReleased(events::Key key)
{
    if (key == events::Key::back)
        onKeyBackPressed();
}

void BaseLayer::removeTouchEvents()
{
    // The pointer is emptied along with the removal, so registerTouchEvents() can build a new
    // holder at once. BaseDialog depends on this when it is hidden and shown again.
    if (Node* holder = std::exchange(m_touchHolder, {}))
        holder->removeSelf();
}

void BaseLayer::disableAnyTouch(float seconds) { SwallowTouchLayer::showFor(seconds); }

void BaseLayer::addBackgroundWithColor(Color4B color) { add(make<ColorLayer>(color), {.z = backgroundZ}); }

void BaseLayer::addBackgroundWithFilename(const std::string& picture)
{
    auto* sprite = make<Sprite>(picture);
    if (!sprite->getFrame())
        return; // the engine has logged it
    // Each axis gets its own scale, so the picture may be distorted but leaves no border: 500 x
    // 1000 on 1080 x 1920 is scaled by 2.16 and 1.92.
    sprite->setScale(scaleForWidth(sprite, stage::size().width), scaleForHeight(sprite, stage::size().height));
    add(sprite, {.at = screen::center(), .z = backgroundZ});
}

void BaseLayer::addCommonBackground() { addBackgroundWithFilename("common_background.png"); }

void BaseLayer::addHatBackground() { add(HatBackground::create(), {.z = backgroundZ}); }

void BaseLayer::addGameTitleLogo(Vec2 point)
{
    const char* picture = GameDefineData::isBrastow() ? "os_home_title.png" : "home_battle_title.png";
    BaseSprite* logo = m_childCreator.createChildSprite(picture, point, nullptr, 10);
    // Fitted to a width of 900, whichever picture was chosen.
    logo->setScale(scaleForWidth(logo, 900));
}

CommonTitleBanner* BaseLayer::createTitle(const std::string& text, Vec2 point)
{
    // (0, 0) stands for no point given, so a title cannot be placed exactly there. The result is
    // kept for subclasses.
    m_titlePosition = point != Vec2() ? point : Vec2(screen::center().x - 275, screen::designTop() - 211);
    CommonTitleBanner* banner = add(CommonTitleBanner::create(text), {.at = m_titlePosition});
    if (point == Vec2() && banner->getHalfWidth() > m_titlePosition.x) // the long one, on a phone
        banner->setScale(m_titlePosition.x / banner->getHalfWidth());
    m_titleLabel = banner->getTitleLabel();
    return banner;
}

PlayerCoinUI* BaseLayer::addPlayerCoinUI()
{
    const Vec2 corner = {stage::size().width - 180, screen::topBarY()};
    // The counter belongs to the scene, not to this layer, so only a weak pointer is kept and
    // getPlayerCoinUI() may answer null.
    return m_coinUI = stage::scene()->add(PlayerCoinUI::create(), {.at = corner, .z = 2});
}

PlayerCoinUI* BaseLayer::getPlayerCoinUI() const { return m_coinUI; }

void BaseLayer::setPlayerCoinUIVisible(bool visible)
{
    if (PlayerCoinUI* counter = m_coinUI)
        counter->setVisible(visible);
}

void BaseLayer::addExpRank()
{
    // Rank and percentage are read once, when the node is made.
    const ExpRankInfo info = CommonData::getInstance()->getCurrentExpRankInfo();
    add(make<ExpRankNode>("home_exp_progress_bg.png", "home_exp_progress.png", info.rank, info.percent),
        {.at = {60, screen::topBarY()}, .z = topBarZ});
}

void BaseLayer::addDiamondUI(bool withGrowthFund)
{
    add(make<DiamondNode>(), {.z = topBarZ});
    // Both conditions must hold; otherwise only the diamond counter appears.
    if (withGrowthFund && GameDefineData::isBrastow())
        addGrowthFundButton();
}

void BaseLayer::addGrowthFundButton()
{
    // The board is made on the tap rather than here, so it joins the scene that is running by
    // then.
    const auto openBoard = [] { make<GrowthFuncBoard>()->runEnter(); };
    QzScaleButton* button = m_childCreator.createImageButton("iap_btn_growthfund.png", openBoard,
                                                             {stage::size().width - 150, screen::topBarY() - 150});

    // Chinese shows a longer wording directly, while the other languages translate the shorter
    // key.
    const std::string text =
        LanguageService::getInstance()->isChinese() ? "成长基金" : LanguageService::getText("基金");
    // The label is a child of the button, so the point counts from the button's corner: its
    // middle, moved 10 left and 10 up.
    m_childCreator.createChildLabel(text, 32, false, Vec2(-10, 10) + button->getSize() / 2, button)
        ->setColor({161, 85, 45});
}
