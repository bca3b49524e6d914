/*
 * Runs the engine inside a test, which decides when frames pass. The constructor starts the host
 * with a fresh folder, fixed seeds and a clock driven by frames, and the destructor takes this
 * down again in reverse spirit: host first, folder last. Touches, the back key and typed text go
 * to the host and are then delivered by input::deliver(), so their effects can be checked without
 * a frame.
 */
#include "engine/test/TestStage.h"
#include "engine/app/Host.h"
#include "engine/app/Input.h"
#include "engine/app/Loop.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Memory.h"
#include "engine/core/Random.h"
#include "engine/picture/Image.h"
#include "engine/test/SilentMachine.h"
#include <cmath>
#include <cstdlib>
#include <filesystem>

namespace {

constexpr std::int64_t startTime = 1'750'000'000'000; // a day in June 2025

std::string makeFreshFolder()
{
    // mkdtemp() writes the real name over the six X in place, so it needs the string's own memory.
    std::string path = std::filesystem::temp_directory_path() / "stage-XXXXXX";
    if (!mkdtemp(path.data()))
        throw std::system_error(errno, std::generic_category(), path);
    return path + '/';
}

void touchAt(int finger, host::Finger what, Vec2 point)
{
    host::touch(finger, what, host::toPixel(point));
    input::deliver();
}

} // namespace

struct TestStage::Inside {
    SilentMachine silent;
    std::string folder = makeFreshFolder();
    std::string log;
    // Where each finger last was, for lift(), which is given no point.
    std::map<int, Vec2> fingers;
    long requests = 0;
};

TestStage::TestStage(Options options) : m_inside(std::make_unique<Inside>())
{
    Object::endServices(); // of code that ran without a stage
    copyLogTo(&m_inside->log);
    wallclock::followFrames(startTime);
    std::srand(1);
    sharedRandom().seed(1);

    // Only the settings are moved out of the options; application and design are read again below.
    host::start(options.application, m_inside->silent.complete(options.machine),
                {.window = options.window == Size::ZERO ? options.design : options.window,
                 .assetFolder = options.assetFolder.empty() ? m_inside->folder : options.assetFolder,
                 .writableFolder = m_inside->folder,
                 .storeFile = options.storeFile,
                 .language = options.language,
                 .settings = std::move(options.settings)});
    if (!options.application) {
        stage::setDesign(options.design, stage::Fit::exact);
        stage::show(make<Scene>());
    }
    frames(1);
}

TestStage::~TestStage()
{
    host::stop();
    m_inside->silent.java.onCall = nullptr;
    Object::endServices();
    // The empty machine takes the place of the one whose pointers lead into m_inside, which is
    // destroyed after this body. The log copy is ended below for the same reason.
    host::start(nullptr, {}, {});
    wallclock::followSystem();
    copyLogTo(nullptr);
    // With an error code a failed removal is passed over; an exception leaving a destructor would
    // end the program.
    std::error_code ignored;
    std::filesystem::remove_all(m_inside->folder, ignored);
}

void TestStage::frames(int count)
{
    for (int i = 0; i < count; ++i)
        host::frame(frameInterval);
}

// Rounds up to whole frames: at 60 a second, 0.11 s is 6.6 frames and becomes 7. The small
// deduction keeps a rounding error from costing a frame, as when 0.1 s comes out as 6.0000005.
void TestStage::wait(float seconds) { frames(int(std::ceil(seconds / frameInterval - 0.001f))); }

void TestStage::press(Vec2 point, int finger)
{
    touchAt(finger, host::Finger::down, m_inside->fingers[finger] = point);
}
void TestStage::drag(Vec2 point, int finger)
{
    touchAt(finger, host::Finger::moved, m_inside->fingers[finger] = point);
}
void TestStage::lift(int finger) { touchAt(finger, host::Finger::up, m_inside->fingers[finger]); }

void TestStage::tap(Vec2 point)
{
    press(point);
    lift();
}

void TestStage::pressBack()
{
    host::releaseKey(events::Key::back);
    input::deliver();
}

void TestStage::type(std::string_view text)
{
    // Sends runs of plain text whole and control characters singly. "ab\bc" gives the text "ab",
    // then at end == 0 a backspace, then the text "c". A control character has end 0, so at least
    // 1 is removed, or the loop would never finish.
    for (std::size_t end; !text.empty(); text.remove_prefix(std::max<std::size_t>(end, 1))) {
        end = std::min(text.find_first_of("\b\n"), text.size());
        if (end > 0)
            host::type(host::Typing::text, text.substr(0, end));
        else
            host::type(text[0] == '\b' ? host::Typing::backspace : host::Typing::enter);
    }
    input::deliver();
}

void TestStage::savePicture(const char* file) const
{
    const Size window = host::setup().window;
    if (!savePng(file, machine().graphics->read(0), int(window.width), int(window.height)))
        writeLog("%s could not be written", file);
}

int TestStage::countDrawCalls() const { return host::countFigures().drawCalls; }

long TestStage::countAllocations()
{
    // The difference to the total stored by the last call, which the present total replaces: 500
    // and then 512 give 12. The first call subtracts 0, so call once to set the mark before the
    // code to be measured.
    return memory::countRequests() - std::exchange(m_inside->requests, memory::countRequests());
}

SilentMachine& TestStage::silent() const { return m_inside->silent; }
const std::string& TestStage::log() const { return m_inside->log; }
