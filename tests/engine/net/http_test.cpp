/*
 * Runs HttpCall against web servers on this machine and checks what HttpAnswer says afterwards.
 * Each server answers through a lambda, which also records or counts the requests it sees. Wait
 * drives a call to its end; the last test handles HttpCall directly to abort it or drop it
 * unfinished.
 */
#include "engine/net/http.h"

#include <gtest/gtest.h>

#include "companions/web_server.h"

namespace {

// A global, so that it is set before main starts the tests; the 1 replaces a value already in the
// environment.
const int noProxy = setenv("no_proxy", "*", 1);  // the servers are on this machine

// The length is taken from the body, so cutting the finished reply short makes it incomplete. A
// header passed in must bring its own line end.
std::string Reply(const std::string& status, const std::string& body, const std::string& header = {}) {
  return "HTTP/1.1 " + status + "\r\n" + header + "Content-Length: " + std::to_string(body.size()) +
         "\r\n\r\n" + body;
}

// Has no limit of its own: it relies on the call becoming done, by an answer, a failure or the
// request's time limit.
HttpAnswer Wait(HttpRequest request) {
  HttpCall call(std::move(request));
  while (!call.Done()) std::this_thread::yield();
  return call.Answer();
}

}  // namespace

TEST(Http, PostsTheBodyWithItsHeaders) {
  // Declared before the server, whose handler writes to it, and so destroyed after it.
  std::string seen;
  WebServer server([&](const std::string& request) {
    seen = request;
    return Reply("200 OK", "{\"ok\":true}");
  });
  const HttpAnswer answer =
      Wait({.address = server.Address() + "/desk",
            .headers = {"Content-Type: application/json; charset=utf-8", "User-Agent: Desk/1"},
            .body = "{\"body\":\"Őrző\"}",
            .trustedCertificates = server.Certificate()});
  EXPECT_EQ(answer.failure, "");
  EXPECT_EQ(answer.status, 200);
  EXPECT_EQ(answer.body, "{\"ok\":true}");
  EXPECT_TRUE(seen.starts_with("POST /desk HTTP/1.1\r\n"));
  EXPECT_NE(seen.find("\r\nContent-Type: application/json; charset=utf-8\r\n"), std::string::npos);
  EXPECT_NE(seen.find("\r\nUser-Agent: Desk/1\r\n"), std::string::npos);
  EXPECT_TRUE(seen.ends_with("\r\n\r\n{\"body\":\"Őrző\"}"));
}

TEST(Http, TellsWhatBecameOfEachAnswer) {
  const std::string large(1000, 'a');
  // A failure does not erase a status already received. With mostBytes at 1000, a body of 1000
  // bytes is complete and one of 1001 is not. The cut to 40 characters leaves 38 of headers and 2
  // of the 7 promised bytes. The redirect is not followed, and 100 Continue gives way to the final
  // status.
  const struct {
    std::string reply;
    int status;
    bool complete;
  } cases[] = {
      {Reply("401 Unauthorized", "{}"), 401, true},
      {Reply("200 OK", large), 200, true},
      {Reply("200 OK", large + "a"), 200, false},
      {Reply("302 Found", "", "Location: /elsewhere\r\n"), 302, false},
      {Reply("200 OK", "cut off").substr(0, 40), 200, false},
      {"HTTP/1.1 200 OK\r\nContent-Le", 200, false},
      {"HTTP/1.1 100 Continue\r\n\r\n" + Reply("200 OK", "{}"), 200, true},
      {"not http\r\n\r\n", 0, false},
  };
  for (const auto& [reply, status, complete] : cases) {
    int requests = 0;
    HttpAnswer answer;
    {
      WebServer server([&](const std::string&) { return ++requests, reply; });
      answer =
          Wait({.address = server.Address(), .mostBytes = 1000, .trustedCertificates = server.Certificate()});
    }
    EXPECT_EQ(answer.status, status) << reply.substr(0, 60);
    EXPECT_EQ(answer.failure.empty(), complete) << reply.substr(0, 60) << answer.failure;
    EXPECT_LE(answer.body.size(), 1000u);
    // Neither a redirect nor a failure may lead to a second request.
    EXPECT_EQ(requests, 1);
  }
}

TEST(Http, TrustsOnlyTheRightServer) {
  int requests = 0;
  WebServer server([&](const std::string&) { return ++requests, Reply("200 OK", ""); });
  const HttpRequest cases[] = {
      {.address = server.Address()},  // unknown certificate
      {.address = server.Address("127.0.0.1"), .trustedCertificates = server.Certificate()},  // another name
  };
  for (const HttpRequest& request : cases) EXPECT_NE(Wait(request).failure, "") << request.address;
  // The refusal must come before the request is sent, not after the answer.
  EXPECT_EQ(requests, 0);
}

TEST(Http, SaysNothingInTheClear) {
  int connections = 0;
  // Counts bare connections, so even connecting before the refusal would be noticed.
  const Listener open([&](int) { ++connections; });
  EXPECT_NE(Wait({.address = "http://localhost:" + std::to_string(open.Port())}).failure, "");
  EXPECT_EQ(connections, 0);
}

TEST(Http, GivesUpAndIsGivenUp) {
  WebServer silent([](const std::string&) { return ""; });
  HttpRequest request{
      .address = silent.Address(), .timeLimit = 0.2, .trustedCertificates = silent.Certificate()};
  EXPECT_NE(Wait(request).failure, "");

  // Raised so that the time limit can't be what ends the next calls.
  request.timeLimit = 3600;
  HttpCall call(request);
  EXPECT_FALSE(call.Done());
  call.Abort();
  EXPECT_TRUE(call.Done());
  EXPECT_EQ(call.Answer().failure, "Aborted");
  const HttpCall forgotten(request);  // the test ends only if this one lets go too
}
