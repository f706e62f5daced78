#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class QzMorvGame;
struct QzChat;

// What is said in the game, aloud and in private, as the server tells it; and the way to say something.
class ChatFeed {
 public:
  explicit ChatFeed(QzMorvGame& game) : game(game) {}

  bool ReadChatIndependently();  // each frame; true: there is something new
  void ForgetPlayer();
  const std::shared_ptr<const QzChat>& Newest() const { return chat; }  // none: nothing was told yet

  // A text as the server reads it; none: it has characters that the server doesn't know.
  std::optional<std::vector<uint8_t>> Encoded(std::string_view text) const;
  bool Say(int channel, const std::vector<uint8_t>& line);
  bool Whisper(const std::vector<uint8_t>& receiver, const std::vector<uint8_t>& line);

 private:
  bool Sent(bool taken);

  QzMorvGame& game;
  std::shared_ptr<const QzChat> chat;
  std::string document;  // that `chat` was read from
  double nextChatPoll = 0;
};
