/*
 * Turns the command line into the fields of Options. Options::read() looks each name up in the
 * table `known`, whose entry says whether a value follows and holds the function that stores it.
 * These functions share one convention: they answer what is wrong, or an empty string. The first
 * fault ends the reading, and what was stored before it stays.
 */
#include "host/Options.h"
#include "host/Words.h"
#include <algorithm>
#include <fstream>
#include <sstream>

namespace {

using Text = std::string_view;

// The field changes only when the number passes. For "--frames 0" the least is 1, so the answer
// is: "0" is no number from 1 on.
template <class Number>
std::string readNumber(Text text, Number& number, Number least)
{
    const std::optional<Number> read = words::toNumber<Number>(text);
    if (!read || *read < least || *read > 4'294'967'295)
        return "\"" + std::string(text) + "\" is no number from " + std::to_string(least) + " on";
    number = *read;
    return {};
}

std::string readSize(Options& options, Text text)
{
    // Taking the width shortens the text to what follows the "x", so the height must be read
    // second. A part that is no number becomes 0 and fails the check below, which wants both sides
    // from 1 to 8192.
    const int width = words::toNumber<int>(words::take(text, "x")).value_or(0);
    const int height = words::toNumber<int>(text).value_or(0);
    options.window = {static_cast<float>(width), static_cast<float>(height)};
    return std::min(width, height) > 0 && std::max(width, height) <= 8192 ? "" : "a size is written as 540x960";
}

std::string readSetting(Options& options, const std::string& line)
{
    return settings::addLine(options.settings, line) ? "" : "a setting is written as NAME=VALUE";
}

std::string readScriptFile(Options& options, Text path)
{
    std::ifstream file{std::string(path)};
    if (!file)
        return "cannot read " + std::string(path);
    // The whole file goes to the script as one text, and the script's own complaint, if there is
    // one, is handed on.
    return options.script.add((std::ostringstream() << file.rdbuf()).str());
}

// Gives a plain assignment the form of the other readers, with nothing to complain of.
template <class T, class From>
std::string assign(T& field, From value)
{
    field = value;
    return {};
}

// Bits to be combined: --frames is withValue | offScreen, which is 3, while `flag` is 0 and merely
// says that no value follows.
enum Kind { flag = 0, withValue = 1, offScreen = 2 };

struct Option {
    Text name;
    int kind;
    std::string (*read)(Options&, Text value);
};

// The lambdas capture nothing, since the table holds plain function pointers. --offscreen stores
// nothing itself; its kind does the work in Options::read().
const Option known[] = {
    {"--help", flag, [](Options& o, Text) { return assign(o.help, true); }},
    {"--size", withValue, readSize},
    {"--data", withValue, [](Options& o, Text v) { return assign(o.dataFolder, v); }},
    {"--assets", withValue, [](Options& o, Text v) { return assign(o.assetFolder, v); }},
    {"--language", withValue, [](Options& o, Text v) { return readSetting(o, std::string("language=").append(v)); }},
    {"--set", withValue, [](Options& o, Text v) { return readSetting(o, std::string(v)); }},
    {"--dev", withValue,
     [](Options& o, Text v) {
         // "logEnable" becomes "dev.logEnable=1", while "logEnable=0" becomes "dev.logEnable=0".
         return readSetting(o, std::string("dev.").append(v).append(v.find('=') == v.npos ? "=1" : ""));
     }},
    {"--offscreen", flag | offScreen, [](Options&, Text) { return std::string(); }},
    {"--frames", withValue | offScreen, [](Options& o, Text v) { return readNumber(v, o.frames, 1); }},
    {"--seed", withValue | offScreen, [](Options& o, Text v) { return readNumber(v, o.seed, 0u); }},
    {"--clock", withValue | offScreen, [](Options& o, Text v) { return readNumber<std::int64_t>(v, o.startTime, 0); }},
    {"--do", withValue | offScreen, [](Options& o, Text v) { return o.script.add(v); }},
    {"--script", withValue | offScreen, readScriptFile},
    {"--quick", flag | offScreen, [](Options& o, Text) { return assign(o.drawsEveryFrame, false); }},
};

} // namespace

std::string Options::read(std::span<const char* const> arguments)
{
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        const Option* option = std::ranges::find(known, name, &Option::name);
        if (option == std::end(known))
            return "there is no option " + name;
        // Steps on to the value only for options that have one. The value is taken as it stands,
        // even if it looks like an option. For a flag, arguments[i] is still the name, which its
        // function ignores.
        if (option->kind & withValue && ++i == arguments.size())
            return name + " needs a value";
        if (const std::string fault = option->read(*this, arguments[i]); !fault.empty())
            return name + ": " + fault;
        // One such option is enough: "--seed 3" alone runs without a window. Kind:: is needed
        // because the member offScreen hides the enumerator.
        offScreen = offScreen || option->kind & Kind::offScreen;
    }
    return {};
}

const char* Options::usage()
{
    // Written by hand, so a change to the table must be repeated here. So must the defaults: 600
    // is framesWithoutScript in host/OffScreenRun.cpp, and the seed and the clock are set in
    // host/Options.h.
    return R"(Usage: sugarspell [OPTION]...
Plays the game in a window: mouse or touch to play, Escape to go back.

  --size WxH          of the window, in pixels (on a scaled desktop, in its units)
  --data FOLDER       for the saved data and settings.txt (default: ~/.local/share/sugarspell)
  --assets FOLDER     instead of the built ones beside the program
  --language NAME     of the device: en zh zh_TW fr it es ru ko ja pt tr vi
  --set NAME=VALUE    a setting, over that of settings.txt (listed in host/README.md)
  --dev NAME[=VALUE]  a developer switch, such as logEnable or noAD (Classes/Test/TestData.h)

Each of the following runs it without a window: frames of exactly 1/60 s as fast as they
go, 540x960, English, a fresh data folder, no sound. It ends with a line of figures.

  --offscreen
  --frames N          how many (default: up to the last step, or 600)
  --seed N            of both random generators (default: 1)
  --clock SECONDS     the time at the start, since 1970 (default: 15 June 2025)
  --do STEPS          what the player does; steps end with ";"
  --script FILE       the same from a file, a step a line; "#" begins a comment
  --quick             fills the screen's pixels only in the frames of a picture

A step is the number of a frame and what happens in it. Points are design points from
the lower left corner, 1242 x 2208 in a 9:16 window. Fingers are numbered from 0.

  N press X Y [FINGER]    N back         N background
  N move X Y [FINGER]     N type TEXT    N foreground
  N release [FINGER]      N backspace    N picture FILE.png
  N tap X Y [FINGER]      N enter

Example: sugarspell --do "200 back; 210 picture home.png; 211 tap 621 500; 300 picture lobby.png"
)";
}
