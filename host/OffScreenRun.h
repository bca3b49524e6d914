#pragma once

class GlGraphics;
struct Options;

// Plays the started game without a window, as fast as it goes: follows the script, takes its pictures and
// prints a line of figures. False when a picture could not be saved.
bool runOffScreen(const Options& options, GlGraphics& graphics);
