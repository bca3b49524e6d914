/*
 * Runs the presentation of an artifact from the dimmed screen to the closing callback. Both kinds
 * share the picture and the text, then part: a gain closes itself through a timed sequence, an
 * unlock waits for its button. Both ways end in complete, which calls back and removes the layer.
 */
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>

namespace {

constexpr float textWidth = 1042;

} // namespace

ArtifactGainEffect* ArtifactGainEffect::show(ArtifactType artifact, GainType type, Function<void()> onClose)
{
    runEnter();
    m_onClose = std::move(onClose);
    m_grayLayer = add(make<ColorLayer>(Color4B{0, 0, 0, 200}));
    // Added before the artifact, so that the shade does not cover it.
    if (type == UNLOCK) // over the results
        addPopupShade(this);
    showArtifact(artifact);
    if (type == UNLOCK)
        createUnlockNode();
    else
        showAction(1);
    AudioSer::getInstance()->playEffect(EffectType::artifactGained);
    return this;
}

void ArtifactGainEffect::showArtifact(ArtifactType artifact)
{
    const ArtifactConfig* config = ResConfigSer::getInstance()->getArtifactConfig(artifact);
    // Without a config the picture and text are left out, but show still sets up the closing, so
    // onClose is not lost.
    if (!config)
        return;
    const Vec2 middle = screen::center() + Vec2(0, 200);
    add(make<Sprite>(QzStringUtil::format("artifact_back_light_%d.png", config->level)), {.at = middle, .scale = 2})
        ->run(forever(rotateBy(1, 90)));
    add(ArtifactSprite::create(artifact),
        {.at = middle, .scale = config->visible ? 1.f : 2.f}); // prizes are drawn small

    BaseLabel* text =
        add(BaseLabel::create(QzStringUtil::removeBrackets(config->getDescription()), 60, Size(textWidth, 0)));
    // Placed only now because the line count is known once the label exists. Up to three lines sit
    // 300 below the picture; each further line moves the label down by 60, so five lines give 420.
    text->setPosition(middle - Vec2(0, 300 + 60 * std::max(0, text->getLineCount() - 3)));
}

void ArtifactGainEffect::createUnlockNode()
{
    registerTouchEvents(true);
    m_childCreator.createChildLabel(LanguageService::getText("解锁神器"), 80, false, screen::center() + Vec2(0, 600))
        ->limitLength(textWidth);
    m_childCreator.createTextButton(LanguageService::getText("确定"), {this, &ArtifactGainEffect::complete},
                                    screen::center() - Vec2(0, 500));
}

void ArtifactGainEffect::showAction(float seconds)
{
    // The steps run in order: the dimming goes first, then the rest fades for a quarter of a
    // second, and only then is the caller told.
    run({
        wait(seconds),
        call([this] { std::exchange(m_grayLayer, nullptr)->removeSelf(); }), // the fade would turn it black
        fadeOut(0.25f),
        call([this] { complete(); }),
    });
}

void ArtifactGainEffect::complete()
{
    // The callback is taken out of the member before it runs, so the layer no longer holds it.
    // Removal comes last, so nothing here touches the layer afterwards.
    std::exchange(m_onClose, {})();
    removeSelf();
}
