/*
 * Settles the secrets and computes from them the code that belongs to a score. The constructor
 * passes each secret through agreeOn(), which keeps a usable setting or puts random numbers in its
 * place, in the map itself, so that whoever reads the map later has the same values. codeFor()
 * then works on the lists settled there.
 */
#include "host/server/ScoreKey.h"
#include "engine/core/Log.h"
#include "engine/core/Unicode.h"
#include "host/Words.h"
#include <climits>
#include <random>

namespace {

// A setting that holds numbers, with commas between.
struct Secret {
    const char* name;
    std::size_t count;
    int least; // and most, of a number that is made up
    int most;
    // Judges the numbers of a setting; least and most bind made-up ones alone. A divisor of -3 is
    // thus accepted, but not 0, by which codeFor() would divide.
    bool (*allows)(int) = [](int) { return true; };
};

// One unusable number empties the whole list, and its size of 0 then matches no secret's count.
std::vector<int> parse(std::string_view text, const Secret& secret)
{
    std::vector<int> numbers;
    while (!text.empty()) {
        const std::optional<int> number = words::toNumber<int>(words::trim(words::take(text, ",")));
        if (!number || !secret.allows(*number))
            return {};
        numbers.push_back(*number);
    }
    return numbers;
}

std::vector<int> agreeOn(settings::Map& settings, const Secret& secret)
{
    // A reference into the map, so what is appended below becomes the setting. A missing setting
    // starts as empty text and is replaced without a log line.
    std::string& text = settings[secret.name];
    std::vector<int> numbers = parse(text, secret);
    if (numbers.size() == secret.count)
        return numbers;
    if (!text.empty())
        writeLog("The setting %s is unusable; another one stands in for this start.", secret.name);

    std::random_device source; // not the game's generator, whose draws must stay those of the seed
    numbers.clear();
    text.clear();
    while (numbers.size() < secret.count) {
        numbers.push_back(std::uniform_int_distribution(secret.least, secret.most)(source));
        text += (text.empty() ? "" : ",") + std::to_string(numbers.back());
    }
    return numbers;
}

constexpr Secret shifts = {"score.shifts", 8, 1, 30};
constexpr Secret divisors = {"score.divisors", 6, 1, 30, [](int divisor) { return divisor != 0; }};
constexpr Secret multiplier = {"score.multiplier", 1, 2, INT_MAX};
constexpr Secret removal = {"score.removal_code", 1, 1'000'000, 9'999'999, [](int code) { return code >= 1'000'000; }};

} // namespace

ScoreKey::ScoreKey(settings::Map& settings)
    : m_shifts(agreeOn(settings, shifts)), m_divisors(agreeOn(settings, divisors)),
      m_multiplier(agreeOn(settings, multiplier).front())
{
    agreeOn(settings, removal);
    // Kept as text, since requests are compared with it as text.
    m_removalCode = settings[removal.name];
}

// Sums in unsigned arithmetic, which wraps where an int would overflow. With multiplier 5, divisor
// 4 and shift 3 in first place, "A" (65) and score 10 give 50 + 16 + 3 = 69.
int ScoreKey::codeFor(std::string_view user, int score) const
{
    std::uint32_t code = std::uint32_t(score) * std::uint32_t(m_multiplier);
    std::size_t position = 0;
    for (const int unit : toUtf16(user)) {
        code += std::uint32_t(unit / m_divisors[position % m_divisors.size()]);
        // Advances position after both lists have used it; each list starts over at its own
        // length.
        code += std::uint32_t(m_shifts[position++ % m_shifts.size()]);
    }
    return int(code);
}
