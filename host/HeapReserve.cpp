#include "host/HeapReserve.h"
#include <algorithm>
#include <climits>
#include <cstdlib>
#include <malloc.h>
#include <sys/mman.h>

namespace {

constexpr std::size_t smallPage = 4 << 10;
constexpr std::size_t largePage = 2 << 20;

// Either advice may be refused; it is then only slower.
void touch(char* memory, std::size_t bytes)
{
    madvise(memory, bytes, MADV_HUGEPAGE);
    madvise(memory, bytes, MADV_POPULATE_WRITE);
    for (std::size_t at = 0; at < bytes; at += smallPage)
        static_cast<volatile char*>(memory)[at] = 0;
}

} // namespace

HeapReserve::HeapReserve(std::size_t bytes)
{
    // Large blocks come from the heap too, and what is freed stays in it.
    if (mallopt(M_MMAP_MAX, 0) != 1 || mallopt(M_TRIM_THRESHOLD, INT_MAX) != 1)
        return;
    const std::size_t helpers = std::clamp(std::thread::hardware_concurrency(), 1u, 4u);
    const std::size_t share = bytes / helpers / largePage * largePage;
    if (share == 0 || !(m_block = static_cast<char*>(std::aligned_alloc(largePage, helpers * share))))
        return;
    for (std::size_t i = 0; i < helpers; ++i)
        m_helpers.emplace_back(touch, m_block + i * share, share);
}

HeapReserve::~HeapReserve()
{
    m_helpers.clear();
    std::free(m_block);
}
