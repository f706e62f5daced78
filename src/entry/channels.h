#pragma once
#include <array>
#include <memory>

class ChannelProbe;
class QzMorvGame;

struct QzChannels239 {
  static constexpr int count = 5;  // numbered from 1
  static constexpr int Port(int channel) { return 50000 + 10 * channel; }
  static constexpr bool Greeting(int first, int second) { return first == 253 && second == 1; }
};

// The channels of the game, one of which the player enters, and which of them answer.
class Channels {
 public:
  enum class Status { Unknown, Answers, Silent };

  explicit Channels(QzMorvGame& game);
  ~Channels();

  int Selected() const { return selectedChannel239; }
  Status StatusOf(int channel) const { return channelStatus239[size_t(channel - 1)]; }
  void Select(int channel);
  bool Prepare() const;  // tells the session which one it is; false: it refuses
  void Poll();           // each frame

 private:
  QzMorvGame& game;
  int selectedChannel239 = 1;
  std::array<Status, QzChannels239::count> channelStatus239{};
  std::unique_ptr<ChannelProbe> channelProbe239;  // none: it isn't asked now
  double nextChannelProbe239 = 0;                 // s
};
