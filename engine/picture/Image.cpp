/*
 * Turns PNG files and packed texture files into RGBA pixels, writes PNG files, and converts pixels
 * to and from premultiplied alpha. Both decoders take the size from the header, have it checked,
 * make room for exactly that many pixels and then let the library fill them; a failure on the way
 * gives no image. Decoding does not multiply by alpha, so that is a step of its own.
 */
#include "engine/picture/Image.h"
#include "engine/picture/Painter.h"
#include <algorithm>
#include <array>
#include <cstring>
#include <png.h>
#include <string>
#include <zstd.h>

namespace {

constexpr std::size_t texHeadSize = 16;

std::optional<Image> imageOfSize(std::uint32_t width, std::uint32_t height)
{
    if (width == 0 || height == 0 || width > Image::longestSide || height > Image::longestSide)
        return {};
    return Image{int(width), int(height), {}};
}

std::optional<Image> withBlankPixels(std::optional<Image> image)
{
    if (image)
        image->rgba.resize(std::size_t(4) * image->width * image->height);
    return image;
}

// Lowest byte first: 1, 2, 0, 0 gives 513. The last byte is widened before the shift, as 24 places
// could push it into the sign of an int.
std::uint32_t wordAt(std::span<const std::uint8_t> bytes, std::size_t at)
{
    return bytes[at] | bytes[at + 1] << 8 | bytes[at + 2] << 16 | std::uint32_t(bytes[at + 3]) << 24;
}

// XTEA of a block's number.
std::array<std::uint32_t, 2> keyStream(std::uint32_t block, std::span<const std::uint32_t, 4> key)
{
    std::uint32_t v0 = block, v1 = 0, sum = 0;
    for (int cycle = 0; cycle < 32; ++cycle) {
        v0 += (((v1 << 4) ^ (v1 >> 5)) + v1) ^ (sum + key[sum & 3]);
        sum += 0x9E3779B9;
        v1 += (((v0 << 4) ^ (v0 >> 5)) + v0) ^ (sum + key[(sum >> 11) & 3]);
    }
    return {v0, v1};
}

// Byte 13 takes block 1, its second word, shifted by 8. Being a plain XOR, the same call would
// also encipher.
std::vector<std::uint8_t> deciphered(std::span<const std::uint8_t> bytes, std::span<const std::uint32_t, 4> key)
{
    std::vector<std::uint8_t> plain(bytes.begin(), bytes.end());
    std::array<std::uint32_t, 2> stream = {};
    for (std::size_t i = 0; i < plain.size(); ++i) {
        if (i % 8 == 0)
            stream = keyStream(std::uint32_t(i / 8), key);
        plain[i] ^= std::uint8_t(stream[i % 8 / 4] >> (i % 4 * 8));
    }
    return plain;
}

// libpng's state of one reading or writing.
struct Png : png_image {
    Png() : png_image{} { version = PNG_IMAGE_VERSION; }
    Png(const Png&) = delete;
    // Runs on early returns too, such as when the size is refused between the two reading calls.
    ~Png() { png_image_free(this); }
};

} // namespace

std::optional<Image> decodePng(std::span<const std::uint8_t> file)
{
    Png png;
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
        return {};
    png.format = PNG_FORMAT_RGBA;
    std::optional<Image> image = withBlankPixels(imageOfSize(png.width, png.height));
    if (!image || !png_image_finish_read(&png, nullptr, image->rgba.data(), 0, nullptr))
        return {};
    return image;
}

std::optional<Image> measureTex(std::span<const std::uint8_t> file)
{
    if (file.size() < texHeadSize || std::memcmp(file.data(), "STEX", 4) != 0)
        return {};
    return imageOfSize(wordAt(file, 4), wordAt(file, 8));
}

std::optional<Image> decodeTex(std::span<const std::uint8_t> file, std::span<const std::uint32_t, 4> key)
{
    constexpr std::uint32_t enciphered = 1;
    std::optional<Image> image = withBlankPixels(measureTex(file));
    if (!image)
        return {};

    std::span<const std::uint8_t> packed = file.subspan(texHeadSize);
    // Declared out here because packed may point into it until the decompression is done.
    std::vector<std::uint8_t> plain;
    if (wordAt(file, 12) & enciphered)
        packed = plain = deciphered(packed, key);
    // An error comes back as a huge number, so one comparison catches both damaged data and too
    // few pixels: 2 by 2 needs exactly 16 bytes.
    if (ZSTD_decompress(image->rgba.data(), image->rgba.size(), packed.data(), packed.size()) != image->rgba.size())
        return {};
    return image;
}

bool savePng(std::string_view path, std::span<const std::uint8_t> rgba, int width, int height)
{
    if (width <= 0 || height <= 0 || rgba.size() != std::size_t(4) * width * height)
        return false;
    Png png;
    png.width = width;
    png.height = height;
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    return png_image_write_to_file(&png, std::string(path).c_str(), 0, rgba.data(), 0, nullptr);
}

void premultiply(std::span<std::uint8_t> rgba)
{
    for (std::uint8_t *pixel = rgba.data(), *end = pixel + rgba.size() / 4 * 4; pixel != end; pixel += 4)
        if (pixel[3] != 255)
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = dimmed(pixel[channel], pixel[3]);
}

// Rounds to the nearest: 64 at alpha 128 gives (16320 + 64) / 128 = 128. A channel above its alpha
// would pass 255 and is capped; at alpha 0 there is nothing to divide by, and the pixel stays.
void unpremultiply(std::span<std::uint8_t> rgba)
{
    for (std::uint8_t *pixel = rgba.data(), *end = pixel + rgba.size() / 4 * 4; pixel != end; pixel += 4)
        if (const int alpha = pixel[3]; alpha != 0)
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = std::uint8_t(std::min(255, (pixel[channel] * 255 + alpha / 2) / alpha));
}
