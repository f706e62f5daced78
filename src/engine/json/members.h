#pragma once
#include <cstddef>
#include <string_view>
#include <utility>

// A plain struct's members with their names, so that nothing lists them a second time. It may have up to 64,
// and neither a base class nor C arrays.

// Only addresses inside it are used, so no value is ever made.
template <class T>
union Specimen {
  constexpr Specimen() : none() {}
  constexpr ~Specimen() {}
  char none;
  T value;
};
template <class T>
inline constexpr Specimen<T> specimen;

struct AnyValue {
  template <class T>
  operator T() const {
    throw;  // nobody calls it
  }
};

template <class T, size_t... index>
consteval bool TakesValues(std::index_sequence<index...>) {
  return requires { T{(void(index), AnyValue{})...}; };
}

// As many as the struct can be made from. Longer steps first, since each try costs the compiler time.
template <class T, size_t known = 0, size_t step = 4>
consteval size_t MemberCount() {
  if constexpr (TakesValues<T>(std::make_index_sequence<known + step>{}))
    return MemberCount<T, known + step, step>();
  else if constexpr (step == 1)
    return known;
  else
    return MemberCount<T, known, step / 4>();
}

// The members' addresses inside the specimen.
template <auto... addresses>
struct MemberList {};

// Only a structured binding reaches members without their names, and it has to list a name for each. They
// are made in eights: a0 to a7, b0 to b7 and so on, and at last one to eight of z.
// clang-format off
#define MEMBERS_1(sign, x) sign x##0
#define MEMBERS_2(sign, x) MEMBERS_1(sign, x), sign x##1
#define MEMBERS_3(sign, x) MEMBERS_2(sign, x), sign x##2
#define MEMBERS_4(sign, x) MEMBERS_3(sign, x), sign x##3
#define MEMBERS_5(sign, x) MEMBERS_4(sign, x), sign x##4
#define MEMBERS_6(sign, x) MEMBERS_5(sign, x), sign x##5
#define MEMBERS_7(sign, x) MEMBERS_6(sign, x), sign x##6
#define MEMBERS_8(sign, x) MEMBERS_7(sign, x), sign x##7
#define MEMBER_EIGHTS_0(sign)
#define MEMBER_EIGHTS_1(sign) MEMBERS_8(sign, a),
#define MEMBER_EIGHTS_2(sign) MEMBER_EIGHTS_1(sign) MEMBERS_8(sign, b),
#define MEMBER_EIGHTS_3(sign) MEMBER_EIGHTS_2(sign) MEMBERS_8(sign, c),
#define MEMBER_EIGHTS_4(sign) MEMBER_EIGHTS_3(sign) MEMBERS_8(sign, d),
#define MEMBER_EIGHTS_5(sign) MEMBER_EIGHTS_4(sign) MEMBERS_8(sign, e),
#define MEMBER_EIGHTS_6(sign) MEMBER_EIGHTS_5(sign) MEMBERS_8(sign, f),
#define MEMBER_EIGHTS_7(sign) MEMBER_EIGHTS_6(sign) MEMBERS_8(sign, g),
#define LIST_MEMBERS(eights, rest)                                                     \
  if constexpr (count == eights * 8 + rest) {                                          \
    const auto& [MEMBER_EIGHTS_##eights() MEMBERS_##rest(, z)] = specimen<T>.value;    \
    return MemberList<MEMBER_EIGHTS_##eights(&) MEMBERS_##rest(&, z)>();               \
  }
#define LIST_MORE_MEMBERS(eights)                                                                 \
  LIST_MEMBERS(eights, 1) LIST_MEMBERS(eights, 2) LIST_MEMBERS(eights, 3) LIST_MEMBERS(eights, 4) \
  LIST_MEMBERS(eights, 5) LIST_MEMBERS(eights, 6) LIST_MEMBERS(eights, 7) LIST_MEMBERS(eights, 8)

template <class T>
consteval auto ListMembers() {
  constexpr size_t count = MemberCount<T>();
  static_assert(count >= 1 && count <= 64);
  LIST_MORE_MEMBERS(0) LIST_MORE_MEMBERS(1) LIST_MORE_MEMBERS(2) LIST_MORE_MEMBERS(3)
  LIST_MORE_MEMBERS(4) LIST_MORE_MEMBERS(5) LIST_MORE_MEMBERS(6) LIST_MORE_MEMBERS(7)
}
// clang-format on

template <auto address>
consteval auto SpellAddress() {
  return std::string_view(__PRETTY_FUNCTION__);  // "… address = (& specimen<T>.Specimen<T>::value.T::name)]"
}

template <auto address>
consteval std::string_view MemberName() {
  constexpr std::string_view spelled = SpellAddress<address>();
  constexpr size_t end = spelled.find_last_not_of(")]") + 1;
  constexpr size_t start = spelled.find_last_of(":.", end) + 1;
  return spelled.substr(start, end - start);
}
