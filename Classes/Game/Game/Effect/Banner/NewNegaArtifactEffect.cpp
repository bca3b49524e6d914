/*
 * Gives the player a curse and slides in a panel that describes it. Both entry points add the
 * curse to NegativeArtifactSystem first and pass the resulting holding to show, which adds the
 * node to the holder, fills the panel and starts the action that ends by removing it.
 */
#include "Classes/Game/Game/Effect/Banner/NewNegaArtifactEffect.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/node/Stage.h"

void NewNegaArtifactEffect::checkShow(Node* holder)
{
    show(NegativeArtifactSystem::getInstance()->addRandNegaArtifact(current::statistics().getGameTurn()), holder);
}

void NewNegaArtifactEffect::showWithNID(int curseId, Node* holder)
{
    show(NegativeArtifactSystem::getInstance()->addNegaArtifactWithID(curseId), holder);
}

void NewNegaArtifactEffect::show(const NegaArtiPlayerHolding* holding, Node* holder)
{
    // No holding means that no curse was added, so there is nothing to tell and the node never
    // joins the holder.
    if (!holding)
        return;
    holder->add(this, {.z = getZ()});

    const NegativeArtifactConfig* curse =
        NegativeArtifactSystem::getInstance()->getNegativeArtifactConfig(holding->negaArtiID);
    add(make<Sprite>("nega_arti_banner.png"));
    add(make<Sprite>(curse->getImageFileName()), {.at = {-370, 0}, .scale = 0.75f});
    add(BaseLabel::create(QzStringUtil::removeBrackets(curse->getDescription(holding->rank)), 40, Size(466, 0)),
        {.at = {80, -12}})
        ->limitLineNumber(4);
    runEnterAndLeaveAction();
}

void NewNegaArtifactEffect::runEnterAndLeaveAction()
{
    constexpr float height = 424;
    const Vec2 outside = {screen::center().x, stage::size().height + height / 2};
    setPosition(outside);
    // The panel's centre starts 212 above the top edge, just out of sight. Moving down by 474
    // leaves a gap of 50 between the screen's top and the panel.
    run({moveTo(0.4f, outside - Vec2(0, height + 50)), wait(2), moveTo(0.4f, outside), leave()});
    AudioSer::getInstance()->playEffect(EffectType::curseReceived);
}
