#pragma once
#include <cstdint>
#include <string_view>

struct QzPartyMember;
struct QzPartySnapshot;

struct QzPartyUiPolicy {
  static bool Valid(const QzPartySnapshot& told);  // one bad entry voids all of it
  // What the player has seen of it still holds, and the server can take an answer.
  static bool CanAnswer(const QzPartySnapshot& told, int64_t leader);
  static bool CanLeave(const QzPartySnapshot& told, int64_t own);

  static const QzPartyMember* Member(const QzPartySnapshot& told, int64_t playerId);  // none: no member
};

std::string_view PartyRoleName(int role);
