/*
 * Builds the whole board in its constructor, with an empty title and text for a type that has no
 * config. The text comes before the icon, because its line count decides how high both stand and
 * so how large the icon may be.
 */
#include "Classes/Game/Game/Artifact/ArtifactDetailsLayer.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Service/Tables/ResConfigSer.h"

ArtifactDetailsLayer::ArtifactDetailsLayer(ArtifactType type)
{
    const ArtifactConfig* config = ResConfigSer::getInstance()->getArtifactConfig(type);
    initWithTitle(config ? config->displayName : "", true);
    auto* description = add(EffectLabel::create(config ? config->getDescription() : "", 50, false, {},
                                                {m_boardRect.size.width - 200, 0}, Align::center, Align::top));
    description->limitLineNumber(5);
    // Four lines give a lift of 80: the text rises by 40 and the icon by 80. Up to two lines give
    // none.
    const float lift = std::max(description->getLineCount() - 2, 0) * 40.f; // a long text pushes the icon up
    description->setPosition(m_center + Vec2(0, lift / 2 - 180));
    Node* icon = add(ArtifactSprite::create(type), {.at = m_center + Vec2(0, lift + 120)});
    // Doubled below, since only the icon's upper half has to fit into this room.
    const float roomBelowTitle = m_boardRect.maxY() - 50 - icon->getY();
    icon->setScale(std::min(1.4f, scaleForHeight(icon, 2 * roomBelowTitle)));
}
