#pragma once
#include <memory>
#include <stop_token>
#include <string>

// A connection for worker threads: its calls block, but never longer than they are told to, and end at once
// when a stop is requested. Every failure is an InputOutputError.
class TcpConnection {
 public:
  // In ms, with the look-up of the name.
  TcpConnection(const std::string& host, int port, int connectLimit, std::stop_token stop = {});
  ~TcpConnection();

  int ReadByte(int limit);  // ms; -1: the other side has closed the connection

 private:
  struct Handle;
  std::unique_ptr<Handle> handle;
};
