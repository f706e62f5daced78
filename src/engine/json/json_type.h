/*
 * Turns C++ types into constant tables that tell a reader or writer without templates where each
 * value lies and how to handle it. DescribeJson picks a kind by what the type can do, and for a
 * struct it takes the members from ListMembers and computes their offsets. Tables refer to one
 * another by address, so a nested type leads from table to table. Lists and optionals also carry
 * small functions that get the untyped pointer and cast it back, so a table must only be used with
 * a value of its own type.
 */
#pragma once
#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/json/members.h"

struct JsonMember;

// How a value lies in memory, for the one reader and the one writer of all records.
struct JsonType {
  enum class Kind : uint8_t {
    Bool,
    Int32,
    Uint32,
    Int64,
    Uint64,
    Float,
    Double,
    Text,
    Record,
    Array,  // of a fixed length
    List,
    BoolList,  // has no element that one could point to
    Optional,
  };
  Kind kind;
  size_t size = 0;  // in bytes

  std::span<const JsonMember> members{};  // of a Record

  // Of an Array, a List and an Optional, which is a list of at most one:
  const JsonType* element = nullptr;
  std::span<const std::byte> (*elements)(const void* list) = nullptr;
  void* (*add)(void* list) = nullptr;  // gives the new element
  // Null for a type that has no empty state of its own here; the reader then leaves such a value
  // alone when it meets a null.
  void (*clear)(void* list) = nullptr;
};

struct JsonMember {
  std::string_view name;
  size_t offset;
  const JsonType* type;
};

template <class T>
struct JsonTypeOf {
  static const JsonType type;
};

template <class T, auto... addresses>
constexpr auto DescribeMembers(MemberList<addresses...>) {
  // They lie in their order, each at the next place that suits its type.
  const auto roundUp = [](size_t offset, size_t step) { return (offset + step - 1) / step * step; };
  size_t end = 0;
  const auto place = [&]<class Member>(const Member*) {
    const size_t offset = roundUp(end, alignof(Member));
    end = offset + sizeof(Member);
    return offset;
  };
  // The braces evaluate their items from left to right, which place relies on, since each call
  // moves end on.
  const std::array members{JsonMember{MemberName<addresses>(), place(addresses),
                                      &JsonTypeOf<std::remove_cvref_t<decltype(*addresses)>>::type}...};
  // The computed layout must fill the struct exactly. During constant evaluation a throw is a
  // compile error, so wrong offsets of this sort never reach the reader.
  if (roundUp(end, alignof(T)) != sizeof(T)) throw "a record has no bit fields and no alignment of its own";
  return members;
}
template <class T>
inline constexpr auto jsonMembers = DescribeMembers<T>(ListMembers<T>());

template <class List>
std::span<const std::byte> ElementBytes(const List& list) {
  return std::as_bytes(std::span(list));
}
// An optional looks like a list of none or one, so the writer needs no other access to it.
template <class T>
std::span<const std::byte> ElementBytes(const std::optional<T>& maybe) {
  if (!maybe) return {};
  return std::as_bytes(std::span(&*maybe, 1));
}

template <class T>
constexpr JsonType DescribeJson() {
  using Kind = JsonType::Kind;
  constexpr size_t size = sizeof(T);
  if constexpr (std::is_same_v<T, bool>) {
    // The order of the branches matters: a bool is also integral, and std::vector<bool> also has
    // emplace_back, so both are caught before the general case.
    return {Kind::Bool, size};
  } else if constexpr (std::integral<T>) {
    static_assert(size == 4 || size == 8, "whole numbers have 32 or 64 bits");
    if (size == 4) return {std::is_signed_v<T> ? Kind::Int32 : Kind::Uint32, size};
    return {std::is_signed_v<T> ? Kind::Int64 : Kind::Uint64, size};
  } else if constexpr (std::floating_point<T>) {
    return {std::is_same_v<T, float> ? Kind::Float : Kind::Double, size};
  } else if constexpr (std::is_same_v<T, std::string>) {
    return {Kind::Text, size};
  } else if constexpr (std::is_same_v<T, std::vector<bool>>) {
    return {Kind::BoolList, size};
  } else if constexpr (requires(T list) { list.emplace_back(); }) {
    return {.kind = Kind::List,
            .size = size,
            .element = &JsonTypeOf<typename T::value_type>::type,
            .elements = [](const void* list) { return ElementBytes(*static_cast<const T*>(list)); },
            .add = [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); },
            .clear = [](void* list) { static_cast<T*>(list)->clear(); }};
  } else if constexpr (requires(T maybe) { maybe.has_value(); }) {
    return {.kind = Kind::Optional,
            .size = size,
            .element = &JsonTypeOf<typename T::value_type>::type,
            .elements = [](const void* maybe) { return ElementBytes(*static_cast<const T*>(maybe)); },
            .add = [](void* maybe) -> void* { return &static_cast<T*>(maybe)->emplace(); },
            .clear = [](void* maybe) { static_cast<T*>(maybe)->reset(); }};
  } else if constexpr (requires { std::tuple_size<T>::value; }) {
    return {.kind = Kind::Array,
            .size = size,
            .element = &JsonTypeOf<typename T::value_type>::type,
            .elements = [](const void* array) { return ElementBytes(*static_cast<const T*>(array)); }};
  } else {
    static_assert(std::is_aggregate_v<T>, "a record is a plain struct");
    return {.kind = Kind::Record, .size = size, .members = jsonMembers<T>};
  }
}

// Being constinit, the tables are ready before any dynamic initialization runs.
template <class T>
constinit const JsonType JsonTypeOf<T>::type = DescribeJson<T>();
