/*
 * Matches network answers to the requests that asked for them. A request is stored under a new
 * ticket and passed to the host's network; the host reports back from whichever thread it likes,
 * which merely queues the answer. The frame then collects the queue and runs the handlers on its
 * own thread.
 */
#include "engine/data/Http.h"
#include "engine/app/Host.h"
#include "engine/data/HttpAnswers.h"
#include <map>
#include <mutex>
#include <vector>

namespace {

struct Arrival {
    int ticket;
    int status; // 0: no server answered
    std::string body;
    std::string error;
};

// The only thing that other threads touch. Tickets count on for the whole process, so a late answer
// can never meet another request.
std::mutex arrivalsLock;
std::vector<Arrival> arrivals;
int lastTicket = 0;

struct OpenRequests : Object {
    std::map<int, HttpRequest> byTicket;
};

// Empties the queue under the lock and returns, so handlers run unlocked and may themselves cause
// new answers, which wait for the next call.
std::vector<Arrival> takeArrivals()
{
    const std::lock_guard locked(arrivalsLock);
    return std::exchange(arrivals, {});
}

} // namespace

void http::send(HttpRequest request)
{
    const int ticket = ++lastTicket;
    // The request is stored before the network hears of it, so its answer will find it.
    machine().net->send(service<OpenRequests>()->byTicket[ticket] = std::move(request), ticket);
}

void http::setTimeouts(float connectSeconds, float readSeconds)
{
    machine().net->setTimeouts(connectSeconds, readSeconds);
}

void http::deliverAnswers()
{
    for (Arrival& arrival : takeArrivals()) {
        // Taken out before the handler runs: a second answer to this ticket finds nothing, and the
        // handler may send new requests.
        const auto asked = service<OpenRequests>()->byTicket.extract(arrival.ticket);
        if (!asked)
            continue;
        const bool success = arrival.error.empty() && arrival.status >= 200 && arrival.status <= 299;
        // A 404 without an error text reads "status 404", so a failure always has a reason.
        if (!success && arrival.error.empty())
            arrival.error = "status " + std::to_string(arrival.status);
        asked.mapped().onAnswer({asked.mapped(), success, std::move(arrival.body), std::move(arrival.error)});
    }
}

void host::answer(int ticket, int status, std::string body, std::string error)
{
    const std::lock_guard locked(arrivalsLock);
    arrivals.push_back({ticket, status, std::move(body), std::move(error)});
}
