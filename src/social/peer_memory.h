#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/text/unicode.h"

// Something that is remembered of other players, by name. Capitals don't count.
template <class What>
class PeerMemory {
 public:
  const What* Find(std::string_view name) const {  // none: nothing is
    const auto known = all.find(name);
    return known == all.end() ? nullptr : &known->second;
  }
  void Remember(const std::string& name, What what) {
    if (all.size() >= most && !all.contains(name)) all.erase(all.begin());
    all.insert_or_assign(name, std::move(what));
  }
  void Forget(std::string_view name) {
    if (const auto known = all.find(name); known != all.end()) all.erase(known);
  }
  void Clear() { all.clear(); }
  auto begin() const { return all.begin(); }  // names, each with what is remembered
  auto end() const { return all.end(); }

 private:
  static constexpr size_t most = 32;
  std::map<std::string, What, LessIgnoringCase> all;
};
