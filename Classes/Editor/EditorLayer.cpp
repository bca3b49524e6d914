/*
 * Shows a single centred line of text on the common background.
 */
#include "Classes/Editor/EditorLayer.h"
#include "Classes/Base/ScreenLayout.h"

EditorLayer::EditorLayer()
{
    addCommonBackground();
    m_childCreator.createChildLabel("Rooms are edited in assets/rooms", 60, true, screen::center());
}
