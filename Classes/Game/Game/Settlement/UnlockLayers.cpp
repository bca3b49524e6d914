/*
 * Builds the full page that presents one newly unlocked artifact or skill. The base constructor
 * lays down what both kinds share: the background, the turning light, the heading and the button.
 * A subclass then looks up its config and hands icon and texts to present(). The button runs the
 * stored callback and then leaves, so the callback has to be set before the page can be touched.
 */
#include "Classes/Game/Game/Settlement/UnlockLayers.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

Vec2 aboveMiddle(float height) { return screen::center() + Vec2(0, height); }

} // namespace

UnlcokObjectLayer::UnlcokObjectLayer()
{
    addBackgroundWithFilename("unlock_af_bg.png");
    Node* light = add(BaseSprite::create("com_rotate_light.png"), {.at = aboveMiddle(0), .scale = 5});
    light->setOpacity(110); // the texts stand on its brightest part
    light->run(forever(rotateBy(1, 90)));
    add(BaseLabel::create(LanguageService::getText("您获得了"), 120, BaseLabel::TITLE, true), {.at = aboveMiddle(500)})
        ->limitLength(screen::designWidth - 100);
    // Reads m_onOK at the press and keeps no copy of it, so a callback that is set after
    // construction still counts.
    const auto confirm = [this] {
        m_onOK();
        runLeave();
    };
    m_childCreator.createTextButton(LanguageService::getText("确定"), confirm, aboveMiddle(-700),
                                    QzCommonButton::YELLOW, 80);
}

// The note comes in untranslated and is looked up here, while name and description are not. The
// middle part hangs on the screen's centre: icon above, name, description, then the note on its
// plate.
void UnlcokObjectLayer::present(Node* icon, const std::string& name, const std::string& description, const char* note)
{
    add(icon, {.at = aboveMiddle(200)});
    m_childCreator.createChildLabel(name, 100, true, aboveMiddle(-30))->limitLength(screen::designWidth - 100);
    add(BaseLabel::create(QzStringUtil::removeBrackets(description), 45, BaseLabel::TEXT, true,
                          {screen::center().x + 300, 0}),
        {.at = aboveMiddle(-210)})
        ->limitLineNumber(3);
    const Node* plate = m_childCreator.createChildSprite("common_tips_bg.png", aboveMiddle(-430));
    m_childCreator.createChildLabel(LanguageService::getText(note), 45, false, plate->getPosition())
        ->limitLength(plate->getWidth() - 60);
}

UnlockArtifactLayer::UnlockArtifactLayer(ArtifactType type)
{
    // Without a config nothing is presented, but the heading and the button are there already, so
    // the page can still be closed.
    const ArtifactConfig* config = ResConfigSer::getInstance()->getArtifactConfig(type);
    if (expect(config))
        present(ArtifactSprite::create(type), config->displayName, config->getDescription(),
                "解锁的神器会在未来的游戏中出现");
}

UnlockSkillLayer::UnlockSkillLayer(SkillType type)
{
    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(type);
    if (expect(config))
        present(SkillLogo::create(type, 1, false), config->displayName, config->baseDescription,
                "解锁的法术会在未来的游戏中出现");
}
