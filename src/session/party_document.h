#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "session/told_id.h"

struct QzPartyInvitation {
  ToldId leaderVid = 0;  // 0: no invitation
  std::string name;
};

struct QzPartyMember {
  ToldId pid = 0;
  ToldId vid = 0;  // 0 when not on this map
  std::string name;
  int role = 0;  // 0..7
  int hp = 0;    // in percent
  bool vitalsReceived = false;
  bool online = false;  // on this map
};

struct QzPartyNearby {
  ToldId vid = 0;
  std::string name;
  bool canInvite = false;
};

struct QzPartySnapshot {
  int revision = 0;
  int distribution = 0;  // of experience: 0 by level, 1 equal
  bool connected = false;
  bool pending = false;
  ToldId ownPid = 0;
  std::optional<QzPartyInvitation> invitation;
  std::optional<std::vector<QzPartyMember>> members;
  std::optional<std::vector<QzPartyNearby>> nearby;
};
