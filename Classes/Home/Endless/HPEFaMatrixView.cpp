/*
 * Builds a dialog around the player's gemstone array and sells draws for it. The constructor adds
 * the view of the array, a note and a priced button; a press leads to drawGemstone, whose effect
 * later reports a hole to onGemstoneShown, and that refreshes the hole and makes the button anew.
 * The price follows a saved count of draws, so it carries over from one opening to the next.
 * Whether the array still has room is asked of GemstoneSystem whenever the button or the note is
 * shown or hidden.
 */
#include "Classes/Home/Endless/HPEFaMatrixView.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/NumberEditor.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Game/Main/DifficultyHelper.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Main/Gemstone/View/GSDrawGemstoneEffect.h"
#include "Classes/Main/Gemstone/View/GSFamatrixGemstoneView.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/TestData.h"
#include "engine/node/Events.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr int mostDraws = 1000; // no array takes as many, and their price still fits an int

Vec2 getMatrixPoint() { return screen::center() + Vec2(0, 300); }
Vec2 getButtonPoint() { return {screen::center().x, 600 + screen::designBottom() / 2}; }

// Asked afresh at each call, since a draw, a purchase or a test button can change the array while
// the dialog is open.
bool canDraw() { return !GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()->isFAMatrixFull(); }

} // namespace

HPEFaMatrixView::HPEFaMatrixView()
{
    addGrayLayer();
    addDiamondUI(false);
    if (TestData::s_openEndlessMode)
        initTestMenu();
    initFamatrixGemstone();
    // Must come before the button, whose making ends in showOrHideOffer, and that uses the note.
    initDrawNote();
    initOrResetDrawGemstoneButton();
    createTouchEmptyToClose(getMatrixPoint(), {1196, 1211});

    // A pack that is offered over this dialog may fill the array.
    notices::observe(this, GameEvent::PURCHASE_GEMSTONE_COMPLETE, [this] { showOrHideOffer(); });
}

void HPEFaMatrixView::initFamatrixGemstone()
{
    // The old view goes first, so the test menu can call this after a change without stacking a
    // second view on it.
    if (m_matrixView)
        m_matrixView->removeSelf();
    m_matrixView = add(GSFamatrixGemstoneView::create(GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()),
                       {.at = getMatrixPoint()});
}

// The array may show what one gemstone would gain, and the draw raises any of them.
void HPEFaMatrixView::initDrawNote()
{
    m_drawNote = m_childCreator.createChildLabel(LanguageService::getText("随机提升魔法阵中的宝石"), 42, true,
                                                 getButtonPoint() - Vec2(0, 130));
    m_drawNote->limitLength(screen::designWidth - 100);
}

void HPEFaMatrixView::showOrHideOffer()
{
    m_drawButton->setVisible(canDraw());
    m_drawNote->setVisible(canDraw());
}

void HPEFaMatrixView::initOrResetDrawGemstoneButton()
{
    if (m_drawButton)
        m_drawButton->removeSelf();
    // A negative count is taken as 0. With 4 draws saved the button asks the price of the fifth;
    // from 1000 on it stays at that of draw 1001.
    const int draws = std::clamp(LocalDataSer::getInstance()->getValue(LocalDataType::gemstoneDraws), 0, mostDraws);
    m_drawButton = DiamondButton::create(
        LanguageService::getText("升级"), NumericalHelper::getDrawGemstoneDiamond(draws + 1),
        [this] { drawGemstone(); }, VqCostDiamondMethod::Gemstone);
    // Hands over the question and not its present answer, as the array may fill after the button
    // has been made.
    m_drawButton->setGuard([] { return canDraw(); });
    m_childCreator.checkCreateMenu()->add(m_drawButton, {.at = getButtonPoint()});
    showOrHideOffer();
}

// The draw is counted as it is made, for the dialog may be gone before it has been shown.
void HPEFaMatrixView::drawGemstone()
{
    auto* effect =
        tryMake<GSDrawGemstoneEffect>(m_matrixView, Function<void(int)>{this, &HPEFaMatrixView::onGemstoneShown});
    // Without an effect nothing is counted, and the button stays enabled at its price.
    if (!effect)
        return;
    LocalDataSer::getInstance()->addValue(LocalDataType::gemstoneDraws, 1);
    // Keeps a second draw from starting while this one is shown. onGemstoneShown replaces the
    // button instead of enabling it again.
    m_drawButton->setEnabled(false);
    add(effect, {.z = 10});
}

void HPEFaMatrixView::onGemstoneShown(int hole)
{
    constexpr int drawWithOffer = 3;
    m_matrixView->updateHoleGemstone(hole);
    initOrResetDrawGemstoneButton();
    // Equality makes the offer come once in each opening, at the third draw shown; the fourth
    // passes it by.
    if (++m_drawsWhileOpen == drawWithOffer)
        GlobalHelper::checkShowGiftPack_2();
}

void HPEFaMatrixView::initTestMenu()
{
    constexpr float scale = 0.7f;
    const auto addButton = [this](const char* text, float fromMiddle, void (*change)()) {
        const auto press = [this, change] {
            change();
            initFamatrixGemstone();
            initOrResetDrawGemstoneButton();
        };
        m_childCreator.createTextButton(text, press, getButtonPoint() + Vec2(fromMiddle, 0))->setInitScale(scale);
    };
    // Setting the count to 0 as well takes the price back to that of a first draw.
    addButton("清空钻石", -400, [] {
        GemstoneSystem::getInstance()->clearAll();
        LocalDataSer::getInstance()->setValue(LocalDataType::gemstoneDraws, 0);
    });
    addButton("满级宝石", 400, [] { GemstoneSystem::getInstance()->setFullGemstones(); });

    // In tenths. The caption stands above, since there is no room beside it.
    const auto addEditor = [this](const char* caption, float fromMiddle, float ratio, auto setRatio) {
        const Vec2 point = getButtonPoint() + Vec2(fromMiddle, -300);
        // The editor holds whole tenths from 1 to 20: a ratio of 1.5 appears as 15, and choosing
        // 12 stores 1.2.
        const auto change = [setRatio](int tenths) { (DifficultyHelper::getInstance()->*setRatio)(tenths / 10.f); };
        add(NumberEditor::create("", int(std::lround(ratio * 10)), change, 1, 20, 1),
            {.at = point, .z = 100, .scale = scale});
        m_childCreator.createChildLabel(caption, 40, true, point + Vec2(0, 90));
    };
    const DifficultyHelper* difficulty = DifficultyHelper::getInstance();
    addEditor("2阶段难度", -400, difficulty->getEndlessPhaseTwoRatio(), &DifficultyHelper::setEndlessPhaseTwoRatio);
    addEditor("3阶段难度", 400, difficulty->getEndlessPhaseThreeRatio(), &DifficultyHelper::setEndlessPhaseThreeRatio);
}
