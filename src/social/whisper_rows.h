/*
 * Keeps the rows of one conversation together with what they were made from, so that drawing can
 * reuse them until that changes.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "social/whisper_runs.h"
#include "ui/list.h"

class ChatFeed;
class Emojis;
class Whispers;
struct QzChat;
struct QzWhisper;

// The messages of the conversation that is open.
class WhisperRows {
 public:
  WhisperRows(const Whispers& whispers, const ChatFeed& feed, Emojis& emojis)
      : whispers(whispers), feed(feed), emojis(emojis) {}

  void DrawWhisperRowsV166(const Rect& body);
  void JumpToLatest() { list = {}; }

 private:
  struct WhisperRowV166 {
    int64_t serial;
    Color color;
    QzWhisperRunsV166 runs;
  };
  struct Shown {  // what the rows were made for
    // Shared ownership keeps the document alive as long as the rows stand for it.
    std::shared_ptr<const QzChat> chat;
    std::string peer;
    int64_t after = 0;
    float width = 0;
    bool english = false;
    bool operator==(const Shown&) const = default;
  };
  void WhisperRowsPrepareV166(float width);
  std::string Line(const QzWhisper& whisper) const;
  void DrawRow(const WhisperRowV166& row, const Rect& rect) const;

  // These are references, so what they refer to must outlive the rows.
  const Whispers& whispers;
  const ChatFeed& feed;
  Emojis& emojis;
  Shown shown;
  // By rising serial, at most 100.
  std::vector<WhisperRowV166> rows;
  ScrollList list;
};
