/*
 * Writes the current record's id on a label anchored at its left middle, only while CommonData
 * reports a test game.
 */
#include "Classes/Test/GameTest.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"

GameTest::GameTest()
{
    if (CommonData::getInstance()->isTestingGame())
        m_childCreator.createChildLabel("Room " + std::to_string(current::record().id), 40, true, {30, 40})
            ->setAnchor({0, 0.5f});
}
