#pragma once
#include <openssl/ssl.h>

#include <functional>
#include <memory>
#include <string>

#include "tests/engine/device/scratch_folder.h"
#include "tests/engine/net/listener.h"

// A web server for "localhost" with a certificate of its own making.
class TlsServer {
 public:
  // Gets a whole request and gives what is sent back before the connection is closed;
  // an empty answer sends nothing and waits until the client has gone.
  explicit TlsServer(std::function<std::string(const std::string& request)> answer);

  std::string Address(const std::string& host = "localhost") const {
    return "https://" + host + ":" + std::to_string(listener.Port()) + "/desk";
  }
  const std::string& Certificate() const { return certificate; }  // a PEM file

 private:
  void Serve(int connection);

  std::function<std::string(const std::string&)> answer;
  std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context;
  const ScratchFolder folder;
  const std::string certificate = folder / "server.pem";
  Listener listener;
};
