#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <vector>

struct HttpRequest {
  std::string address;                 // https only
  std::vector<std::string> headers{};  // "Content-Type: application/json"; nothing of them stays in memory
  std::string body{};
  double timeLimit = 18;              // s, for everything together
  size_t mostBytes = 1048576;         // of the answer; one more breaks it off
  std::string trustedCertificates{};  // PEM, instead of the system's, for a server of one's own
};

struct HttpAnswer {
  int status = 0;  // 0: none came; a failed transfer may have one
  std::string body;
  std::string failure;  // empty when the whole answer is there, whatever its status; a redirect is a failure
};

// A POST request that runs on its own thread, for a routine on the main thread:
//   HttpCall call({.address = endpoint, .headers = {...}, .body = text});
//   co_await Until([&] { return call.Done(); });
//   if (call.Answer().status == 200) …
class HttpCall {
 public:
  explicit HttpCall(HttpRequest request);
  ~HttpCall();  // aborts it

  void Abort();  // at once; the call is done then, with a failure
  bool Done() const { return done; }
  const HttpAnswer& Answer() const { return answer; }  // once it is done

 private:
  void Run(std::stop_token aborted);

  struct Transfer;
  HttpRequest request;
  HttpAnswer answer;
  std::unique_ptr<Transfer> transfer;
  std::atomic<bool> done = false;
  std::jthread thread;
};
