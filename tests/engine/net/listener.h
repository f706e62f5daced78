/*
 * Accepts connections on a loopback port of the system's choosing and runs the handler for them on
 * one background thread. The constructor returns once the port is listening, so a client may
 * connect at once.
 */
#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <stdexcept>
#include <thread>

// A server on this machine that hands each connection to `serve`, one after the other.
class Listener {
 public:
  explicit Listener(std::function<void(int connection)> serve) : socket(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    // The port in the address is still 0, which lets the system pick one; getsockname then tells
    // which.
    if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(socket, 8) != 0 ||
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
      throw std::runtime_error("no port for the test");
    port = ntohs(address.sin_port);
    // Started last, as the thread uses the socket. It also keeps `this`, so the object must stay
    // in place.
    thread = std::thread([this, serve = std::move(serve)] {
      for (int connection; (connection = accept(socket, nullptr, nullptr)) >= 0; close(connection))
        serve(connection);
    });
  }
  ~Listener() {
    shutdown(socket, SHUT_RDWR);  // ends the wait for the next connection
    // The handler must return before this can end.
    thread.join();
    close(socket);
  }
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;

  int Port() const { return port; }

 private:
  int socket, port;
  std::thread thread;
};
