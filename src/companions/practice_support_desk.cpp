/*
 * Serves support cases over HTTP to players who bring a proof. Answer locks the mutex, lets Serve
 * check the request and run its operation, and turns a thrown Refusal into an error reply. Proofs
 * and receipts are sealed with the same key, so the desk recognises its own without keeping a list
 * of them. The staff's work has no timer: when a case is looked up, LetWork derives from the clock
 * how far they have come, so a case moves on only if SetTime is called. It stands still until
 * Alert gets its receipt.
 */
#include "companions/practice_support_desk.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/device/encoding.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t largestRequest = 16'384, sealLength = 64;  // bytes
constexpr int64_t firstCase = 1204;
// Each is counted from the alert, not from the step before.
constexpr int64_t looks = 2, writes = 8, answers = 20;  // s after the staff was told

std::string Reply(int status, const QzHelpEnvelope272& envelope) {
  const std::string body = WriteRecord(envelope);
  return "HTTP/1.1 " + std::to_string(status) +
         " Answer\r\nContent-Type: application/json\r\nContent-Length: " + std::to_string(body.size()) +
         "\r\n\r\n" + body;
}

// The name is given with its colon and matched by exact case. Splitting at '\n' leaves a '\r' at
// the end of a line, which Trim takes off. The result points into the request.
std::string_view Header(std::string_view request, std::string_view name) {
  for (const std::string_view line : Split(request.substr(0, request.find("\r\n\r\n")), '\n'))
    if (line.starts_with(name)) return Trim(line.substr(name.size()));
  return {};
}

}  // namespace

PracticeSupportDesk::PracticeSupportDesk()
    : key(RandomId()), server([this](const std::string& request) { return Answer(request); }) {}

std::string PracticeSupportDesk::Seal(std::string_view text) const {
  return Sha256(key + Sha256(key + std::string(text)));
}

// The end is written into the proof itself: made at 1000 to last 600, it says 1600, and PlayerOf
// accepts it at 1599 but no longer at 1600. The seal covers the encoded payload, so it can be
// checked before anything is decoded.
std::string PracticeSupportDesk::Proof(int64_t player, const std::string& nameHex, int64_t lasts) const {
  const std::string payload = ToBase64Url("qzs1|live|" + std::to_string(player) + '|' +
                                          std::to_string(player) + '|' + std::to_string(time) + '|' +
                                          std::to_string(time + lasts) + '|' + RandomId() + '|' + nameHex);
  return payload + '.' + Seal(payload);
}

// 0: nobody's, or it has run out.
int64_t PracticeSupportDesk::PlayerOf(std::string_view proof, std::string& nameHex) const {
  const std::string_view payload = proof.substr(0, proof.find('.'));
  // Without a '.', the payload is the whole text and the length can't fit, so that is refused too.
  if (proof.size() != payload.size() + 1 + sealLength || proof.substr(payload.size() + 1) != Seal(payload))
    return 0;
  const std::string text = *FromBase64Url(payload);
  const std::vector<std::string_view> fields = Split(text, '|');
  nameHex = fields[7];
  return time < *ParseDigits<int64_t>(fields[5]) ? *ParseDigits<int64_t>(fields[3]) : 0;
}

void PracticeSupportDesk::Instead(std::string answer, int times) {
  const std::lock_guard lock(mutex);
  instead = std::move(answer);
  timesInstead = times;
}

std::string PracticeSupportDesk::Answer(const std::string& request) {
  const std::lock_guard lock(mutex);
  try {
    QzHelpEnvelope272 envelope = Serve(request);
    // A refusal has left by its exception before this line, so it neither gets the replacement nor
    // uses one up.
    if (timesInstead > 0) return --timesInstead, instead;  // what was asked for is done
    envelope.ok = true;
    return Reply(200, envelope);
  } catch (const Refusal& refusal) {
    return Reply(refusal.status, {.error = refusal.error});
  }
}

QzHelpEnvelope272 PracticeSupportDesk::Serve(const std::string& request) {
  constexpr std::string_view bearer = "Bearer ";
  if (!request.starts_with("POST ")) throw Refusal{405, "METHOD"};
  if (!std::string_view(request).substr(5).starts_with(std::string(path) + ' '))
    throw Refusal{404, "REQUEST"};
  const std::string_view login = Header(request, "Authorization:");
  std::string nameHex;
  const int64_t player = login.starts_with(bearer) ? PlayerOf(login.substr(bearer.size()), nameHex) : 0;
  if (player == 0) throw Refusal{401, "AUTH"};
  const std::string body = request.substr(request.find("\r\n\r\n") + 4);
  if (body.size() > largestRequest) throw Refusal{413, "SIZE"};
  std::optional<QzHelpRequest272> asked;
  try {
    asked = ReadRecord<QzHelpRequest272>(body);
  } catch (const FormatError&) {
  }
  if (!asked) throw Refusal{400, "JSON"};

  if (asked->Writes()) return Write(*asked, player, nameHex);
  if (asked->op == "get") return {.ticket = Find(asked->id, player).ticket};
  if (asked->op != "list") throw Refusal{400, "REQUEST"};
  QzHelpEnvelope272 all{.tickets = std::vector<QzHelpTicket272>()};
  for (auto& [id, known] : cases)
    if (known.player == player) {
      LetWork(known);
      // The map goes from the lowest id up, and putting each in front turns that round: 1205 comes
      // before 1204. Only the copy loses its messages; "get" brings them.
      all.tickets->insert(all.tickets->begin(), known.ticket);
      all.tickets->front().messages.reset();
    }
  return all;
}

QzHelpEnvelope272 PracticeSupportDesk::Write(const QzHelpRequest272& asked, int64_t player,
                                             const std::string& nameHex) {
  if (asked.request_key.size() != 33 || Utf16Length(asked.body) < 2 || IsLonger(asked.body, 1500))
    throw Refusal{400, "REQUEST"};
  // A repeated request carries the same key. It finds the case it was saved in, so sending it
  // twice opens no second case and adds no second message.
  const auto* saved = FindIf(cases, [&](const auto& known) {
    return known.second.player == player && known.second.keys.contains(asked.request_key);
  });
  int64_t id = saved ? saved->first : asked.id;
  if (asked.op == "create" && !saved) {
    // Cases are never removed, so their count gives a free id: 1204, then 1205.
    id = firstCase + std::ssize(cases);
    cases[id] = {.player = player,
                 .ticket = {.id = id, .status = "unseen", .messages = std::vector<QzHelpMessage272>()}};
  }
  Case& known = Find(id, player);
  known.ticket.email_notify = asked.email_notify;
  known.english = asked.language == "en";
  if (known.keys.insert(asked.request_key).second) {
    known.ticket.messages->push_back({asked.body, "", time, 0});
    // Once the staff has been told, writing again restarts their clock.
    if (known.alerted) known.alerted = time;
  }
  const std::string head = "qzgn1|live|" + std::to_string(id) + '|' + std::to_string(player) + '|' +
                           std::to_string(time) + "|0|0|" + RandomId() + '|' + nameHex + "|0";
  return {.gm_receipt = head + '~' + Seal(head), .ticket = known.ticket};
}

// Somebody else's case is refused just like one that doesn't exist.
PracticeSupportDesk::Case& PracticeSupportDesk::Find(int64_t id, int64_t player) {
  const auto found = cases.find(id);
  if (found == cases.end() || found->second.player != player) throw Refusal{403, "FORBIDDEN"};
  LetWork(found->second);
  return found->second;
}

// As far as the staff has come by now.
void PracticeSupportDesk::LetWork(Case& known) const {
  QzHelpTicket272& ticket = known.ticket;
  if (!known.alerted || ticket.messages->empty() || ticket.messages->back().staff) return;
  // Told at 1000, they have seen it from 1002, type from 1008 and answer at 1020. The answer bears
  // that time even if nobody looks until later. Being the last message, it then keeps the case at
  // rest until the player writes again.
  const int64_t passed = time - known.alerted;
  ticket.status = passed < looks     ? "unseen"
                  : passed < writes  ? "seen"
                  : passed < answers ? "typing"
                                     : "answered";
  if (passed < answers) return;
  ticket.messages->push_back(
      {known.english
           ? "Hello! Thank you for writing. We have read it, and are looking into it. If you notice "
             "anything else, such as where you stood or what you saw, please add it here."
           : "Szia! Köszönjük, hogy írtál. Elolvastuk, és utánanézünk. Ha még eszedbe jut valami, "
             "például hogy hol álltál vagy mit láttál, írd meg itt.",
       "Halvanor", known.alerted + answers, 1});
}

bool PracticeSupportDesk::Alert(std::string_view receipt) {
  const std::lock_guard lock(mutex);
  const std::string_view head = receipt.substr(0, receipt.rfind('~'));
  if (receipt.size() != head.size() + 1 + sealLength || receipt.substr(head.size() + 1) != Seal(head))
    return false;
  const auto known = cases.find(*ParseDigits<int64_t>(Split(head, '|')[2]));
  // A receipt that comes twice doesn't restart the clock.
  if (known != cases.end() && !known->second.alerted) known->second.alerted = time;
  return known != cases.end();
}
