/*
 * Gives developers one page on which to set up and start a test run. The room field, the numbers
 * and the switches write to shared test data and managers as they are changed, so there is no step
 * of saving, and startTestRun finds everything in place. Starting a run and opening all modes both
 * pass through the home layer's acceptStart, the same lock that normal runs use, so just one of
 * them can leave the scene.
 */
#include "Classes/Home/HomePageDevConfig.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Base/Widget/NumberEditor.h"
#include "Classes/Game/Game/NegativeArtifact/View/NegaArtiTestEditor.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/SkillStrategyManager.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/Settings/SettingSwitch.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Test/TestRunData.h"
#include "Classes/Test/TestSelectionEditor.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"

using screen::bandPoint;

namespace {

constexpr float columnSpacing = 390;

// Each caption goes with the address of a static flag. initSwitches walks this table, so a new row
// is all that a further switch needs.
constexpr std::pair<const char*, bool*> switches[] = {
    {"No damage", &TestData::s_disableHurtPlayer},      {"Hold fire", &TestData::s_disablePlayerBarrage},
    {"Weak enemies", &TestData::s_testingMinEnemyHP},   {"Idle enemies", &TestData::s_disableEnemyLoop},
    {"Attacks in order", &TestData::s_bossLoopInOrder},
};

TestGuankiaData& chosenRooms() { return *GameRoot::getInstance()->getTestGuankiaData(); }

bool acceptStart()
{
    HomeLayer* home = HomeLayer::instanceHomeLayer;
    // Without a home layer the answer is no, and nothing starts.
    return home && home->acceptStart();
}

void startTestRun()
{
    // Checked before acceptStart, because the lock is not given back: a wrong number found after
    // it would leave this home scene unable to start anything. The first unknown room ends the
    // attempt, and an empty list passes.
    for (const int id : chosenRooms().getGuankiaIDs())
        if (!GuankiaInfoSer::getInstance()->getGuankiaInfo(id))
            return ToastUtil::showToastCenter(QzStringUtil::format("There is no room %d", id));
    if (!acceptStart())
        return;
    CommonData::getInstance()->setGameType(GameType::test);
    GameRoot::getInstance()->startGameForTest();
}

void openAllModes()
{
    // Takes the same lock, so no run can start while the scene is being replaced. The new home
    // layer begins with a lock of its own.
    if (!acceptStart())
        return;
    LocalDataSer::getInstance()->setValue(LocalDataType::endlessUnlocked, 1);
    LocalDataSer::getInstance()->setValue(LocalDataType::dayChallengeUnlocked, 1);
    AppRoot::getInstance()->gotoScene(SceneType::home); // whose pages read the locks as they are made
}

} // namespace

HomePageDevConfig::HomePageDevConfig()
{
    addCommonBackground();
    createTitle("Test run", bandPoint(0, 2040));
    initRoomList();
    initEditorButtons();
    initNumbers();
    initSwitches();
    m_childCreator.createTextButton("Open all modes", [] { openAllModes(); }, bandPoint(-280, 370),
                                    QzCommonButton::PURPLE, 50, {500, 170});
    m_childCreator.createTextButton(
        LanguageService::getText("开始"), [] { startTestRun(); }, bandPoint(280, 370));
}

void HomePageDevConfig::initRoomList()
{
    m_childCreator.createChildLabel("Rooms, played round and round", 50, true, bandPoint(0, 1830));
    std::string ids;
    // Rooms 3 and 550 become "3 550", a form that the field's own parsing below can read back.
    for (const int id : chosenRooms().getGuankiaIDs())
        ids += (ids.empty() ? "" : " ") + std::to_string(id);
    BaseTextField* field =
        add(BaseTextField::create(ids, {1100, 110}, "such as 3 550; none: from 601 on"), {.at = bandPoint(0, 1720)});
    // Also as the keyboard closes: going back to the text that it opened on counts as no change.
    const auto store = [field] {
        // Replaces the whole list at each change, splitting at spaces and commas alike.
        chosenRooms().setGuankiaIDs(QzStringUtil::cutStringToVectorInt(field->getText(), " ,"));
    };
    field->setOnTextChangedFunc(store);
    field->setOnDetachFunc(store);
}

void HomePageDevConfig::initEditorButtons()
{
    // Columns -1, 0 and 1 lie 390 to the left, in the middle and 390 to the right.
    const auto addButton = [this](const char* text, int column, Function<void(Object*)> open) {
        m_childCreator.createTextButton(text, std::move(open), bandPoint(column * columnSpacing, 1530),
                                        QzCommonButton::PURPLE, 55, {360, 150});
    };
    addButton("Skills", -1, [] { make<TestSkillEditor>()->runEnter(); });
    addButton("Artifacts", 0, [] { make<TestArtifactEditor>()->runEnter(); });
    addButton("Curses", 1, [] { make<NegaArtiTestEditor>()->runEnter(); });
}

void HomePageDevConfig::initNumbers()
{
    // The editor counts in whole steps while TestData keeps a float, hence a cast each way.
    const auto setHP = [](int factor) { TestData::s_testingMultEnermyHP = float(factor); };
    add(NumberEditor::create("Enemy HP times", int(TestData::s_testingMultEnermyHP), setHP, 1, 50, 1),
        {.at = bandPoint(170, 1340)});

    SkillStrategyManager* strategies = SkillStrategyManager::getInstance();
    const auto nameOfCurrent = [strategies] { return LanguageService::getText(strategies->getCurStrategyInfo().name); };
    BaseLabel* name = m_childCreator.createChildLabel("", 40, true, bandPoint(500, 1190));
    const auto choose = [=](int index) {
        // Must come first, since nameOfCurrent asks the manager for the strategy that is current
        // by then.
        strategies->setCurrentIndex(index);
        name->setText(index == 0 ? "" : nameOfCurrent());
        // Needed after each change of text, as the names differ in length.
        name->limitLength(190);
    };
    // Called once by hand to fill the label, which is made empty; the index it sets is the one
    // already in force.
    choose(strategies->getCurrentIndex());
    // Index 0 shows no name, and the highest is one below the count: six strategies give 0 to 5.
    add(NumberEditor::create("Favoured strategy", strategies->getCurrentIndex(), choose, 0,
                             strategies->getStrategyCount() - 1, 1),
        {.at = bandPoint(170, 1190)});
}

void HomePageDevConfig::initSwitches()
{
    int place = 0;
    const auto addSwitch = [&](const char* caption, bool on, Function<void(bool)> onChange) {
        add(make<SettingSwitch>(caption, on, std::move(onChange)),
            {.at = bandPoint((place % 3 - 1) * columnSpacing, 910 - 250 * (place / 3)), .scale = 0.75f});
        ++place;
    };
    // The pointer is copied into the function under its own name, because the loop's binding is
    // gone by the time the switch is used.
    for (const auto& [caption, value] : switches)
        addSwitch(caption, *value, [value = value](bool on) { *value = on; });
    CommonData* game = CommonData::getInstance();
    // With five rows in the table this one has place 5: 5 % 3 - 1 is 1 and 5 / 3 is 1, so it
    // stands in the right column of the second row, at height 660.
    addSwitch("Artifacts in chests", game->getDrawToGetTestingArtifact(),
              [game](bool on) { game->setDrawToGetTestingArtifact(on); });
}
