#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "session/told_id.h"

struct QzChatLine {
  std::string text;
  int type = 0;  // 0 normal, 3 party, 4 guild, 6 shout; 1, 2, 8 and 9 from the system
};

struct QzWhisper {
  ToldId serial = 0;  // grows within a chat session
  int type = 0;
  bool serverConfirmed = false;
  std::string peer, text;
  std::string direction;  // "incoming", "outgoing" or "error"
  std::string status;     // "not-sent" when it failed
  std::string kind;       // "gm" or "helper" from the staff
  std::string errorCode;
};

struct QzChat {
  ToldId sessionId = 0;
  std::vector<QzChatLine> messages;
  std::vector<QzWhisper> whispers;
};
