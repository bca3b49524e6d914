#pragma once
#include "engine/app/Machine.h"
#include <memory>

class Display;

// Draws the engine's batches with OpenGL ES 2, on a display that outlives it. Where the context is of
// version 3 it also keeps textures at a half and a quarter of their size, for small windows.
class GlGraphics final : public Graphics {
public:
    explicit GlGraphics(Display& display);
    ~GlGraphics() override;

    static bool processorDraws(); // the open display has no graphics card behind it

    void openWindow(std::string_view title, const Rect& place, float scale) override;
    void showKeyboard(bool shown) override;
    int getTextureUnits() const override;
    unsigned createTexture(std::span<const std::uint8_t> rgba, int width, int height) override;
    void updateTexture(unsigned texture, const Rect& pixels, std::span<const std::uint8_t> rgba) override;
    void dropTexture(unsigned texture) override;
    unsigned createProgram(std::string_view fragmentSource, std::string& complaint) override;
    void dropProgram(unsigned program) override;
    void setView(Size design, const Rect& viewport) override;
    void clear(unsigned target) override;
    void draw(unsigned target, std::span<const Vertex> vertices, std::span<const Batch> batches) override;
    std::vector<std::uint8_t> read(unsigned target) override; // of the window: all of it, borders too

    // Off: what is drawn to the window is dropped. That makes frames that nobody looks at much faster.
    void setFillsWindow(bool fills) { m_fillsWindow = fills; }

private:
    struct Inside;
    Display& m_display;
    bool m_fillsWindow = true;
    std::unique_ptr<Inside> m_inside;
};
