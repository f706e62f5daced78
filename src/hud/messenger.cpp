/*
 * Shows waiting private conversations as a column of envelopes and opens the one that is pressed.
 * Row gives the overlays three callbacks: whether the column is there, which points it covers, and
 * how it is drawn. The last two each ask Waiting who is listed and DockRow238 where each row lies,
 * so that the covered area matches what is drawn. Nothing is kept between passes but the picture
 * of an open envelope.
 */
#include "hud/messenger.h"

#include <algorithm>
#include <cmath>

#include "control/control.h"
#include "engine/engine.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "hud/envelope_picture.h"
#include "hud/hud.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Vec2 rowSize{148, 52};
constexpr float rowStep = 55, beside = 10;  // units
constexpr float highest = 0.28f;            // of the screen: below a selected player's plate
constexpr int mostRows = 5, mostShown = 99;
constexpr LinearColor tile{0.041f, 0.079f, 0.109f, 0.94f};

// Of an envelope that waits to be opened.
float Pulse(double now) { return 0.7f + 0.3f * (0.5f + 0.5f * static_cast<float>(std::cos(5 * now))); }

}  // namespace

Messenger::Messenger(QzMorvGame& game) : game(game) {}
Messenger::~Messenger() = default;

// Whoever is being talked to now is left out, whatever the case of the name's letters.
std::vector<std::string> Messenger::Waiting() const {
  const Whispers& whispers = game.social->whispers;
  std::vector<std::string> peers = whispers.Inbox().Peers();
  std::erase_if(peers, [&](const std::string& name) { return SameIgnoringCase(name, whispers.Peer()); });
  // Stable, so that the inbox's own order survives among the unread and among the read.
  std::ranges::stable_partition(peers,
                                [&](const std::string& name) { return whispers.Inbox().Count(name) > 0; });
  return peers;
}

// In one column beside the skills, and above what is said aloud.
Rect Messenger::DockRow238(int index, int rows) const {
  const Rect safe = SafeCanvas(), farm = game.control->farmWindow.AutoFarmBounds();
  float right = game.hud->MinimapBounds().x - beside;
  // With less than 420 units left of the minimap the column goes to the right edge of the safe
  // area instead.
  if (right - safe.x < 420) right = safe.Right() - 18;
  // 28% of a height of 720 is 201.6 units; the floor of 64 counts only on canvases lower than
  // about 229.
  const float top = safe.y + std::max(safe.height * highest, 64.0f);
  // As tall as all rows together, so that every index is moved aside by the same amount. Callers
  // must pass the same number of rows for the whole column.
  Rect column{right - rowSize.x, top, rowSize.x, rowStep * static_cast<float>(rows)};
  if (column.Overlaps(farm)) column.x = farm.x - beside - column.width;
  column = game.hud->BesideSkills(column);
  // Only the column's x is taken from the moves above; the top stays as it was worked out.
  return {std::max(safe.x + 5, column.x), top + rowStep * static_cast<float>(index), rowSize.x, rowSize.y};
}

OverlayRow Messenger::Row() {
  // The callbacks hold this object's address, so the row must not be used after the messenger is
  // gone.
  return {.place = Overlay::Envelopes,
          .there = [this] { return game.panel.empty() || game.social->whispers.WhisperPanelOpen(); },
          .covers =
              [this](Vec2 point) {
                const int rows = std::min(int(Waiting().size()), mostRows);
                for (int i = 0; i < rows; ++i)
                  if (DockRow238(i, rows).Contains(point)) return true;
                return false;
              },
          .draw = [this] { Dock238(); }};
}

void Messenger::Dock238() {
  Whispers& whispers = game.social->whispers;
  const std::vector<std::string> peers = Waiting();
  const int count = int(peers.size()), rows = std::min(count, mostRows);
  for (int i = 0; i < rows; ++i) {
    const Rect row = DockRow238(i, rows);
    const HudTint tint = game.hud->PaintHud("messenger", row);
    // With 7 peers the fifth row stands for the last three and says "+ 3"; with exactly 5 it is an
    // ordinary envelope.
    const bool more = i == mostRows - 1 && count > mostRows;
    if (gui::Repainting()) DrawRow(row, peers[size_t(i)], more ? count - i : 0);
    if (!UiHitAreaV158(row, more ? "+" : peers[size_t(i)])) continue;
    // The row for the rest talks to the first peer it stands for, and sets the flag for the list
    // of threads as well.
    whispers.Talk(peers[size_t(i)]);
    whispers.whisperThreadsV166 = more;
    // One press per pass: the names were gathered before Talk.
    return;
  }
}

void Messenger::DrawRow(const Rect& r, const std::string& name, int more) {
  const int unread = game.social->whispers.Inbox().Count(name);
  Tile238(r, tile);
  // For the summary row this is the first hidden peer. As unread ones come first, gold there means
  // that somebody hidden is unread.
  Fill({r.x, r.y, 2, r.height}, LinearColor::Seen(unread > 0 ? gold238 : faded238));
  if (more > 0) return Txt238(r, Phrase("+ {}", more), 17, paper238, Anchor::MiddleCenter);
  {
    const gui::Keep keep;
    // Between 0.7 and 1 of the opacity, about every 1.26 s; the scope ends before the name is
    // written, which stays steady.
    if (unread > 0) gui::color.a *= Pulse(game.GetEngine().clock.Now());
    // Made when first drawn, then reused for all read conversations.
    if (!openEnvelope238) openEnvelope238 = OpenEnvelopePicture();
    gui::Picture({r.x + 2, r.Center().y - 16, 35, 31},
                 unread > 0 ? Tex238("envelope_0") : openEnvelope238.get(), gui::Fit::Inside);
  }
  const Rect text{r.x + 37, r.y + 2, r.width - 40, r.height - 4};
  if (unread > 0)
    Txt238(text, Phrase("{}  · {}", name, std::min(unread, mostShown)), 13, gold238);
  else
    Txt238(text, name, 13, paper238);
}
