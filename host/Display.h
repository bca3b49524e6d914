#pragma once
#include "engine/app/Application.h"
#include "engine/math/Vec2.h"
#include <memory>
#include <string>
#include <string_view>

struct SDL_Window;

// The program's one window with its OpenGL ES context, which is current for as long as the display
// lives. It starts and ends SDL's video and events; GlGraphics draws on it.
class Display {
public:
    struct Options {
        Size size = {};         // none: 9:16, as high as suits the desktop (off screen 540 x 960)
        bool offScreen = false; // needs no desktop; the processor draws where there is no card
        Application::Buffers buffers = {};
    };

    // Null when there is no desktop or no OpenGL ES: `problem` then says why. The window stays hidden until show().
    static std::unique_ptr<Display> open(const Options& options, std::string& problem);
    Display(const Display&) = delete;
    ~Display();

    void show(std::string_view title, Size size = {}); // in pixels; no size: as it is
    void showKeyboard(bool shown);                     // SDL reports typed text only in between
    void alert(const std::string& text);               // in a box that waits for the player; not off screen
    void present();                                    // what was drawn; read the pixels before

    Size getSize() const;           // in pixels
    Vec2 toPixel(Vec2 mouse) const; // from SDL's window coordinates to pixels from the lower left corner

private:
    Display() = default;
    Size getUnit() const; // SDL's, in pixels: a dense desktop counts in larger ones

    SDL_Window* m_window = nullptr;
    void* m_context = nullptr;
    bool m_offScreen = false;
};
