#include "tools/robot/Phone.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Application.h"
#include "engine/app/Host.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/picture/Image.h"
#include "engine/test/TestStage.h"
#include "host/Display.h"
#include "host/GlGraphics.h"
#include "tools/robot/Outside.h"
#include <filesystem>
#include <optional>

namespace fs = std::filesystem;

namespace robot {
namespace {

constexpr Size window = {540, 960};
constexpr int english = 0;
// In milliseconds. It is 64 bits wide because start() multiplies it by up to 3649, far beyond the
// range of an int.
constexpr std::int64_t day = 24 * 60 * 60 * 1000;

// The engine's log is for what has gone wrong. The game marks its few mere remarks, and the developer's trace.
int countComplaintsIn(std::string_view log)
{
    int count = 0;
    // Each line must end with a newline: without one, find() gives npos, npos + 1 wraps to 0 and
    // nothing would be removed.
    while (!log.empty()) {
        count += !log.starts_with(LogUtil::tag) && !log.starts_with("##");
        log.remove_prefix(log.find('\n') + 1);
    }
    return count;
}

// The settings "saved.NUMBER" prepare the numbered values of the saved data.
void prepareSavedData(const TextMap<std::string>& settings)
{
    constexpr std::string_view prefix = "saved.";
    // "saved.5" with the value "2" sets value 5 to 2. A number that cannot be read makes std::stoi
    // throw.
    for (const auto& [name, value] : settings)
        if (name.starts_with(prefix))
            LocalDataSer::getInstance()->setValue(LocalDataType(std::stoi(name.substr(prefix.size()))),
                                                  std::stoi(value));
}

// A cloak or book that was never bought gives nothing.
void ownChosenItems(const TextMap<std::string>& settings)
{
    // Finds the item that a setting chooses and gives it the rank from "rank", or 1 without that
    // setting. If there is no such choice, the null item skips the step.
    const auto own = [&](const char* choice, auto findItem) {
        const auto index = settings.find(choice), rank = settings.find("rank");
        if (ShopItemInfoBase* item = index == settings.end() ? nullptr : findItem(std::stoi(index->second)))
            item->setRank(rank == settings.end() ? 1 : std::stoi(rank->second));
    };
    // prepareSavedData() has stored the same two settings as the choice; here the chosen items get
    // their rank.
    own("saved.5", [](int index) { return PlayerSkinInfoSer::getInstance()->getPlayerSkinInfo(index); });
    own("saved.6", [](int index) { return PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfo(index); });
}

fs::path makeFreshFolder()
{
    // mkdtemp() writes the unique name over the six X in place, so the path has to be a string
    // that can be changed.
    std::string path = fs::temp_directory_path() / "robot-XXXXXX";
    if (!mkdtemp(path.data()))
        throw std::system_error(errno, std::generic_category(), path);
    return path;
}

} // namespace

// The constructor fills the first three members by position, so they must stay first and in this
// order. Members are destroyed from the last to the first, so the graphics go before the display
// they were made with.
struct Phone::Inside {
    Screen screen;
    int seed;
    TextMap<std::string> settings;
    fs::path folder = makeFreshFolder();
    int lives = 0; // of the game; each has a folder of its own for the saved data
    int complaints = 0;
    // How much of the present stage's log frame() has already counted.
    std::size_t logRead = 0;

    std::unique_ptr<Display> display;
    std::optional<GlGraphics> graphics;
    GlancingGraphics noScreen;
    MuteSpeaker speaker;
    DeadNet net;
    // Made anew for each life, so that no pending advertisement or frame count outlives a restart.
    std::optional<Advertiser> java;
    std::unique_ptr<Application> game;
    std::optional<TestStage> stage;

    fs::path dataFolder(int life) const { return folder / std::to_string(life); }
};

Phone::Phone(Screen screen, int seed, TextMap<std::string> settings)
    : m_inside(new Inside{screen, seed, std::move(settings)})
{
    if (screen != Screen::none) {
        std::string problem;
        m_inside->display = Display::open({.size = window, .offScreen = true}, problem);
        if (!m_inside->display)
            throw std::runtime_error("cannot draw off screen: " + problem);
        // Without Screen::full the window is filled only while savePicture() draws.
        m_inside->graphics.emplace(*m_inside->display).setFillsWindow(screen == Screen::full);
    }
    // The hook is static, hence shared by the whole program. It is set before start() so that
    // faults during the launch are reported too. Only the format arrives here, without its
    // arguments.
    LogUtil::s_onFault = [](const char* format) { writeLog("The game reports: %s", format); };
    start();
}

Phone::~Phone()
{
    // The stage was given a save file inside the folder, so it has to go before the folder does.
    m_inside->stage.reset();
    LogUtil::s_onFault = nullptr;
    TestData::reset();
    // With an error code remove_all() reports a failure instead of throwing, which a destructor
    // must not do.
    std::error_code ignored;
    fs::remove_all(m_inside->folder, ignored);
}

void Phone::start()
{
    Inside& in = *m_inside;
    // The first life is number 1. After a restart the folder already exists with the copied files,
    // and create_directory() accepts that.
    const fs::path data = in.dataFolder(++in.lives);
    fs::create_directory(data);
    // The new stage has a log of its own. An old offset beyond its end would make substr() throw
    // in frame().
    in.logRead = 0;
    Graphics* graphics = &in.noScreen;
    if (in.graphics)
        graphics = &*in.graphics;
    in.stage.emplace(TestStage::Options{
        .window = window,
        .machine = {graphics, &in.speaker, &in.net, &in.java.emplace()},
        .assetFolder = ASSET_FOLDER,
        .storeFile = data / "save.db",
        .language = english,
        .settings = in.settings,
    });
    // The remainder is taken first: seeds 3 and 3653 both move the clock three days ahead.
    wallclock::followFrames(wallclock::milliseconds() + in.seed % 3650 * day); // each day has its own challenge
    RandUtil::seed(unsigned(in.seed));
    // Later lives begin with copied data; preparing it again would overwrite what the game has
    // saved since.
    if (in.lives == 1)
        prepareSavedData(in.settings);
    in.game = createApplication();
    in.game->onLaunch();
    if (in.lives == 1)
        ownChosenItems(in.settings); // the launch tells where the tables are
}

void Phone::killAndRestart()
{
    Inside& in = *m_inside;
    // Copied before the stage goes, so that anything written while it is taken down lands in the
    // old folder alone. The number of lives still names the old life here; start() raises it.
    fs::copy(in.dataFolder(in.lives), in.dataFolder(in.lives + 1)); // the files as they are at this moment
    in.stage.reset();
    start();
}

void Phone::frame()
{
    Inside& in = *m_inside;
    in.stage->frames(1);
    const std::string_view log = in.stage->log();
    // exchange() hands out the old offset and stores the new one: with 100 characters read and 160
    // in the log, only the last 60 are counted.
    in.complaints += countComplaintsIn(log.substr(std::exchange(in.logRead, log.size())));
}

void Phone::savePicture(const std::string& file)
{
    // Throws if the phone was made with Screen::none, which has no graphics.
    GlGraphics& graphics = m_inside->graphics.value();
    // One redraw with the window filled gives the pixels; then the setting goes back to what the
    // constructor chose.
    graphics.setFillsWindow(true);
    host::redraw();
    graphics.setFillsWindow(m_inside->screen == Screen::full);

    std::vector<std::uint8_t> rgba = graphics.read(0);
    // Four bytes make a pixel, with alpha as the last, so the indices are 3, 7, 11 and so on.
    for (std::size_t alpha = 3; alpha < rgba.size(); alpha += 4)
        rgba[alpha] = 255; // a screen has nothing behind it
    if (!savePng(file, rgba, int(window.width), int(window.height)))
        throw std::runtime_error("cannot save the picture " + file);
}

int Phone::countComplaints() const { return m_inside->complaints; }

} // namespace robot
