#pragma once
#include <cstddef>
#include <memory>
#include <span>
#include <type_traits>

// Memory that lasts until the frame ends, for the lists that the engine hands out.
namespace frameMemory {

void* takeBytes(std::size_t size);
void reset();

template <class T>
std::span<T> take(std::size_t count)
{
    static_assert(std::is_trivially_destructible_v<T>);
    T* items = static_cast<T*>(takeBytes(count * sizeof(T)));
    std::uninitialized_default_construct_n(items, count);
    return {items, count};
}

template <class List>
auto copy(const List& list)
{
    const auto items = take<typename List::value_type>(list.size());
    std::copy(list.begin(), list.end(), items.begin());
    return items;
}

} // namespace frameMemory
