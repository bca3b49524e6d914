/*
 * Shows an artifact's icon by its configured name and, if asked, opens the details on a short
 * touch.
 */
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/Artifact/ArtifactDetailsLayer.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"

ArtifactSprite::ArtifactSprite(ArtifactType type) : m_type(type)
{
    const ArtifactConfig* config = ResConfigSer::getInstance()->getArtifactConfig(type);
    // The null test comes first, so a type without a row gets the same substitute picture as one
    // whose picture file is missing.
    setPicture(config && CommonHelper::isFileExist(config->name + ".png") ? config->name + ".png" : "pkq.png");
}

void ArtifactSprite::addTouchToShowDetail()
{
    TouchSpriteNode* touch = createTouchEvent({}, {}, false);
    touch->showTouchAction();
    touch->setOnShortTouchFunc([this] {
        AudioSer::getInstance()->playEffect(EffectType::confirm);
        ArtifactDetailsLayer::create(m_type)->runEnter();
    });
}
