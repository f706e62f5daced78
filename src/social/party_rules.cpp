/*
 * Decides whether a party snapshot can be used and which requests it permits, and gives the roles
 * their captions. Valid checks numbers, then pointers, then entries; CanAnswer, CanLeave and
 * Member follow the snapshot's pointers without testing them, so they need one that has passed
 * Valid.
 */
#include "social/party_rules.h"

#include <algorithm>
#include <unordered_set>

#include "engine/base/find.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "session/party_document.h"
#include "ui/ui.h"

namespace {

constexpr size_t mostMembers = 32, mostNearby = 1024, longestName = 24;
// Exclusive upper bound: the largest id is 4294967295, which still fits 32 unsigned bits.
constexpr int64_t ids = int64_t{1} << 32;
constexpr int roles = 8;

bool Id(int64_t value) { return value > 0 && value < ids; }
bool IdOrNone(int64_t value) { return value == 0 || Id(value); }
bool Name(std::string_view name) {
  // The length is counted in UTF-16 units, so a character outside the basic plane takes two of the
  // 24.
  return !name.empty() && Utf16Length(name) <= longestName && !HasControl(name);
}

bool ValidMember(const QzPartyMember& member) {
  // The last condition ties two fields together: online with a vid of 0, or offline with any other
  // vid, voids the member.
  return Id(member.pid) && IdOrNone(member.vid) && Name(member.name) && member.role >= 0 &&
         member.role < roles && member.hp >= 0 && member.hp <= 100 && member.online == (member.vid != 0);
}
bool ValidNearby(const QzPartyNearby& player) { return Id(player.vid) && Name(player.name); }

template <class Entry>
bool AllDiffer(const std::vector<Entry>& entries, ToldId Entry::*id) {
  // insert reports false for an id already in the set, and all_of stops there. An empty list
  // passes.
  std::unordered_set<ToldId> seen;
  return std::ranges::all_of(entries, [&](const Entry& entry) { return seen.insert(entry.*id).second; });
}

bool Answers(const QzPartySnapshot& told) { return told.connected && !told.pending; }

}  // namespace

bool QzPartyUiPolicy::Valid(const QzPartySnapshot& told) {
  if (told.revision < 0 || !IdOrNone(told.ownPid) || told.distribution < 0 || told.distribution > 1)
    return false;
  // This has to come before the checks below, which dereference all three.
  if (!told.invitation || !told.members || !told.nearby) return false;
  const QzPartyInvitation& invitation = *told.invitation;
  // An invitation's name may be empty, as it can arrive after the leader's id; members and nearby
  // players need theirs.
  return IdOrNone(invitation.leaderVid) && (invitation.name.empty() || Name(invitation.name)) &&
         told.members->size() <= mostMembers && told.nearby->size() <= mostNearby &&
         std::ranges::all_of(*told.members, ValidMember) && AllDiffer(*told.members, &QzPartyMember::pid) &&
         std::ranges::all_of(*told.nearby, ValidNearby) && AllDiffer(*told.nearby, &QzPartyNearby::vid);
}

bool QzPartyUiPolicy::CanAnswer(const QzPartySnapshot& told, int64_t leader) {
  // Id(leader) shuts out 0, which would otherwise equal the leaderVid of a snapshot without an
  // invitation. The comparison refuses an answer to an offer that another has replaced.
  return Answers(told) && Id(leader) && leader == told.invitation->leaderVid;
}

bool QzPartyUiPolicy::CanLeave(const QzPartySnapshot& told, int64_t own) {
  return Answers(told) && own == told.ownPid && Member(told, own);
}

const QzPartyMember* QzPartyUiPolicy::Member(const QzPartySnapshot& told, int64_t playerId) {
  return FindIn(*told.members, playerId, &QzPartyMember::pid);
}

std::string_view PartyRoleName(int role) {
  switch (role) {
    case 0:
      return LL("Tag", "Member");
    case 1:
      return LL("Csoportvezető", "Party leader");
    case 2:
      return LL("Támadó", "Attacker");
    case 3:
      return "Tank";
    case 4:
      return LL("Támogató", "Supporter");
    case 5:
      return LL("Készségmester", "Skill master");
    case 6:
      return "Berserker";
    case 7:
      return LL("Védő", "Defender");
    // Reached by numbers outside 0 to 7, which Valid refuses in a member.
    default:
      return LL("Ismeretlen szerepkör", "Unknown role");
  }
}
