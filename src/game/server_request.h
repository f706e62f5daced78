#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class QzMorvGame;

// Something that the game server was asked for, from then on until it is known what came of it. The server
// may be slow, say no, or never answer; the player may be in another world by then. However it ends, the
// player is told once, and nothing is asked a second time by itself.
//
//   if (game.session->SystemAction("tame", {…})) request.Begin(game, {.patience = 8, .confirmed = …});
//   …
//   if (request.Observe(game, Told()) == ServerRequest::Result::Confirmed) …  // each frame, or with each
//   document
class ServerRequest {
 public:
  enum class Answer { None, Confirmed, Refused, Uncertain };  // by the documents, so far
  enum class Result { Nothing, Waiting, Confirmed, Refused, Uncertain, Ended };

  // What the player is told. Empty: the usual words; of `confirmed`: nothing, since they see it.
  struct Terms {
    double patience = 8;  // s; then it is uncertain
    std::string confirmed{}, refused{}, uncertain{};
  };

  void Begin(const QzMorvGame& game, Terms terms);
  bool Waiting() const { return asked.has_value(); }
  void Heard(const QzMorvGame& game);  // the server is at it, and gets as much time again
  // Each result but `Waiting` comes once, and is told unless another player has come. `Nothing`: nobody
  // waits. `said`: the server's own words about it, which the player reads instead of the terms'.
  Result Observe(const QzMorvGame& game, Answer answer, std::string_view said = {});
  double Left(const QzMorvGame& game) const;  // s until it is uncertain
  void Forget() { asked.reset(); }            // and nothing is told

 private:
  struct Asked {
    Terms terms;
    int64_t player, epoch;
    double until;  // s
  };
  std::optional<Asked> asked;
};
