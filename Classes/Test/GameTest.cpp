#include "Classes/Test/GameTest.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Game/Main/CommonData.h"

GameTest::GameTest()
{
    CommonData* game = CommonData::getInstance();
    if (game->isTestingGame())
        m_childCreator.createChildLabel("Room " + std::to_string(game->getRoom().id), 40, true, {30, 40})
            ->setAnchor({0, 0.5f});
}
