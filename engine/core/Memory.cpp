/*
 * Replaces the global new and delete. A served thread takes blocks from free lists by size class,
 * which are filled by cutting pages from one large reserved arena; other threads, and requests
 * above 32 KB, go to malloc. A block's address tells on return whether it belongs to the arena,
 * and its page tells the class. Arena blocks that other threads free pass through atomic lists,
 * which the served thread empties when its own list has run out. With the address sanitizer,
 * malloc serves everything and the lists are merely counted.
 */
#include "engine/core/Memory.h"
#include <atomic>
#include <bit>
#include <cstdint>
#include <cstdlib>
#include <malloc.h>
#include <new>
#include <sys/mman.h>

namespace {

// Blocks come in steps of 16 bytes up to 1 KB, then in powers of two.
constexpr std::size_t step = 16;
constexpr std::size_t largestStepped = 1024;
constexpr std::size_t largest = 32 * 1024;
constexpr int steppedClasses = largestStepped / step;
// The five are 2, 4, 8, 16 and 32 KB.
constexpr int classCount = steppedClasses + 5;

// Sizes 1 to 16 give class 0 and 17 gives class 1. 1025 to 2048 give class 64, and 32 KB gives 68,
// the last.
int classOf(std::size_t size)
{
    if (size <= largestStepped)
        return size ? int((size - 1) / step) : 0;
    return steppedClasses + int(std::bit_width((size - 1) / largestStepped)) - 1;
}

// The free lists have no lock, so no more than one thread may ever set this.
constinit thread_local bool s_served = false;
long s_requests = 0;
std::size_t s_reserved = 0;

void* askSystem(std::size_t size)
{
    if (s_served)
        ++s_requests;
    // malloc(0) may answer null, which the caller would take for a lack of memory.
    return std::malloc(size ? size : 1);
}

#ifdef __SANITIZE_ADDRESS__

// The sanitizer must see every block come and go. The lists are only counted here, so that tests
// still learn when the real ones would have run dry.
long s_spare[classCount];

void* take(std::size_t size)
{
    if (!s_served || size > largest || s_spare[classOf(size)] == 0)
        return askSystem(size);
    --s_spare[classOf(size)];
    return std::malloc(size ? size : 1);
}

void giveBack(void* block)
{
    if (block && s_served && malloc_usable_size(block) <= largest)
        ++s_spare[classOf(malloc_usable_size(block))];
    std::free(block);
}

#else

constexpr std::size_t pageSize = 64 * 1024;
constexpr std::size_t arenaSize = 256 * 1024 * 1024; // of addresses: memory is taken page by page

struct FreeBlock {
    FreeBlock* next;
};

std::atomic<char*> s_arena = nullptr;
// A page keeps its class for good, so a delete that is given no size can still find the right
// list.
std::uint8_t s_classOfPage[arenaSize / pageSize];
FreeBlock* s_free[classCount];
std::atomic<FreeBlock*> s_freedByOthers[classCount];

std::size_t sizeOf(int sizeClass)
{
    return sizeClass < steppedClasses ? (sizeClass + 1) * step : largestStepped << (sizeClass - steppedClasses + 1);
}

FreeBlock* cutPage(int sizeClass)
{
    // The arena is mapped at the first need, since new may be called before anything could set it
    // up.
    if (!s_arena) {
        void* arena =
            mmap(nullptr, arenaSize, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
        if (arena == MAP_FAILED)
            return nullptr;
        s_arena = static_cast<char*>(arena);
    }
    if (s_reserved == arenaSize)
        return nullptr;

    char* page = s_arena + s_reserved;
    s_classOfPage[s_reserved / pageSize] = std::uint8_t(sizeClass);
    s_reserved += pageSize;
    ++s_requests;

    const std::size_t size = sizeOf(sizeClass);
    FreeBlock* first = nullptr;
    // Cuts from the end so that the list starts at the lowest address. Blocks of 48 bytes give
    // 1365 to a page and leave 16 bytes unused.
    for (std::size_t i = pageSize / size; i-- > 0;)
        first = new (page + i * size) FreeBlock{first};
    return first;
}

void* take(std::size_t size)
{
    if (!s_served || size > largest)
        return askSystem(size);
    const int sizeClass = classOf(size);
    FreeBlock* block = s_free[sizeClass];
    // Takes the whole list in one exchange. Popping a single block would have to read its next
    // while other threads change the head.
    if (!block)
        block = s_freedByOthers[sizeClass].exchange(nullptr);
    if (!block)
        block = cutPage(sizeClass);
    // With the arena used up the system helps out, and the address sends such a block back to
    // free() later.
    if (!block)
        return askSystem(size);
    s_free[sizeClass] = block->next;
    return block;
}

void giveBack(void* memory)
{
    const char* arena = s_arena.load(std::memory_order_relaxed);
    // The subtraction is unsigned, so an address below the arena wraps to a huge offset and one
    // comparison covers both sides. Null ends up in free(), which ignores it.
    const std::size_t offset = std::uintptr_t(memory) - std::uintptr_t(arena);
    if (!arena || offset >= arenaSize)
        return std::free(memory);

    const int sizeClass = s_classOfPage[offset / pageSize];
    auto* block = static_cast<FreeBlock*>(memory);
    if (s_served) {
        block->next = s_free[sizeClass];
        s_free[sizeClass] = block;
        return;
    }
    // If another thread changes the head first, the failed exchange writes the new head into
    // block->next and the loop tries again.
    block->next = s_freedByOthers[sizeClass];
    while (!s_freedByOthers[sizeClass].compare_exchange_weak(block->next, block)) {
    }
}

#endif

void* takeOrThrow(std::size_t size)
{
    if (void* block = take(size))
        return block;
    throw std::bad_alloc();
}

} // namespace

void memory::serveThisThread() { s_served = true; }
long memory::countRequests() { return s_requests; }
std::size_t memory::countReservedBytes() { return s_reserved; }

void* operator new(std::size_t size) { return takeOrThrow(size); }
void* operator new[](std::size_t size) { return takeOrThrow(size); }
void* operator new(std::size_t size, const std::nothrow_t&) noexcept { return take(size); }
void* operator new[](std::size_t size, const std::nothrow_t&) noexcept { return take(size); }
void operator delete(void* block) noexcept { giveBack(block); }
void operator delete[](void* block) noexcept { giveBack(block); }
void operator delete(void* block, std::size_t) noexcept { giveBack(block); }
void operator delete[](void* block, std::size_t) noexcept { giveBack(block); }
void operator delete(void* block, const std::nothrow_t&) noexcept { giveBack(block); }
void operator delete[](void* block, const std::nothrow_t&) noexcept { giveBack(block); }
