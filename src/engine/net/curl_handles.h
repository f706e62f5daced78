#pragma once
#include <curl/curl.h>

#include <memory>

#include "engine/base/errors.h"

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

// Ready for use on any thread, and quick to give up: a name that is still being looked up holds nobody.
inline CurlEasy MakeCurl() {
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  CurlEasy easy(started == CURLE_OK ? curl_easy_init() : nullptr);
  if (!easy) throw InvalidOperationError("The network library doesn't start");
  curl_easy_setopt(easy.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy.get(), CURLOPT_QUICK_EXIT, 1L);
  return easy;
}
