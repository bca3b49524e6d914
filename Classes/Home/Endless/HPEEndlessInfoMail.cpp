/*
 * Shows a letter in a dialog: a heading, a text that scrolls and a signature with a seal. All
 * parts hang on one scaled node and are placed by their distance from the paper's upper edge, so
 * moving the paper moves them together. The edition decides the text and who signs.
 */
#include "Classes/Home/Endless/HPEEndlessInfoMail.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseScrollLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Home/Endless/BwMailManager.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"

namespace {

constexpr Color3B ink = {145, 98, 80};
constexpr float letterScale = 1.15f;
constexpr float textWidth = 600;
constexpr int textSize = 30;

std::string getTips()
{
    // This text is used as it stands, whatever the language; the tips from BwMailManager follow
    // the current one.
    if (!GameDefineData::isBrastow())
        return "1.这里的甜品们对你充满了恶意，每通过一个阶段，获得一个随机诅咒。\n"
               "2.兔老板的酒吧只营业至90层。\n"
               "3.神器和法术书在90层之后也不再出现，再往后就要靠你自己啦！\n"
               "4.法术书现在有10个格子，请尽情互相伤害！\n"
               "5.法阵与宝石提供属性加成，宝石最高可以升至6级。\n"
               "6.适度游戏提神醒脑，过度放纵伤肝伤肾。";
    std::string text;
    // The break goes before each tip but the first, so the text neither starts nor ends with an
    // empty line of its own.
    for (const std::string& tip : BwMailManager::getInstance()->getVecMailTips())
        text += (text.empty() ? "" : "\n") + tip;
    return text;
}

} // namespace

HPEEndlessInfoMail::HPEEndlessInfoMail()
{
    AudioSer::getInstance()->playEffect(EffectType::envelopeOpened);
    addGrayLayer();
    m_letter = add(make<Node>(), {.at = screen::center(), .scale = letterScale});

    const Node* paper = m_letter->add(make<Sprite>("home_endless_mail_board.png"), {.at = {0, 100}, .scale = 2});
    const Size size = paper->getSize() * paper->getScale();
    const float top = paper->getY() + size.height / 2;
    // The size so far is in the letter's units, so the letter's scale is applied once more to
    // match the world position.
    createTouchEmptyToClose(paper->getWorldPosition(), size * letterScale);

    createHeading(top - 140);
    // The window ends at top - 210, which is 70 below the heading's middle; the signature starts
    // 50 under it.
    createScrollText({-textWidth / 2, top - 800, textWidth, 590});
    createSignature(top - 850);
}

void HPEEndlessInfoMail::createHeading(float y)
{
    auto* heading =
        m_letter->add(BaseLabel::create(LanguageService::getText("甜心公告"), 60, Size(550, 0)), {.at = {0, y}});
    heading->setColor(ink);
    // A heading that still needs two lines is shrunk by a further fifth, on top of any scale it
    // already has.
    heading->limitLineNumber(2);
    if (heading->getLineCount() > 1)
        heading->setScale(0.8f * heading->getScale());
}

void HPEEndlessInfoMail::createScrollText(const Rect& window)
{
    m_letter->add(BaseScrollLabel::create(window, getTips(), textSize, {.margin = 20, .lineSpacingAdd = 10}))
        ->getTextLabel()
        ->setColor(ink);
}

void HPEEndlessInfoMail::createSignature(float y)
{
    const auto addLine = [this](const char* text, Vec2 point, float anchorX) {
        BaseLabel* line = BaseLabel::create(LanguageService::getText(text), textSize);
        line->setColor(ink);
        return m_letter->add(line, {.at = point, .anchor = {anchorX, 0.5f}});
    };
    const bool brastow = GameDefineData::isBrastow();
    addLine(brastow ? "感恩！" : "祝各位好运", {-textWidth / 2, y}, 0);
    const Node* name = addLine(brastow ? "Halvenor运营团队" : "甜品公司", {textWidth / 2, y - 70}, 1);

    // The name ends at x 300, so its left edge is 300 minus its width. At a width of 150 the seal
    // stays at 70; at 200 it moves to 300 - 200 - 70 = 30.
    const float sealX = std::min(70.f, name->getX() - name->getWidth() - 70); // clear of a long name
    m_letter->add(make<Sprite>("home_endless_mail_sign.png"), {.at = {sealX, y - 90}});
}
