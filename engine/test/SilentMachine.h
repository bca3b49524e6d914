#pragma once
#include "engine/app/Machine.h"
#include "engine/core/Function.h"
#include <map>
#include <set>
#include <string>

// The four parts of a machine that does nothing and remembers what it was told.

class SilentGraphics : public Graphics {
public:
    std::string title;
    bool keyboardShown = false;
    std::map<unsigned, Size> textures; // those alive
    bool unpacksAtlases = true;        // off, a test starts sooner and finds no damaged atlas

    void openWindow(std::string_view name, const Rect&, float) override { title = name; }
    void showKeyboard(bool shown) override { keyboardShown = shown; }
    int getTextureUnits() const override { return Batch::mostTextures; }
    bool needsAtlasPixels() const override { return unpacksAtlases; }
    unsigned createTexture(std::span<const std::uint8_t> rgba, int width, int height) override;
    void updateTexture(unsigned, const Rect&, std::span<const std::uint8_t>) override {}
    void dropTexture(unsigned texture) override { textures.erase(texture); }
    unsigned createProgram(std::string_view, std::string&) override { return ++m_lastName; }
    void dropProgram(unsigned) override {}
    void setView(Size, const Rect&) override {}
    void clear(unsigned) override {}
    void draw(unsigned, std::span<const Vertex>, std::span<const Batch>) override {}
    std::vector<std::uint8_t> read(unsigned target) override; // transparent

private:
    unsigned m_lastName = 0;
};

class SilentSpeaker : public Speaker {
public:
    struct Voice {
        std::string path;
        float volume;
        bool loop;
        bool paused = false;
    };
    std::set<std::string> preloaded;
    std::vector<std::string> started; // paths, in order
    std::map<int, Voice> voices;      // by id, until they are stopped

    void preload(std::string_view path) override { preloaded.emplace(path); }
    bool start(int id, std::string_view path, float volume, bool loop) override;
    void stopAll() override { voices.clear(); }
    void setVolume(int id, float volume) override;
    void setPaused(int id, bool paused) override;
    void stop(int id) override { voices.erase(id); }
};

class SilentNet : public Net {
public:
    struct Request {
        int ticket; // a test answers with host::answer()
        std::string url;
        bool post;
        std::string body;
    };
    std::vector<Request> requests;
    float connectSeconds = 0;
    float readSeconds = 0;

    void setTimeouts(float connect, float read) override;
    void send(const HttpRequest& request, int ticket) override;
};

class SilentJava : public JavaSide {
public:
    struct Call {
        std::string method;
        std::string signature;
        std::vector<java::Argument> arguments;
    };
    std::vector<Call> calls;
    Function<bool(const Call&, java::Argument* answer)> onCall; // without one, no method is found

    bool call(const char* method, const char* signature, java::Arguments arguments, java::Argument* answer) override;
    std::string read(java::Text text) override { return *static_cast<std::string*>(text); } // tests pass these
    void deliver() override {}
};

struct SilentMachine {
    SilentGraphics graphics;
    SilentSpeaker speaker;
    SilentNet net;
    SilentJava java;

    Machine complete(Machine machine); // stands in for the parts that are null
};
