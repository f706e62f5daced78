#pragma once
#include <openssl/ssl.h>

#include <functional>
#include <memory>
#include <string>

#include "companions/listener.h"

// A web server for "localhost" with a certificate of its own making.
class WebServer {
 public:
  // Gets a whole request and gives what is sent back before the connection is closed;
  // an empty answer sends nothing and waits until the client has gone. Runs on a thread of its own.
  explicit WebServer(std::function<std::string(const std::string& request)> answer);

  std::string Address(const std::string& host = "localhost") const {
    return "https://" + host + ":" + std::to_string(listener.Port());
  }
  const std::string& Certificate() const { return certificate; }  // PEM

 private:
  void Serve(int connection);

  std::function<std::string(const std::string&)> answer;
  std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context;
  const std::string certificate;
  Listener listener;
};
