#pragma once
#include <cstdint>
#include <type_traits>

// A number of the documents that tells things apart, such as an actor's or an event's. Nobody adds it up, so
// it is read whole (`LimitNumbers`). For that it is another type than `int64_t`, though it holds the same.
using ToldId = std::conditional_t<std::is_same_v<int64_t, long>, long long, long>;
static_assert(sizeof(ToldId) == sizeof(int64_t));
