#include "Classes/Game/Game/Battle/Helper/Artifact/ArtifactHandlers.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/CollectCoinAction.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"

namespace {

constexpr float rankToastDelay = 0.5f;

// Coins and ranks are in the saved run already, and need a room to be shown in.
bool isGrantedInRoom(const ArtifactDetails& details)
{
    return !details.restored && GameRoot::getInstance()->isGaming();
}

// Also in the bar and the lobby, which are no battles.
void refreshSkills()
{
    const GameLayerBattleBase* room = current::mageRoom();
    if (room && room->getPlayerSkillManager())
        room->getPlayerSkillManager()->refreshSkills(false);
}

} // namespace

namespace onArtifact {

void payCoins(const ArtifactDetails& details)
{
    if (isGrantedInRoom(details))
        CollectCoinAction::collectWithNumber(details.value1);
}

void payHeldCoins(const ArtifactDetails& details)
{
    if (isGrantedInRoom(details))
        CollectCoinAction::collectWithNumber(current::player()->getCoin());
}

void addRevive(const ArtifactDetails& details)
{
    if (!details.restored) // the saved run knows how many are left
        PlayerDataRe::getInstance()->addBasePDTypeValue(PDTypeReliveTimes, 1);
}

void openBagSlot(const ArtifactDetails&) { current::player()->upgrade(); }

void rebuildOrbs(const ArtifactDetails& details)
{
    if (!isGrantedInRoom(details))
        return;
    current::player()->resetDataOnDataChanged(); // they are made from the room's values
    refreshSkills();
}

void upgradeOneSkill(const ArtifactDetails& details)
{
    if (isGrantedInRoom(details))
        GameHelper::upgradeRandSkill(rankToastDelay, 1);
}

void rollDie(const ArtifactDetails& details, int pips)
{
    if (!isGrantedInRoom(details))
        return;
    GameHelper::upgradeRandSkill(rankToastDelay, pips);
    refreshSkills();
}

} // namespace onArtifact
