#pragma once
#include <future>
#include <stop_token>
#include <string>
#include <vector>

// Asks all channels of a game server at once, in the background, whether they answer: each greets whoever
// connects. Nothing is sent. A probe that nobody waits for any more ends at once.
class ChannelProbe {
 public:
  explicit ChannelProbe(const std::string& host);
  ~ChannelProbe() { stop.request_stop(); }

  bool Done() const;
  std::vector<bool> Answers();  // of the channels in their order, once it is done

 private:
  std::stop_source stop;
  std::vector<std::future<bool>> channels;  // wait for their end
};
