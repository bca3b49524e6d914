/*
 * Makes textures and sprite frames from picture files and atlases and keeps them in one shared
 * gallery. get() looks among the named frames first and falls back to a file of that name.
 * loadAtlas() stores an atlas's frames twice, in a map of its own and among the named ones, and
 * dropAtlas() needs the first to undo the second. Failures are logged and end in null or a skipped
 * frame, so callers must expect null.
 */
#include "engine/picture/Picture.h"
#include "engine/app/Machine.h"
#include "engine/core/Log.h"
#include "engine/core/TextMap.h"
#include "engine/data/Files.h"
#include "engine/picture/Image.h"
#include "engine/picture/PropertyList.h"
#include <unordered_set>

Texture::Texture(std::span<const std::uint8_t> rgba, int width, int height, Alpha alpha)
    : m_size(float(width), float(height))
{
    constexpr std::uint8_t nothing[4] = {};
    // Declared out here because `rgba` may point into it until the texture is created.
    std::vector<std::uint8_t> converted;
    // measureTex() gives a size without pixels. That is an error only where the graphics need the
    // pixels of atlases.
    const bool lacksPixels = rgba.size() < std::size_t(4) * width * height && machine().graphics->needsAtlasPixels();
    if (width <= 0 || height <= 0 || lacksPixels) {
        // A single transparent pixel still gives m_name a real texture, while the size of zero
        // tells SpriteFrame that there is nothing to show.
        rgba = nothing;
        width = height = 1;
        m_size = {};
    } else if (alpha == Alpha::straight) {
        converted.assign(rgba.begin(), rgba.end());
        premultiply(converted);
        rgba = converted;
    }
    m_name = machine().graphics->createTexture(rgba, width, height);
}

Texture::~Texture() { machine().graphics->dropTexture(m_name); }

void Texture::update(const Rect& pixels, std::span<const std::uint8_t> rgba)
{
    machine().graphics->updateTexture(m_name, pixels, rgba);
}

// The offset counts from the top and the area from the bottom: with an untrimmed height of 100, an
// offset of 10 and 60 rows of pixels, the area starts at 30.
SpriteFrame::SpriteFrame(Texture* texture, const Rect& pixels, Size untrimmed, Vec2 offset)
    : m_texture(texture), m_size(untrimmed),
      m_area({offset.x, untrimmed.height - offset.y - pixels.size.height}, pixels.size)
{
    // Guards the division: without a texture, or with one of size zero, the area becomes empty.
    if (const Size whole = texture ? texture->getSize() : Size(); whole.width > 0)
        m_share = {pixels.minX() / whole.width, pixels.minY() / whole.height, pixels.size.width / whole.width,
                   pixels.size.height / whole.height};
    else
        m_area = {};
}

namespace {

using Frames = TextMap<Strong<SpriteFrame>>;

// All pictures that are known by a name.
struct Gallery : Object {
    Frames frames;
    // By the name of the list file, as listOf() writes it.
    TextMap<Frames> atlases;
    Frames files; // by full path, since a name finds another file in another language; null: unreadable
    TextMap<Strong<FrameAnimation>> animations;
    std::unordered_set<std::string, TextHash, std::equal_to<>> missed; // so that each is logged once
    pictures::AtlasFormat format;
};

Gallery& gallery() { return *service<Gallery>(); }

// An empty name counts as no picture wanted and is passed over in silence.
void reportMissing(const char* kind, std::string_view name)
{
    if (!name.empty() && !gallery().missed.contains(name))
        writeLog("The %s %s is missing.", kind, gallery().missed.emplace(name).first->c_str());
}

Texture* readTexture(const std::string& path)
{
    const std::vector<std::uint8_t> file = files::readBytes(path);
    const pictures::AtlasFormat& format = gallery().format;
    const bool isTex = path.ends_with(".tex");
    std::optional<Image> image = !isTex                                   ? decodePng(file)
                                 : machine().graphics->needsAtlasPixels() ? decodeTex(file, format.key)
                                                                          : measureTex(file);
    if (!image) {
        writeLog("The picture %s is damaged%s.", path.c_str(), isTex ? ", or enciphered with another key" : "");
        return nullptr;
    }
    // PNG pixels have straight alpha; for .tex files the atlas format tells. Either way they are
    // premultiplied by the next line, so the constructor makes no copy.
    if (!isTex || !format.premultiplied)
        premultiply(image->rgba); // in place: a second copy of a boss's page would be felt at its door
    return make<Texture>(image->rgba, image->width, image->height, Texture::Alpha::premultiplied);
}

SpriteFrame* frameOfFile(std::string_view name)
{
    const std::string path = name.empty() ? "" : files::findPath(name);
    if (path.empty()) {
        reportMissing("picture", name);
        return nullptr;
    }
    // The entry is made before reading and stays null when that fails, so a damaged file is not
    // read again until dropTexture() forgets it.
    const auto [entry, isNew] = gallery().files.try_emplace(path);
    if (isNew)
        if (Texture* texture = readTexture(path))
            entry->second = make<SpriteFrame>(texture);
    return entry->second;
}

// A page belongs to its frames alone, and goes with the last of them.
Texture* readPage(const std::string& name)
{
    std::string path = files::findPath(name);
    // An atlas that names `hero.tex` can make do with `hero.png`. readTexture() goes by the ending
    // of the path found.
    if (path.empty() && name.ends_with(".tex"))
        path = files::findPath(name.substr(0, name.size() - 4) + ".png");
    if (path.empty()) {
        reportMissing("picture", name);
        return nullptr;
    }
    return readTexture(path);
}

// False when the list is at fault. The frames that make sense are taken all the same.
bool readAtlas(const Property& list, Frames& frames)
{
    std::vector<Texture*> pages;
    // A page that cannot be read still takes its place as null, or the page numbers of the frames
    // would shift.
    for (const Property& page : list["pages"].items)
        pages.push_back(readPage(page.text));

    // No items at all means that the text could not be parsed.
    bool sound = !list.items.empty();
    for (const Property& entry : list["frames"].items) {
        float page[1], rect[4], size[2], offset[2];
        // A failed read() leaves its array unset, so the range of `page` may be tested only after
        // the reads. It is tested as a float, before the conversion to an index. A frame on a null
        // page is left out without blaming the list, as that page has been reported.
        if (!entry["page"].read(page) || !entry["rect"].read(rect) || !entry["size"].read(size) ||
            !entry["offset"].read(offset) || page[0] < 0 || page[0] >= float(pages.size())) {
            sound = false;
        } else if (Texture* texture = pages[std::size_t(page[0])]) {
            frames[entry.key] = make<SpriteFrame>(texture, Rect(rect[0], rect[1], rect[2], rect[3]),
                                                  Size(size[0], size[1]), Vec2(offset[0], offset[1]));
        }
    }
    return sound;
}

std::string listOf(std::string_view atlas) { return std::string(atlas) + ".plist"; }

} // namespace

namespace pictures {

SpriteFrame* find(std::string_view name)
{
    const Frames& frames = gallery().frames;
    const auto found = frames.find(name);
    return found == frames.end() ? nullptr : found->second.get();
}

SpriteFrame* get(std::string_view name)
{
    SpriteFrame* frame = find(name);
    return frame ? frame : frameOfFile(name);
}

// Replaces a frame of the same name, unlike loadAtlas().
void add(std::string_view name, SpriteFrame* frame) { gallery().frames[std::string(name)] = frame; }

void loadAtlas(std::string_view name)
{
    const std::string list = listOf(name);
    if (gallery().atlases.contains(list))
        return;
    if (!files::exists(list))
        return reportMissing("atlas", list);

    // The entry remains even if the atlas is damaged, so further calls do not read it again.
    Frames& frames = gallery().atlases[list];
    if (!readAtlas(Property::parse(files::readText(list)), frames))
        writeLog("The atlas %s is damaged.", list.c_str());
    // insert() passes over names already taken, so the earlier picture stays in view. This atlas's
    // own is kept in `atlases` and can come forward later.
    gallery().frames.insert(frames.begin(), frames.end());
}

void dropAtlas(std::string_view name)
{
    // Taken out first, so that the refilling below cannot bring its frames back. `dropped` keeps
    // them alive for the comparison.
    const auto dropped = gallery().atlases.extract(listOf(name));
    if (!dropped)
        return;
    // The name may show another atlas's frame by now, or one from add(); that one must stay.
    for (const auto& [frameName, frame] : dropped.mapped())
        if (find(frameName) == frame)
            gallery().frames.erase(frameName);
    // Another atlas may hold a picture of the same name.
    for (const auto& [list, frames] : gallery().atlases)
        gallery().frames.insert(frames.begin(), frames.end());
}

// Goes straight to the file, even when a named frame is called the same.
Texture* getTexture(std::string_view file)
{
    const SpriteFrame* frame = frameOfFile(file);
    return frame ? frame->getTexture() : nullptr;
}

void dropTexture(std::string_view file) { gallery().files.erase(files::findPath(file)); }

// Affects .tex files read from now on; textures already made stay as they are.
void setAtlasFormat(const AtlasFormat& format) { gallery().format = format; }

FrameAnimation* findAnimation(std::string_view name)
{
    const auto found = gallery().animations.find(name);
    return found == gallery().animations.end() ? nullptr : found->second.get();
}

void addAnimation(std::string_view name, FrameAnimation* animation)
{
    gallery().animations[std::string(name)] = animation;
}

void dropAnimation(std::string_view name) { gallery().animations.erase(std::string(name)); }

} // namespace pictures
