#include "engine/core/FrameMemory.h"
#include "engine/core/Lasting.h"
#include <algorithm>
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
    size = (size + alignment - 1) / alignment * alignment;
    for (;; ++s_chunk, s_used = 0) {
        if (s_chunk == s_chunks->size())
            s_chunks->emplace_back(std::max(size, chunkSize));
        std::vector<std::byte>& chunk = (*s_chunks)[s_chunk];
        if (s_used + size <= chunk.size()) {
            s_used += size;
            return chunk.data() + s_used - size;
        }
    }
}

void frameMemory::reset() { s_chunk = s_used = 0; }
