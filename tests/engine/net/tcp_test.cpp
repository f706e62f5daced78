/*
 * Checks TcpConnection against small local servers: reading bytes, running out of time, being
 * stopped from another thread and failing to connect. Each server is declared before its client,
 * so the client closes first and a handler waiting in recv can return.
 */
#include "engine/net/tcp.h"

#include <gtest/gtest.h>
#include <sys/socket.h>

#include "companions/listener.h"
#include "engine/base/errors.h"

constexpr int patient = 60000;  // ms; only a fault waits so long

TEST(Tcp, ReadsWhatTheServerSaysFirst) {
  // FD must arrive as 253, not as a negative char, because -1 stands for the end once the handler
  // returns and the connection is closed.
  const Listener server([](int connection) { send(connection, "\xFD\x01", 2, 0); });
  for (const char* host : {"127.0.0.1", "localhost"}) {
    TcpConnection connection(host, server.Port(), patient);
    EXPECT_EQ(connection.ReadByte(patient), 253);
    EXPECT_EQ(connection.ReadByte(patient), 1);
    EXPECT_EQ(connection.ReadByte(patient), -1);
  }
}

TEST(Tcp, DoesNotWaitForASilentServer) {
  const Listener server([](int connection) {
    char byte;
    EXPECT_EQ(recv(connection, &byte, 1, 0), 0);  // nothing is sent to it either
  });
  TcpConnection connection("127.0.0.1", server.Port(), patient);
  EXPECT_THROW(connection.ReadByte(20), InputOutputError);
}

TEST(Tcp, EndsAtOnceWhenNobodyWaits) {
  const Listener server([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);
  });
  std::stop_source stop;
  TcpConnection connection("127.0.0.1", server.Port(), patient, stop.get_token());
  // The stop may come before or during the read; both must end it.
  const std::jthread other([&] { stop.request_stop(); });
  EXPECT_THROW(connection.ReadByte(patient), InputOutputError);
  EXPECT_THROW(TcpConnection("127.0.0.1", server.Port(), patient, stop.get_token()), InputOutputError);
}

TEST(Tcp, SaysWhenThereIsNobody) {
  // The temporary listener is gone after this line, leaving a port where nobody listens.
  const int closed = Listener([](int) {}).Port();
  EXPECT_THROW(TcpConnection("127.0.0.1", closed, patient), InputOutputError);
  for (const char* host : {"", "a b", "127.0.0.1/x", "user@127.0.0.1"})
    EXPECT_THROW(TcpConnection(host, closed, patient), InputOutputError) << host;
  EXPECT_THROW(TcpConnection("127.0.0.1", 70000, patient), InputOutputError);
}
