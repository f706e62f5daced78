#pragma once
#include <cstdint>
#include <string>

#include "session/told_id.h"

// Positions are whole centimetres in the server's world.

// The circle inside which the client may move the own character by itself.
struct QzMovementWindow {
  bool known = false;
  bool ready = false;  // the server takes moves now
  ToldId worldEpoch = 0;
  ToldId id = 0;
  ToldId positionRevision = 0;
  int64_t mountVnum = 0;
  int x = 0, y = 0;
  float limitCm = 0;  // radius

  bool Valid() const;
};

// The server's answer to one move.
struct QzMoveReceipt {
  bool known = false;
  bool accepted = false;
  std::string reason;
  ToldId serial = 0;  // grows with each answer
  ToldId worldEpoch = 0;
  ToldId id = 0;
  ToldId positionRevision = 0;
  int64_t mountVnum = 0;
  int x = 0, y = 0;

  bool Valid() const;
};
