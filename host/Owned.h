#pragma once
#include <memory>
#include <type_traits>

// A thing of a C library, with the function that gives it back: Owned<CURL, curl_easy_cleanup>.
template <class T, auto release>
using Owned = std::unique_ptr<T, std::integral_constant<decltype(release), release>>;
