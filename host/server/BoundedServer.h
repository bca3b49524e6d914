#pragma once
#include <httplib.h>

// The HTTP library's server, with a limit to what one caller can take from it. A connection carries one small
// request and is over in a second and a half, however it behaves; so long at most it holds up the next, or the end.
class BoundedServer : public httplib::Server {
public:
    BoundedServer();

private:
    bool process_and_close_socket(socket_t socket) override;
};
