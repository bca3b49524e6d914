/*
 * Builds a scrolling grid of pictures whose taps change a stored choice. A subclass constructor
 * makes one picture for each table entry and hands them to initGrid. A tap then calls onTap, which
 * writes the choice, and refresh, which reads it back through refreshItem and tints the pictures.
 * A picture's index is also its index in the table's list, so both must keep the same order.
 */
#include "Classes/Test/TestSelectionEditor.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/SkillInfo.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestRunData.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

TestSkillData& chosenSkills() { return *GameRoot::getInstance()->getTestSkillData(); }
TestArtifactData& chosenArtifacts() { return *GameRoot::getInstance()->getTestArtifactData(); }

SkillType skillAt(int index) { return ResConfigSer::getInstance()->getAllNormalSkillTypes()[index]; }
ArtifactType artifactAt(int index) { return ResConfigSer::getInstance()->getAllArtifactTypes()[index]; }

} // namespace

// Has to be called from the subclass constructor, after the items are made. It ends in refresh,
// which calls the pure virtual refreshItem, so the base constructor would be too early.
void TestSelectionEditor::initGrid(const std::string& hint, std::vector<BaseSprite*> items, int columns,
                                   float rowSpacing)
{
    constexpr float menuHeight = 340;
    const auto [width, height] = stage::size();
    m_items = std::move(items);
    addCommonBackground();

    // The extra 0.2 evens out the margins: with 4 columns the width is 4.2 spacings, the columns
    // stand at 0.6, 1.6, 2.6 and 3.6, and 0.6 is left on either side.
    const float columnSpacing = width / (columns + 0.2f);
    const QzScrollView::ScrollArrangeInfo arrangement = {
        .columns = columns,
        .firstColumnX = 0.6f * columnSpacing,
        .topMargin = 240,
        .bottomMargin = 220,
        .columnSpacing = columnSpacing,
        .rowSpacing = rowSpacing,
    };
    // The tap handler copies the index, because it runs long after this function has returned.
    const auto makeTouchable = [this](int index) {
        m_items[index]->add(TouchSpriteNode::create(m_items[index], [this, index] {
            onTap(index);
            refresh();
        }));
        return m_items[index];
    };
    add(make<QzScrollView>(Vec2(0, menuHeight), Size(width, height - menuHeight), int(m_items.size()), arrangement,
                           makeTouchable));

    // clearData only empties the stored choice, so the grid must be tinted again, as after a tap.
    const auto clear = [this] {
        clearData();
        refresh();
    };
    const auto close = [this] { runLeave(); };
    m_childCreator.createChildLabel(hint, 42, true, {width / 2, menuHeight - 55});
    m_childCreator.createTextButton("Clear", clear, {width / 2 - 250, 130}, QzCommonButton::RED);
    m_childCreator.createTextButton("Done", close, {width / 2 + 250, 130}, QzCommonButton::GREEN);
    // The back key does the same as Done. There is nothing to confirm or undo, since the taps are
    // already stored.
    BackKeyHelper::getInstance()->push(this, close);
    refresh();
}

// Repaints the whole grid from the stored choice, so no item needs a flag of its own that could
// drift from it.
void TestSelectionEditor::refresh()
{
    for (int index = 0; index < std::ssize(m_items); ++index) {
        const Color3B tint = refreshItem(index) ? Color3B{255, 255, 255} : Color3B{105, 105, 105};
        m_items[index]->setColor(tint);
        // The parts are tinted one by one along with the item, so that a picture made of several
        // darkens as a whole.
        for (Node* part : m_items[index]->getChildren())
            if (!dynamic_cast<Label*>(part)) // its name stays readable
                part->setColor(tint);
    }
}

TestSkillEditor::TestSkillEditor()
{
    std::vector<BaseSprite*> cards;
    for (const SkillType type : ResConfigSer::getInstance()->getAllNormalSkillTypes()) {
        SkillLogo* card = SkillLogo::create(type, 1, false);
        card->addNameLabel(true);
        cards.push_back(card);
    }
    initGrid("Each tap adds a star", std::move(cards), 4, 390);
}

// Changes a copy of the list and stores it whole. The size check concerns only a skill that is not
// held yet, so with a full bag the held ones can still be raised or taken out.
void TestSkillEditor::onTap(int index)
{
    std::vector<TestSkillData::Skill> skills = chosenSkills().getSkills();
    const auto held = std::ranges::find(skills, skillAt(index), &TestSkillData::Skill::type);
    if (held == skills.end() && skills.size() >= TestSkillData::s_bagSize)
        return ToastUtil::showToastCenter("The bag is full");
    if (held == skills.end())
        skills.push_back({skillAt(index), 1});
    else if (++held->rank > SkillInfo::s_topRank)
        skills.erase(held);
    chosenSkills().setSkills(std::move(skills));
}

void TestSkillEditor::clearData() { chosenSkills().setSkills({}); }

// Also brings the stars in line with the stored rank. A card that is not chosen goes back to one
// star, so a skill that was taken out does not keep its old rank on show.
bool TestSkillEditor::refreshItem(int index)
{
    const std::vector<TestSkillData::Skill>& skills = chosenSkills().getSkills();
    const auto held = std::ranges::find(skills, skillAt(index), &TestSkillData::Skill::type);
    // The cast holds because the constructor puts nothing but SkillLogo cards into m_items.
    static_cast<SkillLogo*>(m_items[index])->setStar(held == skills.end() ? 1 : held->rank);
    return held != skills.end();
}

TestArtifactEditor::TestArtifactEditor()
{
    const ResConfigSer* tables = ResConfigSer::getInstance();
    std::vector<BaseSprite*> icons;
    for (const ArtifactType type : tables->getAllArtifactTypes()) {
        BaseSprite* icon = icons.emplace_back(ArtifactSprite::create(type));
        icon->setScale(0.65f);
        // The label hangs from its top middle just below the icon, so a second line grows
        // downwards and not over the picture.
        icon->add(BaseLabel::create(tables->getArtifactConfig(type)->displayName, 46, Size(340, 0), true),
                  {.at = {icon->getWidth() / 2, -5}, .anchor = {0.5f, 1}})
            ->limitLineNumber(2);
    }
    initGrid("A tap takes it or puts it back", std::move(icons), 5, 280);
}

void TestArtifactEditor::onTap(int index)
{
    std::set<ArtifactType> types = chosenArtifacts().getArtifactTypes();
    // erase answers how many it removed; 0 means the artifact was not chosen, so this tap adds it.
    if (!types.erase(artifactAt(index)))
        types.insert(artifactAt(index));
    chosenArtifacts().setArtifactTypes(std::move(types));
}

void TestArtifactEditor::clearData() { chosenArtifacts().setArtifactTypes({}); }

bool TestArtifactEditor::refreshItem(int index)
{
    return chosenArtifacts().getArtifactTypes().contains(artifactAt(index));
}
