#pragma once

// What is decided when the program is built.
struct DefineClass {
    static constexpr bool s_isEditor = false; // EditorLayer, a bare notice, in place of the game
};
