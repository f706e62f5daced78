#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>

#include "companions/practice_addition.h"
#include "session/chat_document.h"

// People in the village talk on the square, and answer whoever whispers to them: some at once, some late, and
// some not at all.
class PracticeTalk : public PracticeAddition {
 public:
  explicit PracticeTalk(PracticeSession& session);
  void Enter() override;

  static constexpr int Party = 3, Guild = 4;  // channels
  // Whether the player belongs to those who talk there. Until somebody tells, they don't.
  void OnChannel(int channel, std::function<bool()> belongs) { circles[channel] = std::move(belongs); }

  // A line that begins so isn't said but done; `does` gets the rest of it.
  using Command = std::function<bool(const std::string& rest)>;
  void OnCommand(std::string beginning, Command does) { commands[std::move(beginning)] = std::move(does); }

 private:
  using Bytes = std::span<const uint8_t>;

  bool Hurried();  // the player says more than one can listen to
  bool Say(int channel, const std::string& line);
  bool Do(const std::string& line);
  bool Whisper(const std::string& receiver, const std::string& text);
  void Answer(const std::string& name);
  void Chatter();
  void Tell(int channel, std::string line);
  void Tell(QzWhisper whisper);

  std::map<std::string, Command> commands;
  std::map<int, std::function<bool()>> circles;
  QzChat chat;
  int64_t serial = 0;
  size_t lines = 0;  // that were said on the square
  double lastSaid = 0;
};
