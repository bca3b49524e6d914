/*
 * Hands out memory by moving a mark through a list of chunks, and takes it all back at once by
 * setting the mark to the start. The chunks are kept, so later frames reuse them.
 */
#include "engine/core/FrameMemory.h"
#include "engine/core/Lasting.h"
#include <algorithm>
#include <sanitizer/asan_interface.h>
#include <vector>

namespace {

constexpr std::size_t chunkSize = 64 * 1024;
constexpr std::size_t alignment = alignof(std::max_align_t);

constinit Lasting<std::vector<std::vector<std::byte>>> s_chunks;
std::size_t s_chunk = 0;
std::size_t s_used = 0; // of that chunk

} // namespace

void* frameMemory::takeBytes(std::size_t size)
{
    // Rounds up so that the next block is aligned too: with an alignment of 16, 20 bytes take 32.
    size = (size + alignment - 1) / alignment * alignment;
    for (;; ++s_chunk, s_used = 0) {
        // Growing the list moves the inner vectors but not their bytes, so blocks already handed
        // out stay where they are.
        if (s_chunk == s_chunks->size())
            s_chunks->emplace_back(std::max(size, chunkSize));
        std::vector<std::byte>& chunk = (*s_chunks)[s_chunk];
        if (s_used + size <= chunk.size()) {
            ASAN_UNPOISON_MEMORY_REGION(chunk.data() + s_used, size);
            s_used += size;
            return chunk.data() + s_used - size;
        }
    }
}

void frameMemory::reset()
{
    for (std::size_t i = 0; i <= s_chunk && i < s_chunks->size(); ++i) // the sanitizer finds an answer that was kept
        ASAN_POISON_MEMORY_REGION((*s_chunks)[i].data(), i < s_chunk ? (*s_chunks)[i].size() : s_used);
    s_chunk = s_used = 0;
}
