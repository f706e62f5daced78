/*
 * Keeps finished texts by number until the scope changes or the cache is full.
 */
#include "ui/presentation_cache.h"

namespace {
constexpr size_t mostRows = 512;
}

const std::string* QzPresentationCache::TryGet(std::string_view scope, int64_t key) {
  if (scope != context) {
    rows.clear();
    context = scope;
  }
  const auto row = rows.find(key);
  return row == rows.end() ? nullptr : &row->second;
}

const std::string& QzPresentationCache::Put(int64_t key, std::string text) {
  // This also ends pointers and references handed out earlier.
  if (rows.size() >= mostRows) rows.clear();
  ++Misses;
  return rows[key] = std::move(text);
}
