#pragma once
#include <algorithm>
#include <concepts>
#include <functional>
#include <vector>

#include "game/server_request.h"

// Requests to the server that wait at the same time, each about something else. Who asks for the same again
// is told its outcome once.
template <std::equality_comparable What>
class OpenRequests {
 public:
  void Begin(const QzMorvGame& game, What about, ServerRequest::Terms terms) {
    if (Waits(about)) return;
    all.push_back({std::move(about), {}});
    all.back().request.Begin(game, std::move(terms));
  }
  bool Waits(const What& about) const {
    return std::ranges::any_of(all, [&](const Open& each) { return each.about == about; });
  }
  // What the documents tell about each of them.
  void Observe(const QzMorvGame& game, const std::function<ServerRequest::Answer(const What&)>& answer) {
    for (Open& each : all) each.request.Observe(game, answer(each.about));
    std::erase_if(all, [](const Open& each) { return !each.request.Waiting(); });
  }
  void Forget() { all.clear(); }

 private:
  struct Open {
    What about;
    ServerRequest request;
  };
  std::vector<Open> all;
};
