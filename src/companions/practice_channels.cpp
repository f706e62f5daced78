/*
 * Listens at the channel ports of one address, sends two bytes to whoever connects and hangs up.
 * The list of sockets is complete before the thread starts and stays unchanged until it has ended,
 * so Greet reads it without a lock.
 */
#include "companions/practice_channels.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "entry/channels.h"

namespace {

// Below 0 when the port can't be had. Several programs may listen at it.
int ListenAt(const char* host, int port) {
  const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0), yes = 1;
  setsockopt(socket, SOL_SOCKET, SO_REUSEPORT, &yes, sizeof yes);
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(port))};
  inet_pton(AF_INET, host, &address.sin_addr);
  if (bind(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 && listen(socket, 8) == 0)
    return socket;
  close(socket);
  return -1;
}

}  // namespace

PracticeChannels::PracticeChannels(const char* address, int silent) {
  for (int channel = 1; channel <= QzChannels239::count; ++channel)
    if (channel != silent) sockets.push_back(ListenAt(address, QzChannels239::Port(channel)));
  std::erase(sockets, -1);
  thread = std::thread([this] { Greet(); });
}

PracticeChannels::~PracticeChannels() {
  for (const int socket : sockets) shutdown(socket, SHUT_RDWR);  // ends the wait for the next connection
  thread.join();
  // Only after the join, since Greet could otherwise still be using these numbers.
  for (const int socket : sockets) close(socket);
}

void PracticeChannels::Greet() const {
  std::vector<pollfd> waiting;
  for (const int socket : sockets) waiting.push_back({socket, POLLIN, 0});
  // With no sockets, poll would wait forever, and the destructor's join with it.
  while (!waiting.empty() && poll(waiting.data(), waiting.size(), -1) > 0)
    for (const pollfd& channel : waiting) {
      if (!channel.revents) continue;
      const int connection = accept(channel.fd, nullptr, nullptr);
      // This is how the thread ends once the destructor has shut the sockets down.
      if (connection < 0) return;
      // MSG_NOSIGNAL keeps a peer that has already gone from ending the program with SIGPIPE.
      send(connection, "\xFD\x01", 2, MSG_NOSIGNAL);
      close(connection);
    }
}
