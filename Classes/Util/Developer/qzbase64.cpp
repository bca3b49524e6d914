/*
 * Turns bytes into six-bit indexes of the alphabet and back. Both directions push their input
 * through a coder that keeps the bits not yet used, so a group may be split anywhere between
 * calls. The encoder needs a closing str(); the decoder does not.
 */
#include "Classes/Util/Developer/qzbase64.h"

namespace {

constexpr std::string_view alphabet = "qwertyuiopasdfghjklzxcvbnm5061728394/+MNBVCXZLKJHGFDSAPOIUYTREWQ";
static_assert(alphabet.size() == 64);

template <class Coder>
std::string runThrough(std::string_view input)
{
    Coder coder(input.size());
    for (const char c : input)
        coder(c);
    return coder.str();
}

} // namespace

std::string qzbase64::encode(std::string_view bytes) { return runThrough<encode_t>(bytes); }
std::string qzbase64::decode(std::string_view text) { return runThrough<decode_t>(text); }

int qzbase64::base64_index(char character)
{
    const std::size_t index = alphabet.find(character);
    return index != alphabet.npos ? int(index) : -1;
}

void qzbase64::encode_t::operator()(char byte)
{
    // Older bits shift out at the top; only the lowest m_bitCount bits still count.
    m_bits = m_bits << 8 | static_cast<unsigned char>(byte);
    for (m_bitCount += 8; m_bitCount >= 6; m_bitCount -= 6)
        m_text += alphabet[m_bits >> (m_bitCount - 6) & 63];
}

const std::string& qzbase64::encode_t::str()
{
    // Zeros fill up the last index. The single byte 65 gives index 16, then its remaining bits 01
    // become 010000, 16 again, followed by two "=".
    if (m_bitCount > 0)
        m_text += alphabet[m_bits << (6 - m_bitCount) & 63];
    m_bitCount = 0;
    while (m_text.size() % 4 != 0)
        m_text += '=';
    return m_text;
}

void qzbase64::decode_t::operator()(char character)
{
    const int value = base64_index(character);
    if (value < 0)
        return;
    m_bits = m_bits << 6 | unsigned(value);
    // Two characters bring 12 bits: one byte goes out, and the four left over are dropped if
    // nothing follows.
    if ((m_bitCount += 6) >= 8) {
        m_bitCount -= 8;
        m_bytes += char(m_bits >> m_bitCount);
    }
}
