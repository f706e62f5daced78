#pragma once
#include <functional>
#include <mutex>
#include <thread>

// A server on this machine that hands each connection to `serve`, one after the other.
class Listener {
 public:
  explicit Listener(std::function<void(int connection)> serve);
  ~Listener();  // ends the connection that is open, too
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;

  int Port() const { return port; }

 private:
  bool Open(int connection);
  void Close();

  int socket, port = 0;
  std::mutex mutex;
  int open = -1;  // the connection
  bool over = false;
  std::thread thread;
};
