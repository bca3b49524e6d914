#pragma once
#include <string>
#include <string_view>

// Base64 with the usual 64 characters in an order of its own. It keeps a file from being read at a
// glance, and no more than that.
namespace qzbase64 {

std::string encode(std::string_view bytes);
std::string decode(std::string_view text); // skips what is not in the alphabet

constexpr std::size_t encoded_size(std::size_t bytes) { return (bytes + 2) / 3 * 4; }
constexpr std::size_t decoded_size(std::size_t characters) { return characters * 6 / 8; } // at most
int base64_index(char character);                                                         // -1 outside the alphabet

// The same a byte at a time.
class encode_t {
public:
    explicit encode_t(std::size_t bytes) { m_text.reserve(encoded_size(bytes)); }
    void operator()(char byte);
    const std::string& str(); // completes the last group

private:
    int m_bitCount = 0;
    unsigned m_bits = 0; // taken in and not yet written
    std::string m_text;
};

class decode_t {
public:
    explicit decode_t(std::size_t characters) { m_bytes.reserve(decoded_size(characters)); }
    void operator()(char character);
    const std::string& str() const { return m_bytes; }

private:
    int m_bitCount = 0;
    unsigned m_bits = 0;
    std::string m_bytes;
};

} // namespace qzbase64
