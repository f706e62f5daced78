#pragma once
#include <array>
#include <cstddef>
#include <string_view>
#include <tuple>
#include <utility>

// The members of a plain struct with their names, so that nothing has to list them a second time.
// A struct may have up to 64 members, no base class and no C arrays.

namespace fields_detail {

struct Anything {
  template <class T>
  operator T() const;
};

template <class T, size_t... I>
consteval bool TakesThatMany(std::index_sequence<I...>) {
  return requires { T{(void(I), Anything{})...}; };
}

template <class T, size_t n = 0>
consteval size_t Count() {
  if constexpr (TakesThatMany<T>(std::make_index_sequence<n + 1>{}))
    return Count<T, n + 1>();
  else
    return n;
}

// Never defined: only its members' addresses are asked for, and their spelling is their name.
template <class T>
struct Sample {
  T value;
};
template <class T>
extern const Sample<T> sample;

template <auto address>
consteval auto Spelling() {
  return std::string_view(
      __PRETTY_FUNCTION__);  // … [with auto address = (& sample<T>.Sample<T>::value.T::name)]
}
template <auto address>
consteval std::string_view NameAt() {
  constexpr std::string_view spelling = Spelling<address>();
  constexpr size_t end = spelling.find_last_not_of(")]") + 1;
  constexpr size_t start = spelling.find_last_of(":.", end) + 1;
  return spelling.substr(start, end - start);
}

// A structured binding is the only way to members without their names, and it has to list one name for each.
#define FIELDS_1(p) p##0
#define FIELDS_2(p) FIELDS_1(p), p##1
#define FIELDS_3(p) FIELDS_2(p), p##2
#define FIELDS_4(p) FIELDS_3(p), p##3
#define FIELDS_5(p) FIELDS_4(p), p##4
#define FIELDS_6(p) FIELDS_5(p), p##5
#define FIELDS_7(p) FIELDS_6(p), p##6
#define FIELDS_8(p) FIELDS_7(p), p##7
#define EIGHTS_0
#define EIGHTS_1 FIELDS_8(a),
#define EIGHTS_2 EIGHTS_1 FIELDS_8(b),
#define EIGHTS_3 EIGHTS_2 FIELDS_8(c),
#define EIGHTS_4 EIGHTS_3 FIELDS_8(d),
#define EIGHTS_5 EIGHTS_4 FIELDS_8(e),
#define EIGHTS_6 EIGHTS_5 FIELDS_8(f),
#define EIGHTS_7 EIGHTS_6 FIELDS_8(g),
#define TIE(eights, rest)                              \
  if constexpr (count == eights * 8 + rest) {          \
    auto& [EIGHTS_##eights FIELDS_##rest(z)] = record; \
    return std::tie(EIGHTS_##eights FIELDS_##rest(z)); \
  } else
#define TIE_EIGHT(eights) \
  TIE(eights, 1)          \
  TIE(eights, 2) TIE(eights, 3) TIE(eights, 4) TIE(eights, 5) TIE(eights, 6) TIE(eights, 7) TIE(eights, 8)

template <class T>
constexpr auto Tie(T& record) {
  constexpr size_t count = Count<std::remove_const_t<T>>();
  TIE_EIGHT(0)
  TIE_EIGHT(1)
  TIE_EIGHT(2) TIE_EIGHT(3) TIE_EIGHT(4) TIE_EIGHT(5) TIE_EIGHT(6)
      TIE_EIGHT(7) static_assert(count <= 64 && count > 0);
}

}  // namespace fields_detail
