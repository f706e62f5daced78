#pragma once
#include <thread>
#include <vector>

// The channels of the practice server: each greets whoever connects to its port on this machine.
class PracticeChannels {
 public:
  explicit PracticeChannels(const char* address = "127.0.0.1", int silent = 0);  // one of them may not answer
  ~PracticeChannels();
  PracticeChannels(const PracticeChannels&) = delete;
  PracticeChannels& operator=(const PracticeChannels&) = delete;

 private:
  void Greet() const;

  std::vector<int> sockets;
  std::thread thread;
};
