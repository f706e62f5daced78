#pragma once
#include <cstdint>
#include <span>
#include <string>

#include "session/chat_document.h"

class PracticeInventory;
class PracticeSession;
class PracticeWorld;

// People in the village talk on the square, and answer whoever whispers to them: some at once, some late, and
// some not at all.
class PracticeTalk {
 public:
  PracticeTalk(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory);
  void Open();  // the player has come

 private:
  using Bytes = std::span<const uint8_t>;

  bool Hurried();  // the player says more than one can listen to
  bool Say(int channel, const std::string& line);
  bool Command(const std::string& command);
  bool Whisper(const std::string& receiver, const std::string& text);
  void Answer(const std::string& name);
  void Chatter();
  void Tell(int channel, std::string line);
  void Tell(QzWhisper whisper);

  PracticeWorld& world;
  PracticeInventory& inventory;
  QzChat chat;
  int64_t serial = 0;
  size_t lines = 0;  // that were said on the square
  double lastSaid = 0;
};
