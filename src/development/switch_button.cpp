/*
 * Draws the switcher's buttons and reports presses on them. Both public functions go through
 * Pressed160, which narrows gui::enabled, paints only on a repaint and then asks the hit area. The
 * pictures are found under keys that SwitchArt160 has put into the kit's classic pictures
 * beforehand.
 */
#include "development/switch_button.h"

#include <string>

#include "engine/base/log.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view wholeButton = "btn_";
constexpr float pale = 0.4f;  // where it can't be pressed

// The numbers are part of the picture keys, so their order must fit the art.
enum ArtState { Normal = 1, Pointed, Pressed };  // what can't be pressed has the last, too

ArtState StateOf(const Rect& r, bool down) {
  if (down || !gui::enabled) return Pressed;
  return r.Contains(gui::Pointer()) ? Pointed : Normal;
}

void Draw(const Rect& r, std::string_view text, std::string_view art, bool down) {
  if (!gui::enabled) gui::color.a *= pale;
  // For instance, "btn_big" under the pointer gives "sw160:btn_big_02".
  const std::string key = "sw160:" + std::string(art) + "_0" + std::to_string(StateOf(r, down));
  if (text.empty() || art.starts_with(wholeButton)) {
    if (!Classic(key, r)) SkinSmallFrame(r);
    return Text(r, text, 14, Anchor::MiddleCenter);
  }
  SkinSmallFrame(r);
  Classic(key, {r.x + 5, r.y + 7, 26, 26});
  // The text keeps clear of the sign: in a button 100 wide it runs from 34 to 98.
  Text({r.x + 34, r.y, r.width - 36, r.height}, text, 12, Anchor::MiddleCenter);
}

bool Pressed160(const Rect& r, std::string_view text, std::string_view art, std::string_view meaning,
                bool allowed, bool down) {
  const gui::Keep keep;
  // Only ever narrowed: a button inside a disabled panel stays disabled, whatever `allowed` says.
  gui::enabled = gui::enabled && allowed && !PanelGestureBlocksClick();
  if (gui::Repainting()) Draw(r, text, art, down);
  return UiHitAreaV158(r, meaning);
}

}  // namespace

void SwitchArt160() try {
  UiKit& kit = UiKit::Now();
  // Entries replace those with the same key, so reading again is harmless; after a failure, what
  // was entered before it stays.
  for (const SpriteEntry& entry : ReadSpriteTable(kit.questions.ContentText("ui/switchbot-v160/catalog.tsv")))
    if (const auto sprite = SpriteOf(entry)) kit.pictures.classic.insert_or_assign(entry.key, *sprite);
} catch (const std::exception& failure) {
  LogWarning("QZ_SWITCH160_ART_UNAVAILABLE " + KindOf(failure));
}

bool SwitchButton160(const Rect& rect, std::string_view text, std::string_view art, bool allowed, bool down) {
  return Pressed160(rect, text, art, text, allowed, down);
}

bool SwitchIcon160(const Rect& rect, std::string_view art, std::string_view meaning, bool allowed) {
  return Pressed160(rect, {}, art, meaning, allowed, false);
}
