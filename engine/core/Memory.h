#pragma once
#include <cstddef>

// What stands behind `new`. The game's thread is served from free lists, so that a warm frame asks
// the system for nothing; other threads get the system's memory.
namespace memory {

void serveThisThread();
long countRequests();             // how often the game's thread has had to ask the system
std::size_t countReservedBytes(); // by the free lists, in use or not

} // namespace memory
