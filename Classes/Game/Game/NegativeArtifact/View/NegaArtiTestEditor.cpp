/*
 * Builds a list with a row for each test curse and three buttons below it. Each row leaves an
 * entry in m_rows, and the buttons work through these: two change the numbers on screen, the third
 * copies them to NegaArtiTestData and closes. Until then the stored ranks stay as they were.
 */
#include "Classes/Game/Game/NegativeArtifact/View/NegaArtiTestEditor.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Widget/NumberEditor.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Game/Game/NegativeArtifact/NegaArtiTestData.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/node/Stage.h"

NegaArtiTestEditor::NegaArtiTestEditor()
{
    constexpr float menuHeight = 300;
    const Size window = stage::size();
    addCommonBackground();

    // The rows start from the ranks in NegaArtiTestData, so reopening the editor shows what was
    // last confirmed.
    const std::vector<NegaArtiPlayerHolding>& curses = NegaArtiTestData::getInstance()->getVecPlayerHolding();
    add(make<QzScrollView>(Vec2(0, menuHeight), Size(window.width, window.height - menuHeight), int(curses.size()),
                           QzScrollView::ScrollArrangeInfo{.topMargin = 200, .bottomMargin = 200, .rowSpacing = 200},
                           [&](int index) { return createRow(curses[index].negaArtiID, curses[index].rank); }));

    Node* line = m_childCreator.createChildSprite("ui_line.png", {window.width / 2, menuHeight});
    // Stretches the picture to the window's width and a height of 10, whatever its own size.
    line->setScale(scaleForWidth(line, window.width), scaleForHeight(line, 10));
    const Vec2 middle = {window.width / 2, menuHeight / 2};
    const auto confirm = [this] {
        updateData();
        runLeave();
    };
    m_childCreator.createTextButton(
        "重置", [this] { clearData(); }, middle - Vec2(400, 0));
    m_childCreator.createTextButton(
        "全选", [this] { selectAll(); }, middle);
    m_childCreator.createTextButton("确定", confirm, middle + Vec2(400, 0));
    BackKeyHelper::getInstance()->push(this, [this] { runLeave(); }); // without storing
}

Node* NegaArtiTestEditor::createRow(int curseId, int rank)
{
    const NegativeArtifactConfig* config = NegativeArtifactSystem::getInstance()->getNegativeArtifactConfig(curseId);
    const Vec2 middle = {stage::size().width / 2, 0};
    auto* row = make<BaseNode>();
    // The label's right end sits at the middle and the editor 300 to the right of it, so names of
    // different length line up.
    m_childCreator
        .createChildLabel(QzStringUtil::format("%s(%d)", config->displayName.c_str(), config->maxRank), 60, true,
                          middle, row)
        ->setAnchor({1, 0.5f});
    // The top rank is kept beside the editor so that selectAll() needs no lookup.
    m_rows.push_back(
        {curseId, config->maxRank,
         row->add(NumberEditor::create("", rank, {}, 0, config->maxRank, 1), {.at = middle + Vec2(300, 0)})});
    return row;
}

void NegaArtiTestEditor::clearData()
{
    for (const Row& row : m_rows)
        row.rank->setNumber(0);
}

void NegaArtiTestEditor::selectAll()
{
    for (const Row& row : m_rows)
        row.rank->setNumber(row.maxRank);
}

void NegaArtiTestEditor::updateData() const
{
    std::vector<NegaArtiPlayerHolding> curses;
    for (const Row& row : m_rows)
        curses.push_back({row.curseId, row.rank->getNumber()});
    // The list in memory is replaced first, because saveData() writes what it holds; a test run in
    // this session sees the new ranks without a reload.
    NegaArtiTestData::getInstance()->setVecPlayerHolding(std::move(curses));
    NegaArtiTestData::getInstance()->saveData();
}
