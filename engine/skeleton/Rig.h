#pragma once
#include "engine/core/TextMap.h"
#include "engine/math/Matrix.h"
#include "engine/picture/Picture.h"
#include <array>

// The content of a skeleton's files, at the scale that it was read with. For the engine alone.
struct Rig {
    // What can be animated on a bone. Each counts from the parent bone.
    enum Channel { x, y, rotation, scaleX, scaleY, lean, alpha, channelCount };
    using Channels = std::array<float, channelCount>;

    struct Joint {
        std::string name;
        int parent = -1; // stands earlier in the list
        Channels setup = {0, 0, 0, 1, 1, 0, 1};
    };

    struct Slot {
        std::string name;
        int bone = 0;
        bool adds = false; // its light to what lies below
    };

    struct Picture {
        Strong<SpriteFrame> frame; // null: the slot is empty in this skin
        Matrix place;              // from the frame's pixels to its bone
    };
    using Skin = std::vector<Picture>; // one for each slot

    struct Key {
        float time;
        float value;
    };

    // Straight lines from key to key; two keys of one time make a jump.
    struct Track {
        int bone = 0;
        Channel channel = x;
        std::vector<Key> keys; // never empty

        float valueAt(float time) const;
    };

    struct Animation {
        float duration = 0;
        std::vector<Track> tracks;
    };

    const Animation* findAnimation(std::string_view name) const;
    int findBone(std::string_view name) const; // -1 when missing
    int findSlot(std::string_view name) const;

    Size size; // unscaled
    std::vector<Joint> bones;
    std::vector<Slot> slots; // in drawing order
    Skin defaultSkin;
    TextMap<Skin> skins;
    TextMap<Animation> animations;
};
