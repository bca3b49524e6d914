#include "Classes/Editor/EditorLayer.h"
#include "Classes/Base/ScreenLayout.h"

EditorLayer::EditorLayer()
{
    addCommonBackground();
    m_childCreator.createChildLabel("Level editor", 100, true, screen::center());
}
