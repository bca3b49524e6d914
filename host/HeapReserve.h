#pragma once
#include <cstddef>
#include <thread>
#include <vector>

// Gets the heap ready for atlases, which stay in it where the processor draws. Touching that much fresh
// memory page by page would take longer than all other loading together, so helper threads do it beforehand,
// for as long as this object lives. At its end the memory is malloc's to hand out.
class HeapReserve {
public:
    explicit HeapReserve(std::size_t bytes);
    HeapReserve(const HeapReserve&) = delete;
    ~HeapReserve();

private:
    char* m_block = nullptr;
    std::vector<std::jthread> m_helpers;
};
