/*
 * Fetches the chat document from the session at intervals while the stage is "playing", and sends
 * lines and whispers as encoded bytes. `chat` is replaced only when the document differs from the
 * last one and can be read; until then the older QzChat stays. A message that was taken makes the
 * next poll due at once.
 */
#include "social/chat_feed.h"

#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/chat_document.h"
#include "session/read_panel.h"
#include "session/session.h"

namespace {
constexpr double pollPause = 0.2;  // s
}

bool ChatFeed::ReadChatIndependently() {
  const double now = game.GetEngine().clock.Now();
  if (game.offline || game.Stage() != "playing" || now < nextChatPoll) return false;
  nextChatPoll = now + pollPause;
  std::string told = game.session->ReadChat();
  if (told.empty() || told == document) return false;
  // It is stored before it is parsed, so a document that fails isn't tried and logged again until
  // its text changes.
  document = std::move(told);
  try {
    chat = ReadPanel<QzChat>(document);
    return true;
  } catch (const std::exception& failure) {
    LogWarning("QZ_CHAT_SNAPSHOT_PENDING " + KindOf(failure));
    return false;
  }
}

void ChatFeed::ForgetPlayer() {
  chat = nullptr;
  document.clear();
  nextChatPoll = 0;
}

std::optional<std::vector<uint8_t>> ChatFeed::Encoded(std::string_view text) const {
  try {
    std::vector<uint8_t> bytes = Encode1250(game.GetEngine().modules, text);
    if (EncodedWhole(text, bytes)) return bytes;
  } catch (const std::exception& failure) {
    LogWarning("QZ_CHAT_ENCODING_FAILED type=" + KindOf(failure));
  }
  return std::nullopt;
}

bool ChatFeed::Say(int channel, const std::vector<uint8_t>& line) {
  return Sent(game.session->SendChatRaw(channel, line));
}

bool ChatFeed::Whisper(const std::vector<uint8_t>& receiver, const std::vector<uint8_t>& line) {
  return Sent(game.session->WhisperRaw(receiver, line));
}

// It may be told at once.
bool ChatFeed::Sent(bool taken) {
  if (taken) nextChatPoll = 0;
  return taken;
}
