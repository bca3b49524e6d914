/*
 * Starts the program: reads the options, opens the display, claims the data folder, gathers the
 * setup and plays. Each step that fails ends the program with a message before the game has begun.
 * The order matters, since the display needs to know the game's buffers, and the settings file may
 * be read only from a folder that this process has claimed. The objects in main outlive play, so
 * the folder stays locked until the game has stopped.
 */
#include "engine/app/Application.h"
#include "engine/app/Host.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "host/CurlNet.h"
#include "host/Display.h"
#include "host/GlGraphics.h"
#include "host/JavaMachine.h"
#include "host/Mixer.h"
#include "host/OffScreenRun.h"
#include "host/Options.h"
#include "host/SoundDevice.h"
#include "host/WindowRun.h"
#include "host/server/LocalServer.h"
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

void tell(const std::string& message) { std::fprintf(stderr, "sugarspell: %s\n", message.c_str()); }

int fail(const std::string& message)
{
    tell(message);
    return EXIT_FAILURE;
}

void alert(Display& display, const std::string& message)
{
    tell(message);
    display.alert(message);
}

// The empty last part adds a separator, so callers can append a file name directly: "../data" seen
// from /home/u/game becomes "/home/u/data/".
std::string asFolder(const fs::path& path) { return (fs::absolute(path) / "").lexically_normal(); }

// Linux links this to the running program, so the result does not depend on the working directory.
fs::path programFolder() { return fs::read_symlink("/proc/self/exe").parent_path(); }

// The folder of the saved data, for this process alone: two games would overwrite each other's progress.
// Without a path it is a fresh one that goes with the object.
class DataFolder {
public:
    explicit DataFolder(std::string path) : m_isFresh(path.empty())
    {
        std::error_code failure; // shows when the folder is opened
        // mkdtemp writes the name it chose over the X's in the string itself.
        if (m_isFresh)
            mkdtemp((path = fs::temp_directory_path(failure) / "sugarspell-XXXXXX").data());
        m_path = asFolder(path);
        fs::create_directories(m_path, failure);
        // The folder itself carries the lock, so no lock file is needed. Without O_CLOEXEC a
        // program started by the game would inherit the descriptor and could keep the lock after
        // the game has ended.
        m_lock = open(m_path.c_str(), O_DIRECTORY | O_CLOEXEC);
    }
    // A copy would remove the folder and close the descriptor a second time.
    DataFolder(const DataFolder&) = delete;
    ~DataFolder()
    {
        std::error_code ignored;
        if (m_isFresh)
            fs::remove_all(m_path, ignored);
        if (m_lock >= 0)
            close(m_lock);
    }

    const std::string& getPath() const { return m_path; }

    // Answers what is wrong, or "".
    std::string claim() const
    {
        if (m_lock < 0 || access(m_path.c_str(), W_OK) != 0)
            return "cannot save to " + m_path + "; name another folder with --data";
        // Does not wait for the lock, which lasts until the descriptor is closed. Only EWOULDBLOCK
        // tells of another holder; other failures do not stop the game.
        if (flock(m_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
            return "the game is running already, with its data in " + m_path;
        return {};
    }

private:
    bool m_isFresh;
    std::string m_path;
    int m_lock;
};

host::Setup describePlace(const Options& options, const std::string& dataFolder)
{
    host::Setup setup;
    setup.assetFolder =
        asFolder(options.assetFolder.empty() ? programFolder() / ASSETS_FROM_PROGRAM : fs::path(options.assetFolder));
    setup.writableFolder = dataFolder;
    setup.storeFile = dataFolder + "save.db";
    setup.settings = options.settings;
    // Merging keeps the entries already there, so the command line wins over the file. The
    // insertion below works alike: its values count only where neither has set them.
    setup.settings.merge(settings::read(dataFolder + settings::fileName));
    if (options.offScreen) // the same run on every machine, and no browser in the middle of it
        setup.settings.insert({{"language", "en"}, {"opener", ""}});
    // Has to follow the merging, as the language may come from any of these sources.
    setup.language = settings::deviceLanguage(setup.settings);
    return setup;
}

int play(std::unique_ptr<Application> game, const Options& options, Display& display, host::Setup setup)
{
    GlGraphics graphics(display);
    Mixer mixer;
    const auto server = LocalServer::start(setup.settings, setup.writableFolder, setup.assetFolder);
    CurlNet net;
    const std::unique_ptr<JavaSide> java =
        startJava({.jar = programFolder() / "platform.jar", .home = setup.settings["java"]});
    // As a parameter the game would be destroyed after the locals here, which it uses.
    const std::unique_ptr<Application> application = std::move(game); // it ends before its machine

    if (options.offScreen) {
        // Time and chance are fixed before the start, so that the launch of the game already runs
        // on them.
        wallclock::followFrames(options.startTime * 1000);
        sharedRandom().seed(options.seed);
    }
    setup.window = display.getSize();
    bool wentWell = host::start(application.get(), {&graphics, &mixer, &net, java.get()}, std::move(setup));
    // Chosen now, because wentWell later takes the result of the run and no longer tells whether
    // the start succeeded.
    const char* aboutSaving =
        wentWell ? "Your latest progress could not be saved."
                 : "Your saved game cannot be opened, so the game does not start. Nothing has been lost.";
    if (const std::string& copy = host::getDamagedStore(); wentWell && !copy.empty())
        alert(display, "Your saved game is damaged, so a new one is begun. The old file is kept as\n" + copy);
    if (wentWell && options.offScreen) {
        std::srand(options.seed); // only now, since the game has seeded it from the clock at its launch
        wentWell = runOffScreen(options, graphics);
    } else if (wentWell) {
        // Lives only in this block: the device is closed before the host stops and long before the
        // mixer goes.
        SoundDevice sound(mixer);
        runInWindow(display, sound);
    }

    // Reached after a failed start as well. Trouble is asked for only after the last saving, so
    // that a failure there is still told.
    host::toBackground(); // where the game saves, as it does before a phone ends it
    host::stop();
    if (const std::string& trouble = host::getStoreTrouble(); !trouble.empty()) {
        alert(display, aboutSaving + ("\n" + trouble));
        return EXIT_FAILURE;
    }
    return wentWell ? EXIT_SUCCESS : EXIT_FAILURE;
}

} // namespace

int main(int count, char** arguments)
{
    Options options;
    if (const std::string fault = options.read({arguments + 1, arguments + count}); !fault.empty())
        return fail(fault + " (see --help)");
    // A failed write gives exit code 1, a good one 0.
    if (options.help)
        return std::fputs(Options::usage(), stdout) < 0;

    // Made before the display, which is opened with the buffers that the game asks for.
    std::unique_ptr<Application> game = createApplication();
    std::string problem;
    const std::unique_ptr<Display> display =
        Display::open({options.window, options.offScreen, game->getBuffers()}, problem);
    if (!display && options.offScreen)
        return fail("cannot draw off screen: " + problem);
    if (!display)
        return fail("cannot open a window: " + problem +
                    ".\nStart it from a desktop session (over ssh: ssh -X), or look at it without a window:\n"
                    "  ./play --do \"200 back; 210 picture home.png\"");

    // Off screen without a named folder the path stays empty, which gives a fresh folder and
    // leaves the player's own progress untouched.
    const DataFolder data(options.dataFolder.empty() && !options.offScreen ? settings::usualDataFolder()
                                                                           : options.dataFolder);
    if (const std::string fault = data.claim(); !fault.empty())
        return fail(fault);
    host::Setup setup = describePlace(options, data.getPath());
    // With an error code given, a missing folder answers false instead of throwing.
    if (std::error_code missing; !fs::is_directory(setup.assetFolder + "res", missing))
        return fail("there are no assets in " + setup.assetFolder + "; tools/assets builds them");

    std::signal(SIGPIPE, SIG_IGN); // a server that hangs up is a failed request, not the end
    if (options.offScreen)         // SDL has made events of these two, which nobody reads off screen
        for (const int request : {SIGINT, SIGTERM})
            std::signal(request, SIG_DFL);
    return play(std::move(game), options, *display, std::move(setup));
}
