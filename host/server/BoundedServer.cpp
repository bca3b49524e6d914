#include "host/server/BoundedServer.h"
#include <poll.h>

namespace {

using Clock = std::chrono::steady_clock;

constexpr std::size_t longestRequest = 4096; // bytes, head and body together
constexpr std::chrono::milliseconds longestCall{1500};

// The library's own waits anew for every byte, and reads a line of any length.
class Connection final : public httplib::Stream {
public:
    explicit Connection(socket_t socket) : m_socket(socket) {}
    Connection(const Connection&) = delete;
    ~Connection() override { close(m_socket); }

    bool is_readable() const override { return m_bytesLeft > 0 && waitFor(POLLIN); }
    bool is_writable() const override { return waitFor(POLLOUT); }

    ssize_t read(char* bytes, std::size_t size) override
    {
        const ssize_t count = is_readable() ? recv(m_socket, bytes, std::min(size, m_bytesLeft), MSG_DONTWAIT) : -1;
        m_bytesLeft -= std::max<ssize_t>(count, 0);
        return count;
    }

    ssize_t write(const char* bytes, std::size_t size) override
    {
        return is_writable() ? send(m_socket, bytes, size, MSG_DONTWAIT | MSG_NOSIGNAL) : -1;
    }

    socket_t socket() const override { return m_socket; }
    void get_remote_ip_and_port(std::string&, int&) const override {} // both ends are this machine
    void get_local_ip_and_port(std::string&, int&) const override {}

private:
    bool waitFor(short event) const
    {
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(m_deadline - Clock::now()).count();
        pollfd wanted = {m_socket, event, 0};
        return left > 0 && poll(&wanted, 1, int(left)) > 0;
    }

    const socket_t m_socket;
    const Clock::time_point m_deadline = Clock::now() + longestCall;
    std::size_t m_bytesLeft = longestRequest;
};

// A body must say its size, and ranges could ask for the same file a thousand times.
httplib::Server::HandlerResponse refuseUnsized(const httplib::Request& request, httplib::Response& response)
{
    if (request.has_header("Transfer-Encoding") || (request.method != "GET" && !request.has_header("Content-Length")))
        response.status = 411;
    else if (request.has_header("Range"))
        response.status = 400;
    else
        return httplib::Server::HandlerResponse::Unhandled;
    return httplib::Server::HandlerResponse::Handled;
}

} // namespace

BoundedServer::BoundedServer()
{
    new_task_queue = [] { return new httplib::ThreadPool(1); }; // one request after the other
    set_pre_routing_handler(refuseUnsized);
}

bool BoundedServer::process_and_close_socket(socket_t socket)
{
    Connection connection(socket);
    bool closed = false;
    return svr_sock_ != INVALID_SOCKET && process_request(connection, true, closed, {}); // after stop() none is heard
}
