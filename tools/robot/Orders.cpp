/*
 * Reads the command line into Orders and works out the settings with which the game is started.
 * Two tables, one for flags and one for options with a value, drive read(), so a new switch needs
 * just a row there and a line in usage(). getAllSettings() then adds what the mode and the flags
 * call for, without touching what was set by hand.
 */
#include "tools/robot/Orders.h"
#include <algorithm>
#include <charconv>

namespace robot {
namespace {

// In the order of Mode, as nameOf() and read() turn the one into the other by position.
constexpr const char* modeNames[] = {"first", "easy", "hard", "endless", "daily"};
constexpr int lapsOfAnImmortal = 10;

using Text = std::string_view;

// The whole text has to be a number from 0 up: "12x", "", "-3" and one too big for an int are all
// refused.
bool readCount(Text text, int& count)
{
    const auto [end, failure] = std::from_chars(text.begin(), text.end(), count);
    return failure == std::errc() && end == text.end() && count >= 0;
}

// Without a sign the value is "1", so hardMode after --dev becomes dev.hardMode=1. Only the first
// sign splits: a=b=c gives a the value b=c. An empty name is refused.
bool readSetting(Orders& orders, Text prefix, Text text)
{
    const std::size_t sign = text.find('=');
    orders.settings[std::string(prefix).append(text.substr(0, sign))] = sign == text.npos ? "1" : text.substr(sign + 1);
    return sign != 0;
}

// The value is what the flag stores, which is how --no-dodging can turn off something that is on
// by default.
constexpr struct {
    Text name;
    bool Orders::*flag;
    bool value;
} flags[] = {
    {"--immortal", &Orders::immortal, true},
    {"--no-dodging", &Orders::dodges, false},
    {"--career", &Orders::career, true},
    {"--report", &Orders::reports, true},
};

constexpr struct {
    Text name;
    bool (*read)(Orders&, Text value);
} options[] = {
    {"--seed", [](Orders& orders, Text value) { return readCount(value, orders.seed); }},
    {"--runs", [](Orders& orders, Text value) { return readCount(value, orders.runs) && orders.runs > 0; }},
    {"--laps", [](Orders& orders, Text value) { return readCount(value, orders.laps); }},
    {"--kill", [](Orders& orders, Text value) { return readCount(value, orders.killedInRoom); }},
    {"--pictures", [](Orders& orders, Text value) { return !(orders.pictureFolder = value).empty(); }},
    {"--set", [](Orders& orders, Text value) { return readSetting(orders, "", value); }},
    {"--dev", [](Orders& orders, Text value) { return readSetting(orders, "dev.", value); }},
};

template <class Row, std::size_t size>
const Row* findRow(const Row (&rows)[size], Text name)
{
    const Row* row = std::ranges::find(rows, name, &Row::name);
    return row == std::end(rows) ? nullptr : row;
}

} // namespace

const char* nameOf(Mode mode) { return modeNames[int(mode)]; }

const char* Orders::usage()
{
    return R"(robot first|easy|hard|endless|daily [options]
Plays the real game off screen, by touches and the back key, and prints a line for each run.

  --seed N           of the first run (1); each further run takes the next
  --runs N           how many (1), each in a game of its own
  --laps N           an endless run is won after so many (no limit; 10 for an immortal)
  --immortal         no hit hurts
  --pictures FOLDER  saves one of each room's fight and of each board

  --no-dodging       stands and fires, whatever comes
  --report           also prints a line for each room, and the results
  --career           all runs in one game, on the same saved data
  --kill ROOM        kills the game in that room of the run, starts it again and resumes
  --set NAME=VALUE   a setting of the game; --dev NAME[=VALUE] is a developer switch,
                     saved.NUMBER a value of LocalDataType.h; the cloak of saved.5 and the book
                     of saved.6 are owned, at rank 1 unless rank=N says otherwise

Exits with 1 when it was stuck or the game complained, and names the room and a picture of it.
)";
}

// Stops at the first mistake and answers it; what was read before that stays in the orders.
std::string Orders::read(std::span<char* const> arguments)
{
    const auto name = std::ranges::find(modeNames, Text(arguments.empty() ? "" : arguments[0]));
    if (name == std::end(modeNames))
        return "name a mode first";
    mode = Mode(name - modeNames);

    for (std::size_t i = 1; i < arguments.size(); ++i) {
        const std::string argument = arguments[i];
        const auto* option = findRow(options, argument);
        // An option takes the next argument whatever it looks like, even one that begins with
        // dashes. As the last argument it has none, and is refused before anything is read.
        if (const auto* flag = findRow(flags, argument))
            this->*flag->flag = flag->value;
        else if (!option)
            return "there is no option " + argument;
        else if (++i == arguments.size() || !option->read(*this, arguments[i]))
            return argument + " lacks a usable value";
    }
    // Done after the loop, so that the order of --immortal and --laps does not matter. An explicit
    // --laps 0 becomes 10 here as well.
    if (immortal && laps == 0)
        laps = lapsOfAnImmortal;
    return {};
}

TextMap<std::string> Orders::getAllSettings() const
{
    TextMap<std::string> all = settings;
    // Neither insert() nor emplace() replaces a key that is there, so the command line wins: with
    // --immortal and --dev disableHurtPlayer=0 the value stays 0.
    all.insert({{"score.shifts", "0,0,0,0,0,0,0,0"}, {"score.divisors", "1,1,1,1,1,1"}, {"score.multiplier", "1"}});
    for (const auto& [name, needed] : {std::pair{"dev.passNormalMoode", mode != Mode::first},
                                       {"dev.hardMode", mode == Mode::hard},
                                       {"dev.disableHurtPlayer", immortal}})
        if (needed)
            all.emplace(name, "1");
    return all;
}

} // namespace robot
