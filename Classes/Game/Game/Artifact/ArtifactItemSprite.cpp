/*
 * Lays out the card on its frame picture, which has to be set first because the other places are
 * reckoned from its height. The name is cut to length before the level is placed beside it. The
 * description comes last: Chinese text gets a coloured label, other text a plain one that gives
 * way to a scrolling label when it is too long.
 */
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Base/BaseScrollLabel.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

constexpr float textLeft = 350;
constexpr int textSize = 40;
constexpr Color3B gold = {254, 236, 32};

} // namespace

ArtifactItemSprite::ArtifactItemSprite(ArtifactType type, float descriptionWidth, float fullWidth) : m_type(type)
{
    // The type must have a config, as the pointer is used without a test. The board drops other
    // types before it makes cards.
    const ArtifactConfig& config = *ResConfigSer::getInstance()->getArtifactConfig(type);
    setPicture(
        QzStringUtil::format("artifact_frame_%d.png", config.level > 0 ? config.level : ArtifactConfig::s_topLevel));
    add(ArtifactSprite::create(type), {.at = {175, getHeight() / 2}, .z = 1, .scale = 0.8f});

    BaseLabel* name = m_childCreator.createChildLabel(config.displayName, 45, true, {textLeft, getHeight() - 135});
    name->setAnchor({0, 0.5f});
    name->setColor(gold);
    name->limitLength(450);

    BaseLabel* level = m_childCreator.createChildLabel(config.getLevelName(), 30, false, {0, 0});
    // Measured from the name's left end, as the description's width is. With a width of 450 and a
    // name 350 long the level starts at 380: one 60 wide ends at 440 and stays beside the name,
    // one 90 wide would end at 470 and goes above it.
    const Vec2 besideName = {name->getLength() + 30, 5 - name->getHeight() * name->getScale() / 2};
    const bool meetsPrice = besideName.x + level->getWidth() > descriptionWidth;
    level->setPosition(name->getPosition() + (meetsPrice ? Vec2(0, 25) : besideName));
    level->setAnchor({0, 0});
    level->setColor(config.getLevelColor());

    addDescription(config.getDescription(), descriptionWidth, fullWidth);
    if (m_description->getLineCount() == 3) // at the usual spacing the last would stand on the frame
        m_description->setLineHeight(textSize + 4);
}

ArtifactItemSprite* ArtifactItemSprite::create(ArtifactType type, float descriptionWidth, float fullWidth)
{
    return make<ArtifactItemSprite>(type, descriptionWidth, fullWidth);
}

void ArtifactItemSprite::addDescription(const std::string& text, float width, float fullWidth)
{
    const Place place = {.at = {textLeft, getHeight() - 195}, .anchor = {0, 1}};
    if (LanguageService::getInstance()->isChinese()) {
        m_description =
            add(EffectLabel::create(text, textSize, false, gold, {width - 20, 0}, Align::left, Align::top), place);
        return;
    }

    constexpr float moreSpacing = 2;
    // Stripped once for both labels, so that the scrolling one shows the same words.
    const std::string plain = QzStringUtil::removeBrackets(text);
    m_description =
        add(BaseLabel::create(plain, textSize, BaseLabel::NORMAL, false, {width, 0}, Align::left, Align::top), place);
    // Later lines are given as a multiple of the first: 680 / 450 is about 1.5.
    if (width < fullWidth)
        m_description->setLaterLines(fullWidth / width);
    m_description->setLineSpacing(m_description->getLineSpacing() + moreSpacing);
    if (m_description->getLineCount() <= 3)
        return;
    // Hidden but kept, because m_description is still read by the constructor and handed out by
    // getDescLabel().
    m_description->setVisible(false);
    add(BaseScrollLabel::create({textLeft, 35, fullWidth, getHeight() - 230}, plain, textSize,
                                {.lineSpacingAdd = moreSpacing,
                                 .useLineWidths = std::abs(width - fullWidth) > 1,
                                 .firstLineWidth = width,
                                 .otherLineWidth = fullWidth}));
}
