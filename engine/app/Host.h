#pragma once
#include "engine/app/Machine.h"
#include "engine/core/TextMap.h"
#include "engine/node/Events.h"
#include <string>

class Application;

// How the program around the engine drives it. Called by host/ and by TestStage, never by the game.
namespace host {

// What the program has found out about the place where it runs.
struct Setup {
    Size window;                // in pixels
    std::string assetFolder;    // ends in a separator
    std::string writableFolder; // ends in a separator
    std::string storeFile;      // "": the store lives in memory
    int language = 0;
    TextMap<std::string> settings;
};
Setup& setup(); // as given to start()

// The application may be null. False when it refuses to launch, or the saved data cannot be opened: it would
// take the player for a new one.
bool start(Application* application, const Machine& machine, Setup setup);
void resize(Size window);
Rect viewport();                    // the window's pixels that show the design area
Vec2 toPixel(Vec2 designPoint);     // for touches that are made up
void quit();                        // the present frame is the last
bool frame(float secondsSinceLast); // false once the game has ended
void redraw();                      // the last frame again, for a window that has lost it
void stop();

const std::string& getStoreTrouble(); // why the store's file is not open or not up to date; "" while all is well
const std::string& getDamagedStore(); // where this start has put a damaged file, to begin a new one; else ""
void settleStore();                   // tries again what is unsaved, and leaves all in the one file

enum class Finger { down, moved, up, cancelled };
void touch(int finger, Finger what, Vec2 pixel); // from the window's lower left corner
void releaseKey(events::Key key);
enum class Typing { text, composing, backspace, enter }; // composing: the unfinished text of an input method
void type(Typing what, std::string_view text = {});
void toBackground();
void toForeground();
void answer(int ticket, int status, std::string body, std::string error); // from any thread

struct Figures {
    int drawCalls; // of the last frame
    int nodes;
    int bodies;
};
Figures countFigures();

} // namespace host
