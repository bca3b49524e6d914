/*
 * Shows the common background and a centred label reading "Test".
 */
#include "Classes/Test/TestLayer2.h"
#include "Classes/Base/ScreenLayout.h"

TestLayer2::TestLayer2()
{
    addCommonBackground();
    m_childCreator.createChildLabel("Test", 100, true, screen::center());
}
