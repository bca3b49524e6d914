/*
 * Reads numbers from the start of a text and ignores what follows them. Blanks and one sign are
 * skipped by hand, then the digits are read; without digits the result is 0.
 */
#include "engine/core/Value.h"
#include <algorithm>
#include <charconv>
#include <limits>

namespace {

struct Number {
    bool negative;
    std::string_view digits; // and whatever follows them
};

Number skipToDigits(std::string_view text)
{
    text.remove_prefix(std::min(text.find_first_not_of(" \t\n\v\f\r"), text.size()));
    const bool negative = text.starts_with('-');
    if (negative || text.starts_with('+'))
        text.remove_prefix(1);
    return {negative, text};
}

bool isDigit(char c) { return c >= '0' && c <= '9'; }

} // namespace

int Value::asInt() const
{
    using Limits = std::numeric_limits<int>;
    const auto [negative, digits] = skipToDigits(m_text);
    long long number = 0;
    // Stops once the number exceeds an int, so a long row of digits cannot overflow the long long.
    for (std::size_t i = 0; i < digits.size() && isDigit(digits[i]) && number <= Limits::max(); ++i)
        number = number * 10 + (digits[i] - '0');
    // The sign goes on before clamping, so -2147483648 comes out exactly.
    return int(std::clamp<long long>(negative ? -number : number, Limits::min(), Limits::max()));
}

float Value::asFloat() const
{
    const auto [negative, digits] = skipToDigits(m_text);
    float number = 0;
    // A number beyond a float's range, such as 1e99, leaves the 0 in place.
    if (!digits.empty() && (isDigit(digits[0]) || digits[0] == '.')) // "nan" and "inf" are words
        std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return negative ? -number : number;
}
