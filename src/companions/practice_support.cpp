/*
 * Answers two commands. One makes the player a sealed proof a moment later, which then goes out
 * with the described systems; the other joins the pieces of a receipt and hands it to the desk.
 * The desk is made at its first use, and from then on it follows the world's time.
 */
#include "companions/practice_support.h"

#include "companions/practice_session.h"
#include "companions/practice_talk.h"
#include "companions/practice_world.h"
#include "companions/windows_1250.h"
#include "engine/device/encoding.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"

namespace {

constexpr double writing = 0.3;  // s

}  // namespace

const PartOfVillage<PracticeSupport> added;

PracticeSupport::PracticeSupport(PracticeSession& session) : PracticeAddition(session) {
  auto& talk = server.Get<PracticeTalk>();
  talk.OnCommand("/qz_support_token", [this](auto&) { return Prove(); });
  talk.OnCommand("/qz_support_notify ", [this](const std::string& piece) { return Gather(piece); });
}

PracticeSupportDesk& PracticeSupport::Desk() {
  if (!desk) desk = std::make_unique<PracticeSupportDesk>();
  desk->SetTime(world.UnixTime());
  return *desk;
}

void PracticeSupport::LetLive() {
  if (desk) desk->SetTime(world.UnixTime());
}

// The serial grows with each proof, so a new one can be told from the last.
void PracticeSupport::DescribeSystems(QzSystems& systems) const { systems.support272 = {serial, proof}; }

bool PracticeSupport::Prove() {
  world.After(writing, [this] {
    const QzActorSnapshot& hero = world.hero.Actor();
    // As hex, the name can't contain the '|' that parts the fields of a proof.
    const std::vector<uint8_t> name = ToWindows1250(hero.name);
    proof = Desk().Proof(hero.playerId, Hex({reinterpret_cast<const char*>(name.data()), name.size()}),
                         proofLasts);
    ++serial;
  });
  return true;
}

// "ID NUMBER COUNT TEXT", from the first to the last.
bool PracticeSupport::Gather(const std::string& piece) {
  const std::vector<std::string_view> parts = Split(piece, ' ');
  if (parts.size() != 4) return false;
  std::string& receipt = receipts[std::string(parts[0])];
  receipt += parts[3];
  // Pieces are joined in the order in which they come, and the one numbered like the count, such
  // as "3 3", ends the receipt.
  if (parts[1] != parts[2]) return true;
  const bool known = Desk().Alert(receipt);
  receipts.erase(std::string(parts[0]));
  return known;
}
