#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "support/desk_documents.h"
#include "support/support_proof.h"

class Clock;
class HttpCall;

// The way to the game's staff: their support desk, over HTTPS, for one player and session. What the player
// wrote counts as sent once the desk has shown it in a saved case. Until then the text and its key are kept,
// and go out unchanged when the player tries again, so the desk saves it once however often it came.
class QzHelpTransport272 {
 public:
  struct Surroundings {
    const Clock& clock;
    std::string endpoint;                                  // of the desk
    std::string trustedCertificates{};                     // of a desk of one's own: engine/net/http.h
    std::function<int64_t()> player;                       // who plays; 0: nobody
    std::function<bool()> connected;                       // to the game server
    std::function<void()> askForProof;                     // there
    std::function<bool(const std::string& command)> send;  // to its chat; false: it wasn't taken
    // What the player wrote, from when it leaves until the desk has confirmed it; none: there is nothing
    // more. Whoever keeps it gives it to the next transport, so that it outlives this session.
    std::function<void(const std::optional<QzHelpRequest272>& message)> keep = [](const auto&) {};
    std::string nameHex{};          // the character's, in the server's encoding
    std::function<bool()> english;  // the player reads that now
  };

  // `unconfirmed`: what an earlier one has left. The player may try it again, or let go of it.
  explicit QzHelpTransport272(Surroundings surroundings, std::optional<QzHelpRequest272> unconfirmed = {});
  ~QzHelpTransport272();

  bool Alive() const;
  bool Pending() const { return waiting || call; }  // it waits for a proof or for the desk

  // False: it can't be asked for now.
  bool List();
  bool Select(int64_t ticket);
  bool Send(std::string_view text);  // in the open case, or in a new one
  bool Retry();
  bool Takes(std::string_view trimmed);  // false: the player is told why that can't be sent
  void Local();                          // back to the helper, unless a message of this session is uncertain

  void Tick(const QzSupportSnapshot272* told);  // each frame

  const std::optional<QzHelpTicket272>& Current() const { return current; }  // the open case
  const std::vector<QzHelpTicket272>& Tickets() const { return tickets; }
  bool Uncertain() const { return uncertain; }  // whether the desk has the last message; it can be retried
  bool Inherited() const { return inherited; }  // an earlier session has left that message
  std::string TakeConfirmed() { return std::exchange(confirmed, {}); }  // the message that was saved last
  bool EmailNotify = false;                                             // the player's choice
  const std::string& Status() const { return status; }                  // for the player
  int Revision() const { return revision; }                             // another one: something has changed

  static bool ValidTicket(const QzHelpTicket272& ticket, bool full);
  static std::string Service(const QzHelpTicket272* ticket, int64_t now, bool english);  // s since 1970

 private:
  void Dispose();  // for good; the player may be somebody else now
  bool Request(QzHelpRequest272 request);
  void Begin(const QzHelpRequest272& request);
  void Finish();
  bool Accept(const QzHelpRequest272& request, QzHelpEnvelope272& envelope);
  void Say(std::string_view hungarian, std::string_view english);
  void SayUnconfirmed();

  const Surroundings around;
  const int64_t identity;  // the player
  bool disposed = false;

  SupportProof proof;
  ReceiptRelay relay;
  std::optional<QzHelpRequest272> waiting;  // for a proof
  std::optional<QzHelpRequest272> active;   // at the desk
  std::optional<QzHelpRequest272> retry;    // the last message, until it is confirmed
  std::unique_ptr<HttpCall> call;
  double waitingSince = 0, tokenAsked = 0, nextPoll = 0;  // s

  std::optional<QzHelpTicket272> current;
  std::vector<QzHelpTicket272> tickets;
  std::string status, confirmed;
  bool uncertain = false, inherited = false, watching = false;
  int revision = 0;
};
