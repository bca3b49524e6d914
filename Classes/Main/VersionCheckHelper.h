#pragma once

// The way to a newer version of the game. The stores see to updates themselves, so nothing uses it at present.
struct VersionCheckHelper {
    static void check() {}
    static void download(); // opens the publisher's update page, or else the game's page in the store
};
