/*
 * Sends one HTTPS POST with libcurl and gathers the answer on a thread of its own. The constructor
 * sets up the whole transfer and starts the thread last. From then on Run fills the answer, and
 * setting `done` as its final step is what lets another thread read it. The destructor joins the
 * thread through Abort before it takes the handles apart.
 */
#include "engine/net/http.h"

#include "engine/device/secret.h"
#include "engine/net/curl_handles.h"

struct HttpCall::Transfer {
  CurlHeaders headers;
  CurlEasy easy = MakeCurl();
  CurlMulti multi = MakeCurlMulti();
  bool tooLarge = false;
  bool headersEnded = false;  // the library takes what is cut off among them for an answer without a body
};

HttpCall::HttpCall(HttpRequest asked) : request(std::move(asked)), transfer(std::make_unique<Transfer>()) {
  // The list keeps its own copy of each header, so the text here can be wiped at once.
  for (std::string& header : request.headers) {
    transfer->headers.reset(curl_slist_append(transfer->headers.release(), header.c_str()));
    Wipe(header);
  }

  const auto seeHeader = +[](char* bytes, size_t, size_t count, void* user) {
    const std::string_view line(bytes, count);
    bool& ended = static_cast<Transfer*>(user)->headersEnded;
    if (line.starts_with("HTTP/")) ended = false;  // the real answer may follow a provisional one
    if (line == "\r\n" || line == "\n") ended = true;
    return count;
  };
  // Called for each piece of the body.
  const auto receive = +[](char* bytes, size_t, size_t count, void* user) {
    HttpCall& call = *static_cast<HttpCall*>(user);
    // With a limit of 1048576, a body of just that size passes. Returning 0 for a larger one makes
    // the library fail the transfer, and the flag lets Run name the cause.
    call.transfer->tooLarge = call.answer.body.size() + count > call.request.mostBytes;
    if (call.transfer->tooLarge) return size_t{0};
    call.answer.body.append(bytes, count);
    return count;
  };

  CURL* easy = transfer->easy.get();
  curl_easy_setopt(easy, CURLOPT_URL, request.address.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "https");
  // The library keeps only the pointer, so the body has to stay unchanged in `request` while the
  // transfer lives.
  curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.data());
  curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer->headers.get());
  curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeLimit * 1000));
  curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, seeHeader);
  curl_easy_setopt(easy, CURLOPT_HEADERDATA, transfer.get());
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, receive);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
  if (std::string& trusted = request.trustedCertificates; !trusted.empty()) {
    curl_blob certificates{trusted.data(), trusted.size(), CURL_BLOB_NOCOPY};
    curl_easy_setopt(easy, CURLOPT_CAINFO_BLOB, &certificates);
    curl_easy_setopt(easy, CURLOPT_PROXY, "");  // it is reached directly
  }
  curl_multi_add_handle(transfer->multi.get(), easy);

  thread = std::jthread([this](std::stop_token aborted) { Run(aborted); });
}

HttpCall::~HttpCall() {
  Abort();
  curl_multi_remove_handle(transfer->multi.get(), transfer->easy.get());
}

void HttpCall::Abort() {
  thread.request_stop();
  if (thread.joinable()) thread.join();
}

void HttpCall::Run(std::stop_token aborted) {
  constexpr int longestWait = 1000;  // ms; an abort and whatever comes from the server end it early
  CURLM* multi = transfer->multi.get();
  // A wakeup that comes before the poll ends the next poll at once, so an abort between the check
  // and the wait isn't missed.
  const std::stop_callback wake(aborted, [&] { curl_multi_wakeup(multi); });

  // Stands when a stop ends the loop before the transfer has a result.
  answer.failure = "Aborted";
  while (!aborted.stop_requested()) {
    int running = 0, left = 0;
    curl_multi_perform(multi, &running);
    if (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
      const CURLcode result = message->data.result;
      // The size goes first, since the library itself would report only a failed write.
      answer.failure = transfer->tooLarge        ? "The answer is too large"
                       : result != CURLE_OK      ? curl_easy_strerror(result)
                       : !transfer->headersEnded ? "The answer is cut off"
                                                 : "";
      break;
    }
    curl_multi_poll(multi, nullptr, 0, longestWait, nullptr);
  }

  long status = 0;
  curl_easy_getinfo(transfer->easy.get(), CURLINFO_RESPONSE_CODE, &status);
  answer.status = static_cast<int>(status);
  // Redirects aren't followed, so a 302 arrives as a complete answer and becomes a failure here.
  if (answer.failure.empty() && status >= 300 && status < 400) answer.failure = "Redirected";
  done = true;
}
