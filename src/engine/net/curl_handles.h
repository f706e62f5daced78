#pragma once
#include <curl/curl.h>
#include <malloc.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <memory>

#include "engine/base/errors.h"
#include "engine/device/secret.h"

// The network library's handles, for the .cpp files here.

template <auto release>
struct CurlRelease {
  template <class T>
  void operator()(T* handle) const {
    release(handle);
  }
};
using CurlEasy = std::unique_ptr<CURL, CurlRelease<curl_easy_cleanup>>;
using CurlMulti = std::unique_ptr<CURLM, CurlRelease<curl_multi_cleanup>>;
using CurlHeaders = std::unique_ptr<curl_slist, CurlRelease<curl_slist_free_all>>;
using CurlAddress = std::unique_ptr<CURLU, CurlRelease<curl_url_cleanup>>;

// The library's memory. What it gives back is wiped first, because requests may carry a proof of who sends
// them.
struct CurlMemory {
  static void Free(void* memory) {
    if (memory) WipeMemory(memory, malloc_usable_size(memory));
    free(memory);
  }
  static void* Resize(void* memory, size_t size) {
    void* larger = malloc(size);
    if (!larger || !memory) return larger;
    memcpy(larger, memory, std::min(size, malloc_usable_size(memory)));
    Free(memory);
    return larger;
  }
};

// Before any handle, since the first one would start the library with memory of its own.
inline void StartCurl() {
  static const CURLcode started =
      curl_global_init_mem(CURL_GLOBAL_DEFAULT, malloc, CurlMemory::Free, CurlMemory::Resize, strdup, calloc);
  if (started != CURLE_OK) throw InvalidOperationError("The network library doesn't start");
}

inline CurlMulti MakeCurlMulti() {
  StartCurl();
  return CurlMulti(curl_multi_init());
}

// Ready for use on any thread, and quick to give up: a name that is still being looked up holds nobody.
inline CurlEasy MakeCurl() {
  StartCurl();
  CurlEasy easy(curl_easy_init());
  if (!easy) throw InvalidOperationError("The network library has no memory");
  curl_easy_setopt(easy.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy.get(), CURLOPT_QUICK_EXIT, 1L);
  return easy;
}
