/*
 * Chooses one of two banner pictures by the length of the title and lays the text over it. The
 * choice is made once, in the constructor; setTitle later changes only the text and fits it to the
 * width kept from then.
 */
#include "Classes/Base/CommonTitleBanner.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

struct BannerLook {
    const char* picture;
    float textHeight; // above the picture's lower edge
    float scale;
    int fontSize;
    float textWidth;
};

BannerLook lookFor(const std::string& title)
{
    const bool longText = LanguageService::getInstance()->isLongTextLan();
    // The length is counted in UTF-16 units. A title of 9 takes the long banner in a language with
    // short texts but the short one in a language with long texts, where 14 still fits.
    if (QzStringUtil::getStringUTF16Length(title) > (longText ? 14 : 8))
        return {"ui_common_title_bg_long.png", 248, 0.8f, longText ? 54 : 48, 624};
    return {"ui_common_title_bg.png", 170, 1, 60, 480};
}

} // namespace

CommonTitleBanner::CommonTitleBanner(const std::string& title)
{
    const BannerLook look = lookFor(title);
    BaseSprite* banner = add(BaseSprite::create(look.picture), {.scale = look.scale});
    // The ratio of text height to picture height serves as the anchor, which puts the text's place
    // on the origin: 170 in a picture 340 high gives 0.5.
    banner->setAnchor({0.5f, scaleForHeight(banner, look.textHeight)});
    m_halfWidth = banner->getWidth() * look.scale / 2;
    m_titleLabel = m_childCreator.createChildLabel(title, look.fontSize, true, {0, 0});
    m_textWidth = look.textWidth;
    // Comes last because it uses both the label and m_textWidth.
    setTitle(title);
}

void CommonTitleBanner::setTitle(const std::string& title)
{
    m_titleLabel->setText(title);
    m_titleLabel->limitLength(m_textWidth);
}
