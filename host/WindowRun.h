#pragma once

class Display;
class SoundDevice;

// Plays the started game in its window, 60 frames a second, until the window is closed or the game ends.
void runInWindow(Display& display, SoundDevice& sound);
