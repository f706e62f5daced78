/*
 * Takes connections on a loopback port and hands them to `serve` one after another on its own
 * thread. The mutex guards `open` and `over`. Through these the destructor cuts off the connection
 * being served.
 */
#include "companions/listener.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <utility>

#include "engine/base/errors.h"

Listener::Listener(std::function<void(int)> serve)
    : socket(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  // The port is still 0 here, so the system picks one, and getsockname tells which.
  if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(socket, 8) != 0 ||
      getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
    throw InputOutputError("There is no port for a server");
  port = ntohs(address.sin_port);
  thread = std::thread([this, serve = std::move(serve)] {
    for (int connection; (connection = accept(socket, nullptr, nullptr)) >= 0; Close())
      if (Open(connection)) serve(connection);
  });
}

Listener::~Listener() {
  shutdown(socket, SHUT_RDWR);  // ends the wait for the next connection
  {
    const std::lock_guard lock(mutex);
    // A connection already opened is shut down below; Open refuses a later one, so join can't wait
    // on it.
    over = true;
    if (open >= 0) shutdown(open, SHUT_RDWR);
  }
  thread.join();
  close(socket);
}

bool Listener::Open(int connection) {
  const std::lock_guard lock(mutex);
  open = connection;
  return !over;
}

void Listener::Close() {
  const std::lock_guard lock(mutex);
  close(std::exchange(open, -1));
}
