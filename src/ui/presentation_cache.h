#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

// Texts that take work to make and are drawn in every pass, by a number that stands for what they tell.
// A new scope, such as another language, forgets them all.
class QzPresentationCache {
 public:
  const std::string* TryGet(std::string_view scope, int64_t key);  // none: make it and put it here
  const std::string& Put(int64_t key, std::string text);
  int Misses = 0;  // texts that were made

 private:
  std::unordered_map<int64_t, std::string> rows;
  std::string context;
};
