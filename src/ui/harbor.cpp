/*
 * Draws the panels, texts and buttons of one set of screens in a common style, places the recovery
 * panel with its buttons, and turns error codes into messages for the player. `HarborText248` and
 * `CharacterName258` share the style from `HarborStyle248`. `Recovery` gives the panel rectangle
 * that `Primary` and `Secondary` divide, measuring from its lower edge, so their offsets belong
 * together.
 */
#include "ui/harbor.h"

#include "ui/buttons.h"
#include "ui/canvas.h"
#include "ui/fills.h"
#include "ui/language_pick.h"
#include "ui/palette.h"

namespace {

const LinearColor panelColor = Paint247(21, 42, 54, 251), border = Paint247(83, 112, 119),
                  cta = Paint247(126, 84, 32), tab = Paint247(39, 72, 80), shadow = Paint247(0, 0, 0, 90);

}  // namespace

void HarborPanel248(const Rect& r, bool main) {
  // The layers go from back to front: shadow, border, face, then the gold accents. Each covers
  // part of the one before, so the order can't change.
  gui::Fill({r.x + 3, r.y + 6, r.width, r.height}, shadow);
  gui::Fill(r, border);
  gui::Fill(InsideHairline(r), main ? night248 : panelColor);
  gui::Fill({r.x + 1, r.y + 1, main ? 86.0f : 42.0f, 3}, gold248);
  gui::Fill({r.Right() - 24, r.Bottom() - 3, 21, Hairline()}, gold248);
}

namespace {

Style HarborStyle248(float size, bool bold, Anchor anchor, bool wrap) {
  Style style = gui::Skin().label;
  style.size = size;
  style.bold = bold;
  style.anchor = anchor;
  style.wrap = wrap;
  style.clip = true;
  style.padding = {};
  return style;
}

}  // namespace

void HarborText248(const Rect& rect, std::string_view text, float size, const Color& color, bool bold,
                   Anchor anchor, bool wrap) {
  Style style = HarborStyle248(size, bold, anchor, wrap);
  style.SetText(color);
  gui::Label(rect, text, style);
}

void CharacterName258(const Rect& rect, std::string_view name, bool portrait, bool selected) {
  const Style style = portrait ? HarborStyle248(15, true, Anchor::MiddleCenter, false)
                               : HarborStyle248(30, true, Anchor::MiddleLeft, false);
  const Color color = !portrait ? pearl248 : selected ? Color{} : hint248;
  // The name is shown as it was written, shortened if need be to the width of its own rectangle.
  LiteralCaption258(name, style, rect, color, rect.width);
}

bool HarborButton248(const Rect& r, std::string_view text, bool on, bool primary, bool selected) {
  gui::Keep keep;
  gui::enabled = gui::enabled && on;
  // Read after the line above, so the colours also show a button as off when its surroundings are
  // disabled, even if `on` is true.
  bool enabled = gui::enabled;
  gui::Fill(r, enabled && (primary || selected) ? gold248 : line248);
  // Being disabled outweighs `primary`, and `primary` outweighs `selected`; the text colour below
  // follows the same order. A button that is both primary and selected thus has the primary face,
  // but still gets the gold strip.
  gui::Fill(InsideHairline(r), !enabled ? night248 : primary ? cta : selected ? tab : panelColor);
  if (selected) gui::Fill({r.x + 9, r.Bottom() - 4, r.width - 18, 2}, gold248);
  Color color = !enabled ? hint248 : primary ? Color{} : selected ? sand248 : pearl248;
  HarborText248(r, text, primary ? 20 : 16, color, primary || selected, Anchor::MiddleCenter);
  // Asked while `gui::enabled` still holds the combined value; `keep` restores the former one only
  // on return.
  return UiHitAreaV158(r, text);
}

bool QzHarbor248::Offered(std::string_view state) {
  return state == "program-optional" || state == "program-required";
}

Rect QzHarbor248::Recovery(const Rect& safe) {
  // At least 15 stays free at the sides and 13 above and below. A safe area of 1280 by 720 gives
  // the full 790 by 360, one of 700 by 300 gives 670 by 274.
  float width = std::min(safe.width - 30, 790.0f), height = std::min(safe.height - 26, 360.0f);
  Vec2 center = safe.Center();
  return {center.x - width / 2, center.y - height / 2, width, height};
}

Rect QzHarbor248::Primary(const Rect& panel) {
  // Ends 72 above the panel's lower edge, which leaves a gap of 12 to the row of `Secondary`,
  // whose top is at 60.
  return {panel.x + 24, panel.Bottom() - 124, panel.width - 48, 52};
}

Rect QzHarbor248::Secondary(const Rect& panel, int index, bool both) {
  constexpr float gap = 10;
  // 58 is the two margins of 24 and the gap of 10. In a panel 790 wide each half is 366; the
  // second starts at 400 and ends at 766, again 24 from the edge.
  float half = (panel.width - 58) / 2;
  // A single button takes the whole row, and `index` then plays no part.
  if (!both) return {panel.x + 24, panel.Bottom() - 60, panel.width - 48, 46};
  return {panel.x + 24 + (half + gap) * static_cast<float>(index), panel.Bottom() - 60, half, 46};
}

std::string_view QzHarbor248::Problem(std::string_view error, bool english) {
  auto has = [&](std::string_view part) { return error.find(part) != error.npos; };
  if (error == "UPDATE_DISK_SPACE")
    return LL(
        "Nincs elég szabad hely a javítás előkészítéséhez. Szabadíts fel helyet a játék törlése nélkül, "
        "majd próbáld újra.",
        "There isn’t enough free space to prepare this update. Free some space without deleting Halvanor, "
        "then retry.",
        english);
  if (error == "UPDATE_SOURCE_SETTINGS")
    return LL(
        "Ez a telefon nem nyitotta meg az Android beállítását. A hivatalos letöltésből frissíts a meglévő "
        "játékra.",
        "This device could not open the Android setting. Use the official download page, and update over "
        "the installed app.",
        english);
  if (error == "UPDATE_INSTALL_CANCELLED")
    return LL("Az Android nem fejezte be a telepítést. Az előkészített javítás megmaradt.",
              "Android did not complete installation. Your prepared update is kept.", english);
  // Looks anywhere in the code and comes before the prefix test below, so a code such as
  // "UPDATE_DELTA_HASH" gets this message and not the one about small patches.
  if (has("SIGN") || has("HASH"))
    return LL(
        "A javítás hitelesítése nem sikerült, ezért nem települt. Próbáld újra, vagy használd a hivatalos "
        "letöltést.",
        "The update failed its integrity check. It was not installed. Retry or use the official download "
        "page.",
        english);
  if (error.starts_with("UPDATE_DELTA_"))
    return LL(
        "Ehhez a telepítéshez nem alkalmazható a kis javítás. A teljes játékot nem töltjük le. A kis "
        "alkalmazás a hivatalos oldalon érhető el.",
        "No matching small patch could be applied to this installation. We won’t download the full game. "
        "The official page offers the small app.",
        english);
  if (error == "UPDATE_APP_TOO_NEW")
    return LL("A frissítő még nem ismeri ezt a verziót. Hagyd meg a játék adatait, és próbáld újra később.",
              "The update service does not list this build yet. Keep your data and try again later.",
              english);
  if (error == "BOOT_ASSETS")
    return LL(
        "A játékfájlok megnyitása nem sikerült. Zárd be, majd nyisd meg a Halvanort; az "
        "alkalmazásadataidat ne töröld.",
        "The game resources could not be opened. Close Halvanor and reopen it. Do not clear app data.",
        english);
  // What no test above has caught ends here, an empty code included, so there is a message for any
  // input.
  return LL(
      "Az ellenőrzés nem fejeződött be. Ellenőrizd az internetkapcsolatot, majd próbáld újra. A telepített "
      "játék és a beállításaid megmaradnak.",
      "The check did not finish. Check your connection, then try again. Your installed game and settings "
      "are kept.",
      english);
}
