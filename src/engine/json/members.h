#pragma once
#include <string_view>
#include <tuple>
#include <utility>

// A plain struct's members with their names and places, so that nothing lists them a second time.
// It may have up to 64 members, and neither a base class nor C arrays.

// Only addresses inside it are used, never a value, so it is declared and not defined.
template <class T>
struct Specimen {
  T value;
};
template <class T>
extern const Specimen<T> specimen;

struct AnyValue {
  template <class T>
  operator T() const;
};

template <class T, size_t... index>
consteval bool TakesValues(std::index_sequence<index...>) {
  return requires { T{(void(index), AnyValue{})...}; };
}

// As many as the struct can be made from.
template <class T, size_t count = 0>
consteval size_t MemberCount() {
  if constexpr (TakesValues<T>(std::make_index_sequence<count + 1>{}))
    return MemberCount<T, count + 1>();
  else
    return count;
}

// Only a structured binding reaches members without their names, and it has to list a name for each. They
// are made in eights: a0 to a7, b0 to b7 and so on, and at last one to eight of z.
// clang-format off
#define MEMBERS_1(x) x##0
#define MEMBERS_2(x) MEMBERS_1(x), x##1
#define MEMBERS_3(x) MEMBERS_2(x), x##2
#define MEMBERS_4(x) MEMBERS_3(x), x##3
#define MEMBERS_5(x) MEMBERS_4(x), x##4
#define MEMBERS_6(x) MEMBERS_5(x), x##5
#define MEMBERS_7(x) MEMBERS_6(x), x##6
#define MEMBERS_8(x) MEMBERS_7(x), x##7
#define MEMBER_EIGHTS_0
#define MEMBER_EIGHTS_1 MEMBERS_8(a),
#define MEMBER_EIGHTS_2 MEMBER_EIGHTS_1 MEMBERS_8(b),
#define MEMBER_EIGHTS_3 MEMBER_EIGHTS_2 MEMBERS_8(c),
#define MEMBER_EIGHTS_4 MEMBER_EIGHTS_3 MEMBERS_8(d),
#define MEMBER_EIGHTS_5 MEMBER_EIGHTS_4 MEMBERS_8(e),
#define MEMBER_EIGHTS_6 MEMBER_EIGHTS_5 MEMBERS_8(f),
#define MEMBER_EIGHTS_7 MEMBER_EIGHTS_6 MEMBERS_8(g),
#define TIE_MEMBERS(eights, rest)                                    \
  if constexpr (count == eights * 8 + rest) {                        \
    const auto& [MEMBER_EIGHTS_##eights MEMBERS_##rest(z)] = value;  \
    return std::tie(MEMBER_EIGHTS_##eights MEMBERS_##rest(z));       \
  }
#define TIE_MORE_MEMBERS(eights)                                                              \
  TIE_MEMBERS(eights, 1) TIE_MEMBERS(eights, 2) TIE_MEMBERS(eights, 3) TIE_MEMBERS(eights, 4) \
  TIE_MEMBERS(eights, 5) TIE_MEMBERS(eights, 6) TIE_MEMBERS(eights, 7) TIE_MEMBERS(eights, 8)

template <class T>
constexpr auto TieMembers(const T& value) {
  constexpr size_t count = MemberCount<T>();
  static_assert(count >= 1 && count <= 64);
  TIE_MORE_MEMBERS(0) TIE_MORE_MEMBERS(1) TIE_MORE_MEMBERS(2) TIE_MORE_MEMBERS(3)
  TIE_MORE_MEMBERS(4) TIE_MORE_MEMBERS(5) TIE_MORE_MEMBERS(6) TIE_MORE_MEMBERS(7)
}
// clang-format on

template <class T>
inline constexpr auto specimenMembers = TieMembers(specimen<T>.value);

template <class T, size_t index>
using MemberType = std::remove_cvref_t<decltype(std::get<index>(specimenMembers<T>))>;

template <auto address>
consteval auto SpellAddress() {
  return std::string_view(__PRETTY_FUNCTION__);  // "… address = (& specimen<T>.Specimen<T>::value.T::name)]"
}

template <class T, size_t index>
consteval std::string_view MemberName() {
  constexpr std::string_view spelled = SpellAddress<&std::get<index>(specimenMembers<T>)>();
  constexpr size_t end = spelled.find_last_not_of(")]") + 1;
  constexpr size_t start = spelled.find_last_of(":.", end) + 1;
  return spelled.substr(start, end - start);
}

// In bytes from the struct's start. Members lie in their order, each at the next place that suits its type.
template <class T, size_t index>
consteval size_t MemberOffset() {
  size_t end = 0;
  if constexpr (index > 0) end = MemberOffset<T, index - 1>() + sizeof(MemberType<T, index - 1>);
  constexpr size_t step = alignof(MemberType<T, index>);
  return (end + step - 1) / step * step;
}
