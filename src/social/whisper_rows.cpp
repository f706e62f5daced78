/*
 * Turns the messages exchanged with the open peer into coloured, wrapped rows and draws them in a
 * scrolling list. Drawing starts with WhisperRowsPrepareV166, which compares what the rows depend
 * on with what they were made for and rebuilds them when something differs. Measuring and drawing
 * both use RowStyle, because runs measured with other letters would not fit their places.
 */
#include "social/whisper_rows.h"

#include <map>

#include "engine/text/unicode.h"
#include "session/chat_document.h"
#include "social/chat_feed.h"
#include "social/emojis.h"
#include "social/whispers.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr size_t mostRows = 100;
constexpr float lineHeight = 24, besideRows = 28;
constexpr Color failed{1, 0.42f, 0.35f}, staff{1, 0.8f, 0.35f}, usual{1, 1, 1};

Style RowStyle() {
  Style style = Caption(16, Anchor::MiddleLeft);
  style.wrap = style.clip = false;
  style.padding = {};
  return style;
}

Color ColorOf(const QzWhisper& whisper) {
  if (whisper.direction == "error") return failed;
  const bool fromStaff = whisper.kind == "gm" || whisper.kind == "helper";
  // The colour of the staff needs the server's confirmation besides the kind; the kind alone gives
  // the usual one.
  return whisper.serverConfirmed && fromStaff ? staff : usual;
}

}  // namespace

std::string WhisperRows::Line(const QzWhisper& whisper) const {
  const bool error = whisper.direction == "error";
  // Errors speak as the system, and outgoing messages under the player's own name, or "Me" while
  // that is unknown.
  std::string_view speaker = whisper.peer;
  if (error) speaker = LL("Rendszer", "System");
  if (whisper.direction == "outgoing")
    speaker = whispers.OwnName().empty() ? LL("Én", "Me") : whispers.OwnName();
  std::string line(speaker);
  line += " : " + QzTextPolicy::Plain(error ? ServerText(whisper.text) : whisper.text);
  if (whisper.status == "not-sent") line += LL(" · nem lett elküldve", " · not sent");
  return line;
}

void WhisperRows::WhisperRowsPrepareV166(float width) {
  Shown now{feed.Newest(), whispers.Peer(), whispers.ClosedAfter(), width, InEnglish()};
  // The chat is compared by pointer, so a new document counts as a change. The old one is still
  // held by shown, so its address can't have been used again.
  if (now == shown) return;
  // This has to come before shown is replaced, as the old peer is lost then.
  if (now.peer != shown.peer) JumpToLatest();
  shown = std::move(now);
  rows.clear();
  if (!shown.chat) return;
  // The order is by serial, so erasing from the front leaves the newest 100. The pointers lead
  // into the document that shown keeps alive. Serials up to shown.after belong to what was closed
  // and stay out.
  std::map<int64_t, const QzWhisper*> told;  // once, whatever the document repeats
  for (const QzWhisper& whisper : shown.chat->whispers)
    if (whisper.serial > shown.after && SameIgnoringCase(whisper.peer, shown.peer))
      told.emplace(whisper.serial, &whisper);
  while (told.size() > mostRows) told.erase(told.begin());
  const auto measure = [style = RowStyle()](std::string_view text) { return gui::SizeOf(text, style).x; };
  for (const auto& [serial, whisper] : told)
    rows.push_back({serial, ColorOf(*whisper), {Line(*whisper), width, lineHeight, measure}});
}

void WhisperRows::DrawWhisperRowsV166(const Rect& body) {
  WhisperRowsPrepareV166(body.width - besideRows);
  if (rows.empty())
    return Text({body.x + 8, body.y + 10, body.width - 34, 80},
                shown.peer.empty() ? LL("Add meg a játékos nevét a beszélgetés megnyitásához.",
                                        "Enter a player name to open the conversation.")
                                   : LL("Még nincs üzenet ebben a beszélgetésben.",
                                        "There are no messages in this conversation yet."),
                15, Anchor::UpperLeft);
  // Serials serve as ids, so a row keeps its own when older ones drop out in front of it.
  list.Draw({body.x, body.y + 4, body.width, body.height - 9},
            {.count = rows.size(),
             .heightOf = [this](size_t i) { return rows[i].runs.Height; },
             .gap = 5,
             .idOf = [this](size_t i) { return rows[i].serial; },
             .followsEnd = true},
            [this](size_t i, const Rect& r) { DrawRow(rows[i], r); });
}

void WhisperRows::DrawRow(const WhisperRowV166& row, const Rect& r) const {
  if (!gui::Repainting()) return;
  Style style = RowStyle();
  style.SetText(row.color);
  for (const QzWhisperRunsV166::Run& run : row.runs.Runs) {
    // The inset of 4 comes out of the 28 units that besideRows took from the width before
    // breaking.
    const Rect place{r.x + 4 + run.rect.x, r.y + run.rect.y, run.rect.width, run.rect.height};
    run.emoji > 0 ? emojis.Draw(run.emoji, place) : gui::Label(place, run.text, style);
  }
}
