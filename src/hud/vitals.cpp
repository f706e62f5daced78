/*
 * Shows the player's health, mana and stamina, in a small HUD panel and in a larger sheet that a
 * tap on the panel opens. Both refresh the same three readings from the game state before they
 * draw, and the drawing methods use only those. A stored preference, switched in the sheet,
 * decides whether the small panel shows values or percentages; the sheet shows both. The shop
 * button is drawn here too but shares none of this state.
 */
#include "hud/vitals.h"

#include <algorithm>
#include <cmath>

#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/clarity.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "ui/voyage.h"

namespace {

constexpr std::string_view character = "Karakter", mall = "Itemshop";  // panels
constexpr std::string_view percentKey = "qz_hud_vitals_percent_v249";
constexpr LinearColor dim{0.018f, 0.027f, 0.04f, 0.69f};

// ---- The panel beside the stick

constexpr Rect usual{4, 614, 196, 104}, compact{4, 638, 196, 80};

struct RowPlace {
  float top, height;  // parts of the panel
  float track;        // part of the row
  int size;           // of its letters
};
// One row for each meter, in the order of meter236. In a panel 104 high, the health row gets about
// 39 and the other two about 27 each.
constexpr RowPlace rows[] = {
    {0.028f, 0.372f, 0.25f, 21}, {0.423f, 0.26f, 0.22f, 16}, {0.705f, 0.26f, 0.22f, 16}};
constexpr float besideRows = 0.049f, codeWidth = 0.26f;
constexpr int leastSize = 12, smallSize = 11, leastFullSize = 16;

constexpr LinearColor shopGround{0.039f, 0.085f, 0.118f, 0.98f};
constexpr Color shopText{0.9f, 0.72f, 0.42f};
constexpr float shopSign = 0.34177214f;  // part of the picture

// Only health has a warning form; the first entry of `others` is there to keep the indices in
// step.
std::string_view Code(size_t meter, bool low) {
  static constexpr std::string_view others[] = {"", "MP", "ST"};
  if (meter > 0) return others[meter];
  return low ? LL("! TP", "! HP") : LL("TP", "HP");
}

std::string_view Name(size_t meter) {
  static constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"Életerő", "Health"}, {"Mana", "Mana"}, {"Állóképesség", "Stamina"}};
  return LL(names[meter].first, names[meter].second);
}

// ---- The sheet

Rect SheetFrame() {
  // At most 600 by 402, centred, with at least 12 free at the sides and 8 above and below.
  const Rect safe = SafeCanvas();
  const float width = std::min(safe.width - 24, 600.0f), height = std::min(safe.height - 16, 402.0f);
  const Vec2 center = safe.Center();
  return {center.x - width / 2, center.y - height / 2, width, height};
}

// Two buttons side by side, for index 0 and 1. In a frame 600 wide each is 270 wide, and they
// start at 24 and 306.
Rect Link(const Rect& frame, int index) {
  const float width = (frame.width - 60) / 2;
  return {frame.x + 24 + (width + 12) * static_cast<float>(index), frame.Bottom() - 62, width, 48};
}

// The text is only a view, mostly into a reading's strings, so it must be used before that reading
// is set again.
struct FittedText {
  std::string_view text;
  int size;
};

// The exact value in smaller letters goes before a shorter one in large letters.
FittedText FitValue247(const QzVitals236::Reading& meter, float width, int size) {
  if (!meter.Known()) return {"—", size};
  const int exact = FittingSize(meter.Full, width, size);
  // At size 21 the exact value may shrink to 16. At size 14 the limit is 14 itself, so it must fit
  // without shrinking.
  if (exact >= std::min(size, leastFullSize)) return {meter.Full, exact};
  // The short form is taken only if it fits at full size; otherwise the percentage stands in for
  // it.
  return {FittingSize(meter.Short, width, size) == size ? meter.Short : meter.Percent, size};
}

}  // namespace

// Needs an own character, as `main` is used without a test. Health and mana are passed as known,
// yet a highest value of 0 still makes them unknown in Set; stamina brings a flag of its own.
void Vitals::ReadVitals236() {
  const QzActorSnapshot& own = *game.state->main;
  const QzVitals& vitals = game.state->vitals;
  const bool english = InEnglish();
  meter236[0].Set(own.hp, own.maxHp, true, english);
  meter236[1].Set(own.mp, own.maxMp, true, english);
  meter236[2].Set(vitals.stamina, vitals.maxStamina, vitals.known, english);
}

// Only a stored 1 means percentages; other numbers mean values.
bool Vitals::ValuePercent249() const { return game.GetEngine().preferences.GetInt(percentKey) == 1; }

// Saved at once, so the choice does not wait for some later save.
void Vitals::ToggleValues249() const {
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(percentKey, ValuePercent249() ? 0 : 1);
  preferences.Save();
}

// Lower where the attack button needs the room.
Rect Vitals::VitalBounds247() const {
  // Tested with the usual box, not with the one in use. Otherwise moving to the compact box could
  // end the overlap and send the panel back again. Both boxes end at 718, so the compact one only
  // loses 24 at the top.
  const bool crowded =
      QzAndroidCanvas::Place("vitals", usual, SafeCanvas()).Overlaps(game.hud->HudRect("attack"));
  return game.hud->HudRect("vitals", crowded ? compact : usual);
}

void Vitals::PaintVitals247() {
  const Rect r = VitalBounds247();
  const HudTint tint = game.hud->PaintHud("vitals", r);
  // The readings are refreshed only when something is painted; the hit area below has to run on
  // other passes too.
  if (gui::Repainting()) {
    ReadVitals236();
    Surface247(r);
    for (size_t i = 0; i < meter236.size(); ++i) DrawMeter(r, i);
  }
  // The hit area is asked first, whatever the other conditions say. The sheet then opens only if
  // no panel is open, no overlay holds the player and the character is alive.
  if (UiHitAreaV158(r) && game.panel.empty() && !game.ui->overlays.HoldPlayer() && !game.state->main->dead)
    OpenPanel("Erőforrások");
}

void Vitals::ShopShortcut236() const {
  const Rect safe = SafeCanvas(), r{safe.x + 205, safe.Bottom() - 83, 94, 44};
  const HudTint tint = game.hud->PaintHud("shop", r);
  if (gui::Repainting()) {
    Fill(r, shopGround);
    // Without the texture, the button still has its ground and its label. Only the left third or
    // so of the picture is used.
    if (Texture* gauge = ClassicTexture("gauge"))
      gui::PicturePart({r.x + 3, r.y + 5, 39, 36}, gauge, {0, 0, shopSign, 1});
    MeterLabel236({r.x + 43, r.y, r.width - 46, r.height}, LL("Bolt", "Shop"), 16, Anchor::MiddleCenter,
                  shopText);
  }
  if (UiHitAreaV158(r)) OpenPanel(mall);
}

// The track takes the bottom of the row and the letters what is above it. For health in a card 104
// high, the row is about 38.7 and the track 9.7, which leaves 29 for letters of 21.
void Vitals::DrawMeter(const Rect& card, size_t i) const {
  const QzVitals236::Reading& meter = meter236[i];
  const RowPlace& place = rows[i];
  const Rect row{card.x + besideRows * card.width, card.y + place.top * card.height,
                 (1 - 2 * besideRows) * card.width, place.height * card.height};
  const float thick = std::max(2.0f, place.track * row.height);
  const Rect track{row.x, row.Bottom() - thick, row.width, thick};
  int size = std::min(static_cast<int>(track.y - row.y), place.size);
  // Letters that would come out below 12 are set to 11, so a very flat panel does not shrink them
  // further.
  if (size < leastSize) size = smallSize;

  const Rect code{row.x, row.y, codeWidth * row.width, track.y - row.y};
  // All readings work out Low, but only health turns amber for it.
  MeterLabel236(code, Code(i, meter.Low), size, Anchor::MiddleLeft, meter.Low && i == 0 ? amber247 : mist247);
  const Rect area{code.Right() + 2, row.y, row.width - code.width - 2, code.height};
  const FittedText value =
      ValuePercent249() ? FittedText{meter.Percent, size} : FitValue247(meter, area.width, size);
  MeterLabel236(area, value.text, value.size, Anchor::MiddleRight);
  Track247(track, Meter(i), meter.Known(), meter.Fraction);
  if (meter.Known()) MeterMarks249(track);
}

// ---- The sheet

PanelRow Vitals::Sheet() {
  // PaintVitals247 opens the sheet by this name, so the two must match.
  return {.names = {"Erőforrások"}, .draw = [this] { Sheet247(); }, .ownWindow = true, .bounds = SheetFrame};
}

void Vitals::Sheet247() {
  ReadVitals236();
  const Rect frame = SheetFrame();
  Fill(FullCanvas(), dim);
  Surface247(frame);
  MeterLabel236({frame.x + 22, frame.y + 10, frame.width - 231, 38},
                LL("Karakterállapot", "Character status"), 25, Anchor::MiddleLeft);
  // Read before the button is handled, so the caption changes on the pass after a tap.
  const std::string_view mode =
      ValuePercent249() ? LL("HUD: százalék", "HUD: percent") : LL("HUD: érték", "HUD: values");
  if (Action247(QzVoyage249::ValueToggle(frame), mode, 15)) ToggleValues249();
  if (Action247({frame.Right() - 60, frame.y + 7, 52, 46}, "×", 24)) {
    // Nothing more is drawn or handled once closing has been asked for.
    TryCloseJourneyPanel();
    return;
  }
  // Each card is 73 high and 6 apart from the next. The third ends at 289, above the hint at 299;
  // in a frame 402 high the links follow at 340.
  for (size_t i = 0; i < meter236.size(); ++i)
    DrawCard({frame.x + 18, frame.y + 58 + 79 * static_cast<float>(i), frame.width - 36, 73}, i);
  DrawHint({frame.x + 24, frame.y + 299, frame.width - 48, 30});
  if (Action247(Link(frame, 0), LL("Leltár", "Inventory"), 16, true))
    return game.hud->buttons.OpenMainInventoryV182();
  if (Action247(Link(frame, 1), LL("Karakterlap", "Character sheet"), 16)) OpenPanel(character);
}

void Vitals::DrawCard(const Rect& card, size_t i) const {
  const QzVitals236::Reading& meter = meter236[i];
  Fill(card, inset247);
  Fill({card.x, card.y + 6, 3, 61}, Hue247(Meter(i)));
  MeterLabel236({card.x + 13, card.y + 2, card.width - 103, 27}, Name(i), 18, Anchor::MiddleLeft, mist247);
  MeterLabel236({card.Right() - 82, card.y + 3, 68, 25}, meter.Percent, 17, Anchor::MiddleRight,
                i == 0 && meter.Low ? amber247 : mist247);
  // Counted in UTF-16 units rather than bytes, so accented letters do not count double. "1 234 / 2
  // 000" has 13 and gets the larger size.
  MeterLabel236({card.x + 13, card.y + 28, card.width - 26, 26}, meter.Full,
                Utf16Length(meter.Full) < 38 ? 20 : 16, Anchor::MiddleLeft);
  Track247({card.x + 13, card.y + 60, card.width - 26, 6}, Meter(i), meter.Known(), meter.Fraction);
}

void Vitals::DrawHint(const Rect& r) const {
  const QzVitals236::Reading& health = meter236[0];
  // Unknown health must be tested first: its Low is false, so it would otherwise get the last
  // text, which promises exact values.
  if (!health.Known())
    MeterLabel236(r,
                  LL("A pontos értékek a szervertől érkeznek.", "Exact values are supplied by the server."),
                  16, Anchor::MiddleLeft, mist247);
  else if (health.Low)
    MeterLabel236(r,
                  LL("Alacsony TP! A leltárból használhatsz gyógyitalt.",
                     "Low HP! Open your inventory to use a potion."),
                  16, Anchor::MiddleLeft, amber247);
  else
    MeterLabel236(r,
                  LL("Itt a rövidített számok helyett a pontos értékeket látod.",
                     "These are your exact values, without abbreviations."),
                  16, Anchor::MiddleLeft, mist247);
}
