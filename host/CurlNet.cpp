/*
 * Turns each request into a Transfer and runs all of them on one thread through a single curl
 * multi handle. The sending thread puts a transfer into m_waiting under the lock and wakes the
 * worker, which moves it to m_active and from then on is alone in touching it. A transfer ends
 * when curl reports it done or when it has been silent too long; its result then goes to
 * host::answer() on the worker's thread. Transfers still unfinished when the worker ends get no
 * answer.
 */
#include "host/CurlNet.h"
#include "engine/app/Host.h"
#include "engine/data/Http.h"
#include "host/Owned.h"
#include <algorithm>
#include <chrono>
#include <curl/curl.h>
#include <list>
#include <mutex>
#include <thread>

namespace {

using Clock = std::chrono::steady_clock;

// A server that never stops sending, fast or drop by drop, must neither fill the memory nor be waited for without end.
constexpr std::size_t longestAnswer = 32 << 20; // bytes
// With a longest silence of 60 seconds a transfer may take 720 in all.
constexpr int longestTransfer = 12;             // times the longest silence

// One request from its sending to its answer. It holds copies, since the game's objects are not for other threads.
class Transfer {
public:
    Transfer(const HttpRequest& request, int ticket, float connectSeconds, float readSeconds)
        : m_ticket(ticket), m_longestSilence(readSeconds)
    {
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 5L);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L); // a name look-up that hangs is not waited for
        set(CURLOPT_CONNECTTIMEOUT_MS, std::max(static_cast<long>(connectSeconds * 1000), 0L));
        set(CURLOPT_TIMEOUT_MS, std::max(static_cast<long>(longestTransfer * readSeconds * 1000), 0L));
        if (request.url.starts_with("http://127.0.0.1:")) // a proxy would look for it on its own machine
            set(CURLOPT_PROXY, "");
        set(CURLOPT_HTTPHEADER, m_withheldHeaders.get());
        set(CURLOPT_ERRORBUFFER, m_error);
        set(CURLOPT_WRITEFUNCTION, &Transfer::receive);
        set(CURLOPT_WRITEDATA, this);
        // The size has to be set before the copy is made; otherwise curl would measure the body as
        // a C string and stop at its first zero byte.
        if (request.post) {
            set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            set(CURLOPT_COPYPOSTFIELDS, request.body.data());
        }
    }

    CURL* getHandle() const { return m_handle.get(); }

    // The library has no time-out for reading alone.
    bool hasFallenSilent()
    {
        // The pre-transfer time stays 0 until the connection is ready. Until then the clock is set
        // back at each call, so connecting does not count as silence.
        curl_off_t connected = 0, sent = 0;
        long headers = 0;
        curl_easy_getinfo(getHandle(), CURLINFO_PRETRANSFER_TIME_T, &connected);
        curl_easy_getinfo(getHandle(), CURLINFO_SIZE_UPLOAD_T, &sent);
        curl_easy_getinfo(getHandle(), CURLINFO_HEADER_SIZE, &headers);
        // Any growth in bytes sent, headers or body counts as a sign of life, so a slow upload is
        // not taken for silence.
        const std::size_t traffic = sent + headers + m_body.size();
        if (!connected || std::exchange(m_traffic, traffic) != traffic)
            m_lastHeard = Clock::now();
        // A longest silence of 0 or less switches the check off.
        return m_longestSilence.count() > 0 && Clock::now() - m_lastHeard > m_longestSilence;
    }

    void answer(CURLcode result)
    {
        // Stays 0 when no response came, for instance when the connection failed.
        long status = 0;
        curl_easy_getinfo(getHandle(), CURLINFO_RESPONSE_CODE, &status);
        // The text in the buffer tells more than the general one for the code, but curl does not
        // fill it for each failure.
        const char* error = result == CURLE_OK ? "" : m_error[0] ? m_error : curl_easy_strerror(result);
        host::answer(m_ticket, static_cast<int>(status), std::move(m_body), error);
    }

private:
    template <class T>
    void set(CURLoption option, T value)
    {
        curl_easy_setopt(getHandle(), option, value);
    }

    static std::size_t receive(char* bytes, std::size_t, std::size_t count, void* transfer)
    {
        // The limit is checked after appending, so the body may exceed it by one block before the
        // transfer ends.
        std::string& body = static_cast<Transfer*>(transfer)->m_body;
        return body.append(bytes, count).size() <= longestAnswer ? count : 0; // 0 ends it as a failure
    }

    int m_ticket;
    std::chrono::duration<float> m_longestSilence;
    Clock::time_point m_lastHeard = Clock::now();
    // The largest value there is, so the first comparison finds a change and starts the clock.
    std::size_t m_traffic = -1;
    std::string m_body;
    char m_error[CURL_ERROR_SIZE] = "";
    // A name with nothing after the colon makes curl leave that header out. The list stands before
    // m_handle so that it is destroyed after the handle that uses it.
    Owned<curl_slist, curl_slist_free_all> m_withheldHeaders{
        curl_slist_append(curl_slist_append(nullptr, "Accept:"), "Expect:")};
    Owned<CURL, curl_easy_cleanup> m_handle{curl_easy_init()};
};

} // namespace

class CurlNet::Worker {
public:
    ~Worker()
    {
        // The stop comes before the waking, or the thread could wake, see no request and sleep
        // again. m_thread, as the last member, is then destroyed first and joins while the lists
        // and the multi handle still exist.
        m_thread.request_stop();
        curl_multi_wakeup(m_multi.get());
    }

    void add(std::unique_ptr<Transfer> transfer)
    {
        const std::lock_guard locked(m_lock);
        m_waiting.push_back(std::move(transfer));
        // If the thread is not in its poll just now, the next poll returns at once, so no transfer
        // is overlooked.
        curl_multi_wakeup(m_multi.get());
    }

private:
    using Transfers = std::list<std::unique_ptr<Transfer>>;

    void run(const std::stop_token& stop)
    {
        while (!stop.stop_requested()) {
            takeWaiting();
            int running = 0;
            curl_multi_perform(m_multi.get(), &running);
            // Removing the handle makes the message invalid, so its result is handed over as a
            // value before finish() does that.
            while (const CURLMsg* done = curl_multi_info_read(m_multi.get(), &running))
                finish(std::ranges::find(m_active, done->easy_handle, &Transfer::getHandle), done->data.result);
            for (auto transfer = m_active.begin(); transfer != m_active.end();)
                transfer = (*transfer)->hasFallenSilent() ? finish(transfer, CURLE_OPERATION_TIMEDOUT) : ++transfer;
            // While transfers are active the thread looks up at least every 50 milliseconds to
            // check for silence. With none it may sleep for a minute, since add() and the
            // destructor wake it.
            curl_multi_poll(m_multi.get(), nullptr, 0, m_active.empty() ? 60'000 : 50, nullptr);
        }
        // The handles must leave the multi handle before the transfers that own them are
        // destroyed.
        for (const auto& transfer : m_active)
            curl_multi_remove_handle(m_multi.get(), transfer->getHandle());
    }

    void takeWaiting()
    {
        const std::lock_guard locked(m_lock);
        for (const auto& transfer : m_waiting)
            curl_multi_add_handle(m_multi.get(), transfer->getHandle());
        m_active.splice(m_active.end(), m_waiting);
    }

    Transfers::iterator finish(Transfers::iterator transfer, CURLcode result)
    {
        curl_multi_remove_handle(m_multi.get(), (*transfer)->getHandle());
        (*transfer)->answer(result);
        return m_active.erase(transfer);
    }

    Owned<CURLM, curl_multi_cleanup> m_multi{curl_multi_init()};
    std::mutex m_lock;
    Transfers m_waiting; // under the lock
    Transfers m_active;  // the thread's own
    // Must stay the last member: the thread starts at once and uses all those above.
    std::jthread m_thread{[this](const std::stop_token& stop) { run(stop); }};
};

CurlNet::CurlNet() { curl_global_init(CURL_GLOBAL_DEFAULT); }

CurlNet::~CurlNet()
{
    // The thread must have ended before curl's global cleanup; left to the member's own
    // destruction, it would end after it.
    m_worker.reset();
    curl_global_cleanup();
}

void CurlNet::setTimeouts(float connectSeconds, float readSeconds)
{
    // Holds for requests sent from now on; a Transfer takes the values when it is made.
    m_connectSeconds = connectSeconds;
    m_readSeconds = readSeconds;
}

void CurlNet::send(const HttpRequest& request, int ticket)
{
    if (!m_worker)
        m_worker = std::make_unique<Worker>();
    m_worker->add(std::make_unique<Transfer>(request, ticket, m_connectSeconds, m_readSeconds));
}
