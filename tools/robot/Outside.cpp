/*
 * Stands in for the world around the game: requests fail at once, and ads are played by a clock of
 * frames. call() only queues an ad's reports; deliver() counts the frame and hands them to the
 * game when they are due.
 */
#include "tools/robot/Outside.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "engine/app/Host.h"
#include "engine/app/Window.h"

namespace robot {
namespace {

java::Argument getOnlineValue(const std::string& key, const java::Argument& otherwise)
{
    const std::string_view value = window::setting("online." + key);
    return value.empty() ? otherwise : std::string(value);
}

} // namespace

void DeadNet::send(const HttpRequest&, int ticket) { host::answer(ticket, 0, "", "the robot's phone has no net"); }

bool Advertiser::call(const char* name, const char* signature, java::Arguments arguments, java::Argument* answer)
{
    const std::string_view method = name;
    if (method == "showVideo")
        play(Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess,
             Java_com_tolvane_helper_PlatformHelper_videoADFinished);
    else if (method == "showInterstitial")
        play(Java_com_tolvane_helper_PlatformHelper_interstitialADShowSuccessCallback,
             Java_com_tolvane_helper_PlatformHelper_interstitialADFinished);
    else if (method == "isVideoActive" || method == "isInterstitialActive" || method == "verifySensitiveWords")
        *answer = 1;
    else if (method == "getOnlineValue")
        *answer = getOnlineValue(std::get<std::string>(arguments.begin()[0]), arguments.begin()[1]);
    else
        return std::string_view(signature).ends_with('V') && method != "purchase";
    return true;
}

// Called at frame 10, the start is reported at 11 and the end at 370.
void Advertiser::play(Report atStart, Report atEnd)
{
    constexpr int frames = 6 * 60; // the game does not pay for less than five seconds
    m_pending.push_back({m_frame, atStart});
    m_pending.push_back({m_frame + frames, atEnd});
}

void Advertiser::deliver()
{
    // Only the front is looked at, so an ad begun during another waits for that one's end.
    for (++m_frame; !m_pending.empty() && m_pending.front().frame <= m_frame; m_pending.pop_front())
        m_pending.front().report(nullptr, nullptr);
}

} // namespace robot
