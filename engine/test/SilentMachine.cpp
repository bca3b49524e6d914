/*
 * Plays the device in tests: window title, sounds, requests and Java calls are noted in public
 * members that a test reads afterwards. Textures exist as a name and a size without pixels.
 * complete() fills the gaps of a machine with pointers to these parts, so the SilentMachine must
 * outlive the Machine it returns.
 */
#include "engine/test/SilentMachine.h"
#include "engine/app/Host.h"
#include "engine/data/Http.h"

unsigned SilentGraphics::createTexture(std::span<const std::uint8_t>, int width, int height)
{
    // Names start at 1, which leaves 0 free for read() to mean the window; programs draw from the
    // same counter.
    textures[++m_lastName] = {float(width), float(height)};
    return m_lastName;
}

std::vector<std::uint8_t> SilentGraphics::read(unsigned target)
{
    const Size size = target ? textures.at(target) : host::setup().window;
    return std::vector<std::uint8_t>(std::size_t(size.width) * std::size_t(size.height) * 4);
}

bool SilentSpeaker::start(int id, std::string_view path, float volume, bool loop)
{
    started.emplace_back(path);
    voices[id] = {std::string(path), volume, loop};
    return true;
}

void SilentSpeaker::setVolume(int id, float volume)
{
    // Asked first, because operator[] would bring a stopped voice back as an empty one.
    if (voices.contains(id))
        voices[id].volume = volume;
}

void SilentSpeaker::setPaused(int id, bool paused)
{
    if (voices.contains(id))
        voices[id].paused = paused;
}

void SilentNet::setTimeouts(float connect, float read)
{
    connectSeconds = connect;
    readSeconds = read;
}

void SilentNet::send(const HttpRequest& request, int ticket)
{
    requests.push_back({ticket, request.url, request.post, request.body});
}

bool SilentJava::call(const char* method, const char* signature, java::Arguments arguments, java::Argument* answer)
{
    const Call call{method, signature, arguments};
    calls.push_back(call);
    // The local copy is passed on, not the stored one, so the reference holds even if a nested
    // call makes the vector grow.
    return onCall(call, answer);
}

Machine SilentMachine::complete(Machine machine)
{
    return {machine.graphics ? machine.graphics : &graphics, machine.speaker ? machine.speaker : &speaker,
            machine.net ? machine.net : &net, machine.java ? machine.java : &java};
}
