/*
 * Tries each channel in a thread of its own: connect, read two bytes, compare them with the
 * greeting. The results come back through futures, which wait for their threads when destroyed, so
 * the destructor asks for the stop before they go.
 */
#include "entry/channel_probe.h"

#include <algorithm>

#include "engine/net/tcp.h"
#include "entry/channels.h"

namespace {

constexpr int connectLimit = 1800, readLimit = 1500;  // ms

bool Greets(const std::string& host, int port, std::stop_token stop) {
  try {
    TcpConnection connection(host, port, connectLimit, std::move(stop));
    // Read in a statement of its own, so the order of the two bytes is certain.
    const int first = connection.ReadByte(readLimit);
    return QzChannels239::Greeting(first, connection.ReadByte(readLimit));
  } catch (const std::exception&) {
    return false;
  }
}

}  // namespace

ChannelProbe::ChannelProbe(const std::string& host) {
  // Started in order, so channel 1 has index 0. Without launch::async a task could be deferred,
  // and then Done would never see it ready.
  for (int channel = 1; channel <= QzChannels239::count; ++channel)
    channels.push_back(
        std::async(std::launch::async, Greets, host, QzChannels239::Port(channel), stop.get_token()));
}

bool ChannelProbe::Done() const {
  return std::ranges::all_of(channels, [](const std::future<bool>& channel) {
    return channel.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
}

std::vector<bool> ChannelProbe::Answers() {
  std::vector<bool> answers;
  // Waits for a thread that still runs, and empties the future, so neither this nor Done may be
  // called afterwards.
  for (std::future<bool>& channel : channels) answers.push_back(channel.get());
  return answers;
}
