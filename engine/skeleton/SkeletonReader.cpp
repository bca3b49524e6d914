/*
 * Builds a Rig from a skeleton's JSON and atlas files and its texture page. The Reader's
 * constructor does the work in an order that matters: atlas frames, bones, slots, then skins and
 * animations, which look up names or indices from the earlier steps. A fault at any depth throws,
 * and readRig() turns it into a log line and null, so a half-read rig never gets out.
 */
#include "engine/skeleton/SkeletonReader.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/skeleton/Rig.h"
#include <algorithm>
#include <cmath>
#include <json/json.h>
#include <stdexcept>

namespace {

// The order must match Rig::Channel, because a position here serves as the channel's number.
constexpr std::array<const char*, Rig::channelCount> channelNames = {"x",      "y",    "rotation", "scaleX",
                                                                     "scaleY", "lean", "alpha"};

// Faults leave by exception, as the JSON library's own do; readRig() catches both.
void require(bool sound, const std::string& fault)
{
    if (!sound)
        throw std::runtime_error(fault);
}

Json::Value readJson(const std::string& file)
{
    const std::string text = files::readText(file);
    Json::Value root;
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    require(reader->parse(text.data(), text.data() + text.size(), &root, nullptr) && root.isObject(),
            file + " is missing or no JSON object");
    return root;
}

float number(const Json::Value& value)
{
    // A missing member reads as a null value, which isn't numeric, so absent fields are refused
    // here and callers need no check of their own.
    if (!value.isNumeric() || std::abs(value.asDouble()) > 1e9)
        throw std::runtime_error("a number is missing or out of range");
    return value.asFloat();
}

Rect rectangle(const Json::Value& list)
{
    // A list shorter than four yields null values, which number() refuses.
    const Rect rect = {{number(list[0]), number(list[1])}, {number(list[2]), number(list[3])}};
    require(rect.size.width > 0 && rect.size.height > 0, "a rectangle is empty");
    return rect;
}

class Reader {
public:
    Reader(const std::string& name, float scale) : m_scale(scale)
    {
        const Json::Value root = readJson(name + ".json");
        readFrames(readJson(name + ".atlas")["frames"], name + ".png");

        m_rig->size = {number(root["width"]), number(root["height"])};
        for (const Json::Value& bone : root["bones"])
            readBone(bone);
        require(!m_rig->bones.empty(), "it has no bones");
        for (const Json::Value& slot : root["slots"]) {
            // Slots and the default skin grow together, so that a slot's index also finds its
            // picture.
            m_rig->slots.push_back({slot["name"].asString(), boneNamed(slot["bone"]), slot["adds"].asBool()});
            m_rig->defaultSkin.push_back(picture(slot));
        }
        // Skins and animations may be absent: a null value has no member names.
        for (const std::string& skin : root["skins"].getMemberNames())
            readSkin(skin, root["skins"][skin]);
        for (const std::string& animation : root["animations"].getMemberNames())
            readAnimation(animation, root["animations"][animation]);
    }

    std::unique_ptr<Rig> take() { return std::move(m_rig); }

private:
    void readFrames(const Json::Value& frames, const std::string& page)
    {
        Texture* texture = pictures::getTexture(page);
        require(texture, page + " is unreadable");
        // A frame's position in this list is the number by which picture() finds it.
        for (const Json::Value& frame : frames)
            m_frames.push_back(make<SpriteFrame>(texture, rectangle(frame)));
    }

    void readBone(const Json::Value& source)
    {
        // The bone joins the list only at the end, so its parent must have been read before. That
        // gives the parents-first order on which Pose::placeBones() depends.
        Rig::Joint bone = {.name = source["name"].asString()};
        if (source.isMember("parent"))
            bone.parent = boneNamed(source["parent"]);
        // Channels absent from the file keep the defaults of Rig::Joint, such as a scale of 1.
        for (int channel = 0; channel < Rig::channelCount; ++channel)
            if (source.isMember(channelNames[channel]))
                bone.setup[channel] = channelValue(channel, source[channelNames[channel]]);
        m_rig->bones.push_back(std::move(bone));
    }

    void readSkin(const std::string& name, const Json::Value& pictures)
    {
        // A skin starts as a copy of the default and so names only the slots that differ; the
        // default must be complete by now.
        Rig::Skin& skin = m_rig->skins[name] = m_rig->defaultSkin;
        for (const std::string& slotName : pictures.getMemberNames()) {
            const int slot = m_rig->findSlot(slotName);
            require(slot >= 0, "no slot is called " + slotName);
            skin[slot] = picture(pictures[slotName]);
        }
    }

    void readAnimation(const std::string& name, const Json::Value& source)
    {
        Rig::Animation& animation = m_rig->animations[name];
        animation.duration = number(source["duration"]);
        require(animation.duration >= 0, name + " has a negative duration");
        for (const Json::Value& track : source["tracks"])
            animation.tracks.push_back(readTrack(track));
    }

    Rig::Track readTrack(const Json::Value& source) const
    {
        const auto channel = std::ranges::find(channelNames, source["channel"].asString());
        require(channel != channelNames.end(), "a track has an unknown channel");
        Rig::Track track = {boneNamed(source["bone"]), Rig::Channel(channel - channelNames.begin()), {}};

        const Json::Value& keys = source["keys"];
        // Times and values alternate in one flat list: 0, 10, 0.5, 20 makes two keys. With an odd
        // count the last value reads as null and number() throws.
        for (Json::ArrayIndex i = 0; i < keys.size(); i += 2)
            track.keys.push_back({number(keys[i]), channelValue(track.channel, keys[i + 1])});
        // Equal times pass as sorted, which permits jumps. valueAt() needs this order for its
        // search, and at least one key to return.
        require(!track.keys.empty() && std::ranges::is_sorted(track.keys, {}, &Rig::Key::time),
                "a track's keys are missing or out of order");
        return track;
    }

    Rig::Picture picture(const Json::Value& source) const
    {
        // No frame means an empty slot, so a skin can also take a picture away.
        if (!source.isMember("frame"))
            return {};
        require(source["frame"].asUInt() < m_frames.size(), "the atlas lacks a frame");
        SpriteFrame* frame = m_frames[source["frame"].asUInt()];
        // The matrix stretches the frame's pixels over the box: a frame 100 wide in a box of 50
        // gets a factor of 1 at scale 2.
        const Rect box = rectangle(source["box"]);
        return {frame,
                {.a = m_scale * box.size.width / frame->getSize().width,
                 .d = m_scale * box.size.height / frame->getSize().height,
                 .x = m_scale * box.origin.x,
                 .y = m_scale * box.origin.y}};
    }

    int boneNamed(const Json::Value& name) const
    {
        const int bone = m_rig->findBone(name.asString());
        require(bone >= 0, "no bone is called " + name.asString());
        return bone;
    }

    float channelValue(int channel, const Json::Value& value) const
    {
        // Only the offsets are lengths; angles, factors and alpha don't depend on the scale.
        return number(value) * (channel == Rig::x || channel == Rig::y ? m_scale : 1);
    }

    float m_scale;
    std::vector<SpriteFrame*> m_frames;
    std::unique_ptr<Rig> m_rig = std::make_unique<Rig>();
};

} // namespace

std::unique_ptr<const Rig> readRig(const std::string& name, float scale)
{
    try {
        return Reader(name, scale).take();
    } catch (const std::exception& fault) {
        writeLog("Skeleton %s is unreadable: %s", name.c_str(), fault.what());
        return nullptr;
    }
}
