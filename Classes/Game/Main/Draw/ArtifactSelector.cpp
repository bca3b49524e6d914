/*
 * Both kinds of offer end in one helper, which puts a tester's picks first and has DrawArtifactMgr
 * draw the rest. An empty list of occasions stands for a draw by level. A boss chest and a
 * challenge chest name their occasions, and other chests go the same way as the board.
 */
#include "Classes/Game/Main/Draw/ArtifactSelector.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Test/TestRunData.h"

namespace {

// A developer's chosen artifacts come first. The rest is drawn for the occasions; without any, by level.
std::vector<ArtifactType> createChoice(int count, const std::vector<ArtifactOccasion>& occasions)
{
    const GameRoot* root = GameRoot::getInstance();
    std::vector<ArtifactType> choice;
    if (CommonData::getInstance()->isTestingGame() && CommonData::getInstance()->getDrawToGetTestingArtifact())
        for (const ArtifactType type : root->getTestArtifactData()->getArtifactTypes())
            if (int(choice.size()) < count)
                choice.push_back(type);

    const DrawArtifactMgr* draw = root->getDrawArtifactMgr();
    // If a tester picked 2 and 3 are wanted, 1 is drawn here. If the picks fill the choice, this
    // is 0 and the draw adds nothing.
    const int missing = count - int(choice.size());
    const std::vector<ArtifactType> drawn = occasions.empty()
                                                ? draw->drawArtifactTypesWithLevel(missing)
                                                : draw->drawArtifactTypesWithOccasionList(missing, occasions);
    choice.insert(choice.end(), drawn.begin(), drawn.end());
    return choice;
}

} // namespace

std::vector<ArtifactType> ArtifactSelector::createGuankiaArtifactChoice(int count) const
{
    return createChoice(count, {});
}

std::vector<ArtifactType> ArtifactSelector::createChestArtifactChoice(int count, bool ofBoss) const
{
    using enum ArtifactOccasion;
    // This test comes first, so a boss chest keeps to boss artifacts in a challenge game too.
    if (ofBoss)
        return createChoice(count, {boss});
    if (CommonData::getInstance()->isChallengeGame())
        return createChoice(count, {common, bar, elite, demon});
    return createGuankiaArtifactChoice(count);
}
