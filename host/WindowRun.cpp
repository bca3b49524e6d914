/*
 * Runs the game loop of the window. Each pass waits for its time, hands the pending SDL events to
 * Input, and then, unless the game is in the background, renews the overlay, runs one frame of the
 * engine and presents it. Input turns events into touches, typing and changes between background
 * and foreground, and its state tells the loop when to rest and when to stop.
 */
#include "host/WindowRun.h"
#include "engine/app/Host.h"
#include "engine/app/Window.h"
#include "host/Display.h"
#include "host/Overlay.h"
#include "host/SoundDevice.h"
#include <SDL.h>
#include <algorithm>
#include <array>
#include <chrono>
#include <thread>

namespace {

// Lets 60 frames begin in a second, however often the display refreshes.
class Pacer {
public:
    // Answers the seconds since the last frame began.
    float waitForFrame()
    {
        // A frame that came a little late is made up for; a stall is not.
        m_due = std::max(m_due + interval, Clock::now() - interval);
        // If a frame begins 5 ms late, the next due time stays where it was, so the next sleep is
        // 5 ms shorter. After a stall of a second the due time lies just one interval back, so no
        // long burst of frames follows.
        std::this_thread::sleep_until(m_due);
        const Clock::time_point now = Clock::now();
        return std::chrono::duration<float>(now - std::exchange(m_last, now)).count();
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr std::chrono::nanoseconds interval{1'000'000'000 / 60};

    Clock::time_point m_due = Clock::now();
    Clock::time_point m_last = m_due;
};

// Tells the engine what the player and the window system do.
class Input {
public:
    Input(Display& display, SoundDevice& sound) : m_display(display), m_sound(sound) {}

    bool isClosed() const { return m_closed; }
    bool isInBackground() const { return m_inBackground; }

    void handle(const SDL_Event& event)
    {
        switch (event.type) {
        case SDL_QUIT:
            m_closed = true;
            return;
        case SDL_WINDOWEVENT:
            return onWindow(event.window);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                onMouse(event.button, event.type == SDL_MOUSEBUTTONDOWN ? host::Finger::down : host::Finger::up);
            return;
        case SDL_MOUSEMOTION:
            // Motion without the left button held is no touch.
            if (event.motion.state & SDL_BUTTON_LMASK)
                onMouse(event.motion, host::Finger::moved);
            return;
        case SDL_FINGERDOWN:
            return onFinger(event.tfinger, host::Finger::down);
        case SDL_FINGERMOTION:
            return onFinger(event.tfinger, host::Finger::moved);
        case SDL_FINGERUP:
            return onFinger(event.tfinger, host::Finger::up);
        case SDL_KEYDOWN:
            return onKeyDown(event.key.keysym.sym);
        case SDL_KEYUP:
            // Acts on release, since SDL repeats the key-down event while a key is held.
            if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
                service<Overlay>()->passBackKey();
            return;
        case SDL_TEXTINPUT:
            return host::type(host::Typing::text, event.text.text);
        case SDL_TEXTEDITING:
            return host::type(host::Typing::composing, event.edit.text);
        }
    }

private:
    void onWindow(const SDL_WindowEvent& event)
    {
        switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            host::resize(m_display.getSize());
            [[fallthrough]];
        case SDL_WINDOWEVENT_EXPOSED:
            if (m_inBackground && !m_hidden) { // no frame will come to do it
                host::redraw();
                m_display.present();
            }
            return;
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_MINIMIZED:
            m_hidden = true;
            break;
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
            m_hidden = false;
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            m_unfocused = event.event == SDL_WINDOWEVENT_FOCUS_LOST;
            break;
        }
        // A hidden window is always in the background, an unfocused one only if focus is needed. A
        // window that is restored but still without focus therefore stays there in that case.
        setInBackground(m_hidden || (m_unfocused && m_needsFocus));
    }

    void setInBackground(bool inBackground)
    {
        // Minimizing can bring several events, such as the loss of focus too; the engine hears of
        // the change once.
        if (std::exchange(m_inBackground, inBackground) == inBackground)
            return;
        m_sound.setPaused(inBackground);
        // Fingers still held are forgotten: their later moves and releases find no slot and are
        // dropped until they touch anew.
        m_fingers = {};
        inBackground ? host::toBackground() : host::toForeground();
    }

    // The mouse is finger 0. SDL also makes mouse events out of touches, which would count twice.
    template <class MouseEvent>
    void onMouse(const MouseEvent& event, host::Finger what)
    {
        if (event.which != SDL_TOUCH_MOUSEID)
            host::touch(0, what, m_display.toPixel({static_cast<float>(event.x), static_cast<float>(event.y)}));
    }

    void onFinger(const SDL_TouchFingerEvent& event, host::Finger what)
    {
        if (SDL_GetTouchDeviceType(event.touchId) != SDL_TOUCH_DEVICE_DIRECT) // a touch pad moves the mouse
            return;
        using Slot = std::optional<SDL_FingerID>;
        // A new finger takes the first empty slot, and a known one is found by its id, so it keeps
        // its number while it is down. An eleventh finger finds no slot and is ignored.
        const auto slot = std::ranges::find(m_fingers, what == host::Finger::down ? Slot() : Slot(event.fingerId));
        if (slot == m_fingers.end())
            return;
        *slot = what == host::Finger::up ? Slot() : Slot(event.fingerId);
        // SDL gives shares of the window counted from the top, while the engine counts pixels from
        // the bottom: 0.25 in a height of 800 becomes 600.
        const Size size = m_display.getSize();
        host::touch(1 + static_cast<int>(slot - m_fingers.begin()), what,
                    {event.x * size.width, (1 - event.y) * size.height});
    }

    static void onKeyDown(SDL_Keycode key)
    {
        if (key == SDLK_BACKSPACE)
            host::type(host::Typing::backspace);
        else if (key == SDLK_RETURN || key == SDLK_KP_ENTER)
            host::type(host::Typing::enter);
    }

    Display& m_display;
    SoundDevice& m_sound;
    // Any value but "0", even none, means that losing focus pauses the game.
    const bool m_needsFocus = window::setting("pause_without_focus") != "0";
    std::array<std::optional<SDL_FingerID>, 10> m_fingers;
    bool m_hidden = false;
    bool m_unfocused = false;
    bool m_inBackground = false;
    bool m_closed = false;
};

} // namespace

void runInWindow(Display& display, SoundDevice& sound)
{
    Input input(display, sound);
    Pacer pacer;
    bool unsaved = false;
    while (!input.isClosed()) {
        // Rests until something happens, but at most a quarter of a second. Given null, SDL leaves
        // the event in the queue for the loop below.
        if (input.isInBackground())
            SDL_WaitEventTimeout(nullptr, 250);
        // Called in the background too, which keeps the time of the last frame fresh. The first
        // frame after a return is thus not handed the whole absence as its step.
        const float seconds = pacer.waitForFrame();
        for (SDL_Event event; SDL_PollEvent(&event);)
            input.handle(event);
        if (input.isInBackground())
            continue;
        // Acts only when the state changes. Showing the tip in every pass would take the overlay
        // down and rebuild it each time; the empty text removes the tip once saving works again.
        if (const bool failing = !host::getStoreTrouble().empty(); std::exchange(unsaved, failing) != failing)
            service<Overlay>()->showTip(failing ? "Progress cannot be saved. Is the disk full?" : "");
        // If the frame below changes the scene, the overlay follows in the next pass.
        service<Overlay>()->keepOnScreen();
        if (!host::frame(seconds))
            return;
        display.present();
    }
}
