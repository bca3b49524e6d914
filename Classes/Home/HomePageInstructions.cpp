/*
 * Builds two scroll lists, one for skills and one for artifacts, and shows one of them at a time.
 * The constructor measures m_content once, and the tabs, the board, the lists and the title are
 * placed from it. Both lists are built up front; a tap on a tab goes through the check box group
 * to showBook, which switches their visibility and the title.
 */
#include "Classes/Home/HomePageInstructions.h"
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/CommonTitleBanner.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/QzCheckBoxGroup.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"

namespace {

// The values are also the indices that the check box group reports, so their order must be that of
// the tabs in initSelector.
enum Book { skills, artifacts };

std::string titleOf(int book) { return LanguageService::getText(book == skills ? "法术全书" : "神器全书"); }

QzScrollView::ScrollArrangeInfo arrangeIn(const Rect& content, float topMargin)
{
    constexpr int columns = 4;
    constexpr float sideMargin = 150;
    // The columns fill the width between the side margins: for a content width of 1005 the spacing
    // is (1005 - 300) / 3 = 235, which puts them at x 150, 385, 620 and 855, the last one 150 from
    // the right edge.
    return {
        .columns = columns,
        .firstColumnX = sideMargin,
        .topMargin = topMargin,
        .bottomMargin = screen::isTall() ? 470.f : 380.f,
        .columnSpacing = (content.size.width - 2 * sideMargin) / (columns - 1),
        .rowSpacing = 300,
    };
}

Node* createSkillLogo(SkillType type)
{
    SkillLogo* card = SkillLogo::create(type, 1, false);
    card->addTouchToShowDetail();
    return card;
}

Node* createArtifactSprite(ArtifactType type)
{
    ArtifactSprite* icon = ArtifactSprite::create(type);
    icon->setScale(0.75f);
    if (LocalDataSer::getInstance()->isArtifactUnlocked(type)) {
        icon->addTouchToShowDetail();
        return icon;
    }
    // From here on the artifact is locked: a tap gets a toast in place of the details.
    icon->setColor({100, 100, 100});
    icon->add(make<Sprite>("common_lock.png"), {.at = icon->getSize() / 2});
    icon->add(
        TouchSpriteNode::create(icon, [] { ToastUtil::showToastCenter(LanguageService::getText("该神器尚未解锁")); }));
    return icon;
}

} // namespace

HomePageInstructions::HomePageInstructions()
    : m_content(screen::center().x - screen::designWidth / 2 + 142, 0, 1005,
                stage::size().height - (screen::isTall() ? 405 : 315))
{
    add(HatBackground::createWithCommonBgColor(), {.z = backgroundZ});
    createTitle(titleOf(skills), {m_content.midX(), m_content.maxY() + 110})->setZ(10);
    initSelector();
    initContentBoard();
    initSkillLogos();
    initArtifactLogos();
    // Must come last, since it uses both book pointers, which have no value until the two init
    // methods above have set them.
    showBook(skills);
}

void HomePageInstructions::initSelector()
{
    const auto tabAt = [this](float belowTop, const char* icon) {
        const Vec2 point = {m_content.minX() - 55, m_content.maxY() - belowTop};
        add(make<Sprite>(icon), {.at = point, .z = 1});
        return QzCheckBoxGroup::ItemInfo{"home_instro_box_on.png", "home_instro_box_off.png", point};
    };
    const auto onChoice = [this](int book) {
        LogUtil::log("##box index:%d", book);
        showBook(book);
    };
    add(QzCheckBoxGroup::create({tabAt(213, "home_instro_icon_skill.png"), tabAt(555, "home_instro_icon_artifact.png")},
                                onChoice));
}

void HomePageInstructions::initContentBoard()
{
    const auto [width, height] = m_content.size;
    Node* ground = add(make<Sprite>("ui_line.png"), {.at = m_content.center()});
    ground->setScale(scaleForWidth(ground, width), scaleForHeight(ground, height));
    ground->setColor({40, 37, 65});
    add(make<Sprite>("home_instro_light.png"), {.at = m_content.center(), .scale = 2})->setBlend(Blend::brighten);

    // Its lower edge lies 20 below the top of the content, and z 5 keeps it over the lists, so
    // that rows scrolled up pass behind it.
    Node* head = add(make<Sprite>("home_shelf.png"),
                     {.at = {m_content.midX(), m_content.maxY() - 20}, .z = 5, .anchor = {0.5f, 0}});
    head->setScale(scaleForWidth(head, width + 2), 1);
}

void HomePageInstructions::initSkillLogos()
{
    const std::vector<SkillType>& types = ResConfigSer::getInstance()->getAllNormalSkillTypes();
    m_skillBook = add(make<QzScrollView>(m_content.origin, m_content.size, int(types.size()), arrangeIn(m_content, 180),
                                         [&](int index) { return createSkillLogo(types[index]); }));
}

void HomePageInstructions::initArtifactLogos()
{
    const ResConfigSer* tables = ResConfigSer::getInstance();
    std::vector<ArtifactType> types;
    QzScrollView::SegmentInfo levels;
    // Strings the artifacts of all levels into one list, with a segment for each level that has
    // any. Levels of 3, 0 and 5 artifacts give 8 entries and the counts 3 and 5, so index 3 starts
    // the second segment. The counts must add up to types.size().
    for (int level = 1; level <= ArtifactConfig::s_topLevel; ++level) {
        const std::vector<ArtifactType>& ofLevel = tables->getArtifactTypesWithLevel(level);
        // An empty level has no first artifact to take a name and a colour from.
        if (ofLevel.empty())
            continue;
        types.insert(types.end(), ofLevel.begin(), ofLevel.end());
        const ArtifactConfig* first = tables->getArtifactConfig(ofLevel.front());
        levels.counts.push_back(int(ofLevel.size()));
        levels.texts.push_back(first->getLevelName());
        levels.colors.push_back(first->getLevelColor());
    }
    m_artifactBook = add(make<QzScrollView>(
        m_content.origin, m_content.size, int(types.size()), arrangeIn(m_content, 100),
        [&](int index) { return createArtifactSprite(types[index]); }, std::move(levels)));
}

void HomePageInstructions::showBook(int book)
{
    m_skillBook->setVisible(book == skills);
    m_artifactBook->setVisible(book == artifacts);
    m_titleLabel->setText(titleOf(book));
    m_titleLabel->limitLength(450);
}
