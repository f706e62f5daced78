/*
 * Carries a player's requests to the support desk one at a time, driven by Tick on each frame.
 * List, Select, Send and Retry all go through Request, which starts the HTTP call at once if the
 * proof is valid and otherwise parks the request until Tick sees a valid one. Tick also notices a
 * finished call; Finish judges the answer and Accept takes it over. A message stays in `retry`,
 * and with whoever implements `keep`, until Accept finds it in the returned case or Local lets it
 * go. Without Tick no answer is read and no parked request leaves.
 */
#include "support/help_transport.h"

#include <algorithm>
#include <set>

#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/encoding.h"
#include "engine/json/record.h"
#include "engine/net/http.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "support/help_dialogue.h"
#include "ui/phrase.h"

namespace {

constexpr std::string_view Agent = "Skelna-Support-Live/1.0";
constexpr double proofPatience = 12, betweenAsks = 5, betweenPolls = 15, deskPatience = 18;  // s
constexpr size_t largestAnswer = 1'048'576;                                                  // bytes
constexpr size_t mostTickets = 256, mostMessages = 512, longestMessage = 10'000, longestAuthor = 160;
// 5 minutes and 3 hours. Service's texts spell out both times in two languages, so a change here
// needs a change there.
constexpr int64_t urgentAfter = 300, deadline = 10'800;  // s

// A status outside this table makes ValidTicket fail, and a single such ticket makes ValidList
// refuse the whole list.
constexpr std::string_view statuses[] = {"unseen", "typing", "seen", "answered"};
constexpr std::string_view safeErrors[] = {"AUTH", "FORBIDDEN", "CSRF",    "UNAVAILABLE", "METHOD",
                                           "SIZE", "JSON",      "NETWORK", "REQUEST"};

// Only the desk's own words for it: an answer can hold anything.
void LogRefusal(int status, const std::optional<QzHelpEnvelope272>& envelope) {
  const auto* known = std::ranges::find(safeErrors, envelope ? std::string_view(envelope->error) : "");
  // Silent only for a readable envelope that is ok and carries no known error. An unreadable one
  // is logged as UNKNOWN, and so is an unfamiliar error, without its text.
  if (known == std::end(safeErrors) && envelope && envelope->ok) return;
  LogWarning("QZ_SUPPORT_REFUSED status=" + std::to_string(status) +
             " error=" + std::string(known != std::end(safeErrors) ? *known : "UNKNOWN"));
}

std::optional<QzHelpEnvelope272> ReadEnvelope(const std::string& text) {
  try {
    return ReadRecord<QzHelpEnvelope272>(text);
  } catch (const FormatError&) {
    return {};
  }
}

bool ValidMessage(const QzHelpMessage272& message) {
  return message.body && message.author && !IsLonger(*message.body, longestMessage) &&
         !IsLonger(*message.author, longestAuthor) && message.created >= 0 &&
         (message.staff == 0 || message.staff == 1);
}

// Inserting a repeated id fails, which refuses the list. Select and Accept find tickets by id, so
// ids have to be unique.
bool ValidList(const std::vector<QzHelpTicket272>& tickets) {
  std::set<int64_t> ids;
  return tickets.size() <= mostTickets && std::ranges::all_of(tickets, [&](const QzHelpTicket272& ticket) {
           return QzHelpTransport272::ValidTicket(ticket, false) && ids.insert(ticket.id).second;
         });
}

// Needs a ticket that passed ValidTicket in full, since the messages are dereferenced. The text
// has to match exactly and come from the player; a staff reply quoting it confirms nothing.
bool Shows(const QzHelpTicket272& ticket, std::string_view written) {
  return std::ranges::any_of(*ticket.messages, [&](const QzHelpMessage272& message) {
    return message.staff == 0 && *message.body == written;
  });
}

}  // namespace

// Members are initialised in the order of their declaration: `proof` uses `around` and `identity`,
// so it has to stay declared after them.
QzHelpTransport272::QzHelpTransport272(Surroundings surroundings, std::optional<QzHelpRequest272> unconfirmed)
    : around(std::move(surroundings)), identity(around.player()), proof(identity, around.nameHex) {
  if (!unconfirmed) return;
  EmailNotify = unconfirmed->email_notify;
  retry = std::move(unconfirmed);
  uncertain = inherited = true;
  SayUnconfirmed();
}

// Defined here because the header only declares HttpCall, and unique_ptr needs the complete type
// to delete it.
QzHelpTransport272::~QzHelpTransport272() = default;

bool QzHelpTransport272::Alive() const {
  return !disposed && identity > 0 && around.player() == identity && around.connected();
}

void QzHelpTransport272::Say(std::string_view hungarian, std::string_view english) {
  status = around.english() ? english : hungarian;
  ++revision;
}

void QzHelpTransport272::SayUnconfirmed() {
  Say("Nem érkezett érvényes mentési nyugta. Nem állítom, hogy elküldtük. A szöveg és az ismétlési azonosító "
      "megmaradt.",
      "No valid save receipt arrived. Submission is not confirmed. Your text and retry key were retained.");
}

// ---- What the player wants

bool QzHelpTransport272::List() {
  watching = true;
  return Request({.op = "list"});
}

bool QzHelpTransport272::Select(int64_t ticket) {
  if (ticket <= 0 || std::ranges::find(tickets, ticket, &QzHelpTicket272::id) == tickets.end()) return false;
  watching = true;
  return Request({.op = "get", .id = ticket});
}

bool QzHelpTransport272::Takes(std::string_view text) {
  const auto refusal = QzHelpDialogue272::Refusal(text, around.english());
  if (refusal) Say(refusal->body, refusal->body);
  return !refusal;
}

// What may have arrived goes out again as it was, whatever was typed since.
bool QzHelpTransport272::Send(std::string_view written) {
  const std::string_view text = Trim(written);
  if (Pending() || !Takes(text)) return false;
  // While the last message is uncertain, `retry` isn't replaced. If "A" got no receipt and the
  // player now sends "B", "A" goes out again under its old key.
  if (!uncertain) {
    QzHelpRequest272 message{.op = current ? "reply" : "create",
                             .body = std::string(text),
                             .language = around.english() ? "en" : "hu",
                             .id = current ? current->id : 0,
                             .email_notify = EmailNotify};
    message.request_key = RandomId(16) + '_' + RandomId(16);
    retry = std::move(message);
  }
  watching = true;
  return Request(*retry);
}

bool QzHelpTransport272::Retry() { return uncertain && retry && !Pending() && Request(*retry); }

void QzHelpTransport272::Local() {
  // `inherited` stays set through failed retries, so a message from an earlier session can still
  // be dropped, whereas one from this session has to be confirmed first.
  if (Pending() || (uncertain && !inherited)) return;
  if (std::exchange(retry, {})) around.keep({});
  uncertain = inherited = false;
  current.reset();
  watching = false;
  Say("", "");
}

// ---- Requests

bool QzHelpTransport272::Request(QzHelpRequest272 request) {
  if (!Alive() || Pending()) return false;
  // Handed over before anything leaves, even before a proof is there, so the message survives if
  // the session ends on the way.
  if (request.Writes()) around.keep(request);
  Say("Kapcsolódás az ügyintézői rendszerhez…", "Connecting to support…");
  const double now = around.clock.Now();
  if (proof.Valid(now)) {
    Begin(request);
  } else {
    waiting = std::move(request);
    waitingSince = now;
    // Dated back so that the next Tick asks at once. A request parked at 100 s asks at about 100,
    // 105 and 110, and is given up after 112.
    tokenAsked = now - betweenAsks;
  }
  return true;
}

void QzHelpTransport272::Begin(const QzHelpRequest272& request) {
  constexpr std::string_view bearer = "Authorization: Bearer ";
  HttpRequest sent{.address = around.endpoint,
                   .body = WriteRecord(request),
                   .timeLimit = deskPatience,
                   .mostBytes = largestAnswer,
                   .trustedCertificates = around.trustedCertificates};
  sent.headers = {"Content-Type: application/json; charset=utf-8", "Cache-Control: no-store",
                  "User-Agent: " + std::string(Agent)};
  std::string& login = sent.headers.emplace_back();
  login.reserve(bearer.size() + proof.Reveal().size());  // so that no copy of it stays behind
  login.append(bearer).append(proof.Reveal());
  active = request;
  call = std::make_unique<HttpCall>(std::move(sent));
}

void QzHelpTransport272::Finish() {
  const HttpAnswer answer = call->Answer();
  const QzHelpRequest272 request = *std::exchange(active, {});
  // Pending is false from here on, so whoever reacts to the new status can ask again straight
  // away.
  call.reset();
  nextPoll = around.clock.Now() + betweenPolls;
  std::optional<QzHelpEnvelope272> envelope = ReadEnvelope(answer.body);
  LogRefusal(answer.status, envelope);
  if (answer.status == 401) {
    proof.Spend();
    uncertain |= request.Writes();
    return Say("A belépési igazolás lejárt. Újrapróbáláskor újat kérünk; a piszkozat megmaradt.",
               "The session proof expired. Retrying requests a fresh proof; your draft was kept.");
  }
  const bool arrived = answer.failure.empty() && answer.status == 200 && envelope && envelope->ok;
  if (arrived && Accept(request, *envelope)) return;
  // Only ever adds doubt: a failed refresh must not clear an earlier message that is still
  // unconfirmed. In that case the player is reminded of that message instead.
  uncertain |= request.Writes();
  if (uncertain) return SayUnconfirmed();
  Say("Az ügyeid most nem frissíthetők. Ami már mentve van, megmarad.",
      "Your cases can't be refreshed now. What was saved stays saved.");
}

// False: it isn't what was asked for.
bool QzHelpTransport272::Accept(const QzHelpRequest272& request, QzHelpEnvelope272& envelope) {
  if (request.op == "list") {
    if (!envelope.tickets || !ValidList(*envelope.tickets)) return false;
    tickets = std::move(*envelope.tickets);
    Say("Az ügylista frissült.", "Case list updated.");
    return true;
  }
  if (!envelope.ticket || !ValidTicket(*envelope.ticket, true)) return false;
  const QzHelpTicket272& ticket = *envelope.ticket;
  // A new case was asked for with id 0, so a write is recognised by its text and a read by its id.
  // Nothing has been changed up to this point, so a refusal leaves the old state whole.
  if (request.Writes() ? !Shows(ticket, request.body) : ticket.id != request.id) return false;
  current = ticket;
  EmailNotify = ticket.email_notify;
  std::erase_if(tickets, [&](const QzHelpTicket272& other) { return other.id == ticket.id; });
  tickets.insert(tickets.begin(), ticket);
  if (!request.Writes()) {
    const auto now = std::chrono::floor<std::chrono::seconds>(around.clock.UtcNow());
    const std::string service = Service(&ticket, now.time_since_epoch().count(), around.english());
    Say(service, service);
    return true;
  }
  // Only now is the message known to be saved, so only now may the keeper forget it and the next
  // Send write a new one with a new key.
  retry.reset();
  around.keep({});
  uncertain = inherited = false;
  confirmed = request.body;
  relay.Notify(envelope.gm_receipt, ticket.id, proof);
  const std::string id = std::to_string(ticket.id);
  Say(Phrase("Sikeresen mentve: #{}. Az ügyintéző itt válaszol.", id),
      Phrase("Saved as #{}. Staff will reply here.", id));
  return true;
}

void QzHelpTransport272::Tick(const QzSupportSnapshot272* told) {
  if (!Alive()) return Dispose();
  const double now = around.clock.Now();
  proof.Expire(now);
  // Comes before the parked request is looked at, so a proof that arrives in this frame can send
  // it in this same frame.
  if (told && !proof.Observe(*told, now)) LogWarning("QZ_SUPPORT_REFUSED error=SCOPE");
  relay.Tick(now, around.send);
  if (call && call->Done()) Finish();
  if (waiting) {
    // A request given up here hasn't left, so it doesn't become uncertain.
    if (now - waitingSince > proofPatience) {
      waiting.reset();
      return Say("Az azonosítás nem érkezett meg. A piszkozat megmaradt; próbáld újra.",
                 "Authentication did not arrive. Your draft was kept; retry.");
    }
    if (proof.Valid(now)) {
      Begin(*std::exchange(waiting, {}));
    } else if (now - tokenAsked >= betweenAsks) {
      tokenAsked = now;
      around.askForProof();
    }
  }
  if (watching && !Pending() && current && now >= nextPoll) {
    nextPoll = now + betweenPolls;
    Request({.op = "get", .id = current->id});
  }
}

// `keep` isn't called, so an unconfirmed message stays with its keeper for the next transport.
// Even a brief loss of the connection ends this one for good.
void QzHelpTransport272::Dispose() {
  if (disposed) return;
  disposed = true;
  call.reset();
  active.reset();
  waiting.reset();
  proof.Spend();
  relay = {};
  current.reset();
  tickets.clear();
  watching = false;
}

// ---- Cases

bool QzHelpTransport272::ValidTicket(const QzHelpTicket272& ticket, bool full) {
  if (ticket.id <= 0 || std::ranges::find(statuses, ticket.status) == std::end(statuses)) return false;
  return !full || (ticket.messages && ticket.messages->size() <= mostMessages &&
                   std::ranges::all_of(*ticket.messages, ValidMessage));
}

std::string QzHelpTransport272::Service(const QzHelpTicket272* ticket, int64_t now, bool english) {
  const auto text = [&](const char* inHungarian, const char* inEnglish) {
    return std::string(english ? inEnglish : inHungarian);
  };
  if (!ticket || !ValidTicket(*ticket, true))
    return text("Nincs kiválasztott, mentett ügy.", "No saved case selected.");
  // Goes by the order of the list. With the player at 100 and 160, staff at 200 and the player at
  // 500, it becomes 100, 100, 0 and 500. The case is then urgent from 800 and overdue from 11300.
  int64_t start = 0;  // of the first message that nobody has answered
  bool answered = false;
  for (const QzHelpMessage272& message : *ticket->messages) {
    answered |= message.staff == 1;
    start = message.staff == 1 ? 0 : start == 0 ? message.created : start;
  }
  if (start == 0)
    return answered ? text("Az ügyintéző válaszolt.", "Staff replied.") : text("Mentett ügy.", "Saved case.");
  const int64_t waited = now - start;
  // The longer wait has to be tested first, since it also meets the urgent limit. A clock behind
  // the desk's gives a negative wait and ends at the ordinary text.
  if (waited >= deadline)
    return text("A vállalt 3 órás határidő letelt. A mentett kérdés továbbra is látható az ügyintézőknek.",
                "The stated 3-hour deadline has passed. Your saved request remains visible to staff.");
  if (waited >= urgentAfter)
    return text("Ügyintézőre vár · kiemelt. Vállalt határidő: az első megválaszolatlan üzenettől 3 óra.",
                "Waiting for staff · priority. Stated deadline: 3 hours from the first unanswered message.");
  return text("Mentve · ügyintézőre vár. Általában 5 perc, vállalt maximum 3 óra, 0–24 órában.",
              "Saved · waiting for staff. Usual response: 5 minutes, stated maximum: 3 hours, 24/7.");
}
