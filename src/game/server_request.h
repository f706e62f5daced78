#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

class QzMorvGame;

// Something that the game server was asked for, from then on until it is known what came of it. The server
// may be slow, say no, or never answer; the player may be in another world by then. However it ends, the
// player is told once, and nothing is asked a second time by itself.
//
//   if (game.session->SystemAction("tame", {…})) request.Begin(game, {.patience = 8, .confirmed = …});
//   …
//   // each frame, or with each document:
//   if (request.Observe(game, Told()) == ServerRequest::Result::Confirmed) …
//
// What is paid for, given away or changed for good names the document's revision that it is asked from.
// Nothing more goes out until the server has said something newer, however long it is silent:
//
//   if (Button(…, request.MayAsk(told.revision)) && game.session->SystemAction("buy", {…}))
//     request.Begin(game, {…}, told.revision);
class ServerRequest {
 public:
  enum class Answer { None, Confirmed, Refused, Uncertain };  // by the documents, so far
  enum class Result { Nothing, Waiting, Confirmed, Refused, Uncertain, Ended };

  // What the player is told. Empty: the usual words; of `confirmed`: nothing, since they see it.
  struct Terms {
    double patience = 8;  // s; then it is uncertain
    std::string confirmed{}, refused{}, uncertain{};
  };

  // Where one number doesn't tell a newer document from the last, any text that does so is a revision, too.
  struct Revision {
    std::string text;
    Revision(std::integral auto number) : text(std::to_string(number)) {}
    Revision(std::string text) : text(std::move(text)) {}
    bool operator==(const Revision&) const = default;
  };

  void Begin(const QzMorvGame& game, Terms terms, std::optional<Revision> from = {});
  bool Newer(const Revision& told) const { return askedFrom != told; }  // than what it was asked from
  bool MayAsk(const Revision& newest) const { return !asked && Newer(newest); }
  bool Waiting() const { return asked.has_value(); }
  void Heard(const QzMorvGame& game);  // the server is at it, and gets as much time again
  // Each result but `Waiting` comes once, and is told unless another player has come. `Nothing`: nobody
  // waits. `said`: the server's own words about it, which the player reads instead of the terms'.
  Result Observe(const QzMorvGame& game, Answer answer, std::string_view said = {});
  double Left(const QzMorvGame& game) const;  // s until it is uncertain
  void Forget() { asked.reset(); }            // and nothing is told
  void ForgetWorld() { askedFrom.reset(); }   // its revisions, since the next one's may begin anew

 private:
  struct Asked {
    Terms terms;
    int64_t player, epoch;
    double until;  // s
  };
  std::optional<Asked> asked;
  std::optional<Revision> askedFrom;
};
