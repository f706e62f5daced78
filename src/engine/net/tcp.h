#pragma once
#include <memory>
#include <string>

// A connection for worker threads: its calls block, but never longer than they are told to.
// Every failure is an InputOutputError.
class TcpConnection {
 public:
  TcpConnection(const std::string& host, int port, int connectLimit);  // ms, with the look-up of the name
  ~TcpConnection();

  int ReadByte(int limit);  // ms; -1: the other side has closed the connection

 private:
  struct Handle;
  std::unique_ptr<Handle> handle;
};
