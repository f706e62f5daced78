#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct QzPartyInvitation {
  int64_t leaderVid = 0;  // 0: no invitation
  std::string name;
};

struct QzPartyMember {
  int64_t pid = 0;
  int64_t vid = 0;  // 0 when not on this map
  std::string name;
  int role = 0;  // 0..7
  int hp = 0;    // in percent
  bool vitalsReceived = false;
  bool online = false;  // on this map
};

struct QzPartyNearby {
  int64_t vid = 0;
  std::string name;
  bool canInvite = false;
};

struct QzPartySnapshot {
  int revision = 0;
  int distribution = 0;  // of experience: 0 by level, 1 equal
  bool connected = false;
  bool pending = false;
  int64_t ownPid = 0;
  std::optional<QzPartyInvitation> invitation;
  std::optional<std::vector<QzPartyMember>> members;
  std::optional<std::vector<QzPartyNearby>> nearby;
};
