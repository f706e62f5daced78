#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct QzChat;

// Private conversations, one for each other player. Capitals in names don't count.
class QzWhisperInbox {
 public:
  // `shown`: with whom the player talks right now. True: somebody else has written.
  bool Observe(const QzChat& chat, std::string_view shown);
  void Read(std::string_view peer);
  void Ensure(const std::string& peer);  // there is a conversation, if only an empty one
  void Close(std::string_view peer);     // there isn't
  void Reset() { *this = {}; }

  std::vector<std::string> Peers() const;  // who wrote last comes first
  std::string FirstUnread() const;         // the one of them with unread messages; empty: nobody
  int Count(std::string_view peer) const;  // messages that weren't read
  const std::string& LastIncoming() const { return lastIncoming; }

 private:
  struct Thread {
    std::string name;
    int64_t last = 0;  // the newest message's serial
    int unread = 0;
  };
  const Thread* Find(std::string_view peer) const;
  Thread& With(const std::string& peer);

  std::vector<Thread> threads;
  int64_t session = -1, seen = 0;
  std::string lastIncoming;
};
