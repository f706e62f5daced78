#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What the client and the staff's support desk write to each other.

struct QzHelpRequest272 {
  std::string op;           // "create", "reply", "list" or "get"
  std::string body;         // of a message
  std::string request_key;  // the same for each try of one message, so that the desk saves it once
  std::string language;     // "hu" or "en"
  int64_t id = 0;           // of the case
  bool email_notify = false;

  bool Writes() const { return op == "create" || op == "reply"; }
};

struct QzHelpMessage272 {
  std::optional<std::string> body, author;
  int64_t created = 0;  // s since 1970
  int staff = 0;        // 1: the staff wrote it; 0: the player
};

struct QzHelpTicket272 {
  int64_t id = 0;
  std::string status;  // "unseen", "typing", "seen" or "answered"
  bool email_notify = false;
  std::optional<std::vector<QzHelpMessage272>> messages;  // the oldest first; lists of cases have none
};

struct QzHelpEnvelope272 {
  bool ok = false;
  std::string error;
  std::string gm_receipt;  // for the game server, which then tells its staff
  std::optional<QzHelpTicket272> ticket;
  std::optional<std::vector<QzHelpTicket272>> tickets;
};
