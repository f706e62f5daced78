#pragma once
#include <atomic>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "companions/web_server.h"
#include "support/desk_documents.h"

// The staff's support desk, on this machine. It keeps the players' cases, and refuses whoever has no proof
// from the game server. The staff begins to read a case once the game server has told it.
class PracticeSupportDesk {
 public:
  PracticeSupportDesk();

  std::string Address() const { return server.Address() + std::string(path); }
  const std::string& Certificate() const { return server.Certificate(); }

  void SetTime(int64_t now) { time = now; }  // s since 1970
  std::string Proof(int64_t player, const std::string& nameHex, int64_t lasts) const;
  bool Alert(std::string_view receipt);  // false: it isn't one of the desk's
  // The next answers, in the place of the desk's own. An empty one is silence.
  void Instead(std::string answer, int times = 1);

  static constexpr std::string_view path = "/qz_support_live_20261003.php";

 private:
  struct Case {
    int64_t player = 0;
    QzHelpTicket272 ticket;
    std::set<std::string> keys;  // of the messages that were saved
    bool english = false;
    int64_t alerted = 0;  // s since 1970; 0: nobody has been told
  };
  struct Refusal {
    int status;
    std::string error;
  };

  std::string Answer(const std::string& request);
  QzHelpEnvelope272 Serve(const std::string& request);
  int64_t PlayerOf(std::string_view proof, std::string& nameHex) const;
  QzHelpEnvelope272 Write(const QzHelpRequest272& asked, int64_t player, const std::string& nameHex);
  Case& Find(int64_t id, int64_t player);
  void LetWork(Case& known) const;
  std::string Seal(std::string_view text) const;

  const std::string key;  // nobody else can make proofs and receipts
  std::atomic<int64_t> time = 0;
  std::mutex mutex;
  std::map<int64_t, Case> cases;
  std::string instead;
  int timesInstead = 0;
  WebServer server;  // the last, because it asks for all the others
};
