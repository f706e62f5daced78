/*
 * Shows a house of numbered doors and asks the server to open the chosen one. A click on a door
 * just sets seasonDay259; the button in the side column leads to OpenDoor, which sends the request
 * and remembers the day and revision it was made with. Observe compares later season states with
 * these and reports a gift, a refusal or nothing yet to the request. The panel and the badge read
 * the season state anew whenever they are drawn.
 */
#include "commerce/advent_calendar.h"

#include <algorithm>
#include <cmath>

#include "actors/actors.h"
#include "actors/season_rides.h"
#include "commerce/advent_doors.h"
#include "commerce/season_window.h"
#include "engine/device/resources.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "quests/quests.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Adventi kalendárium", badge = "advent-calendar288";
// The size assumed while there is no picture. AdventDoor gives its places in the picture's pixels,
// so the doors can be laid out and clicked without it.
constexpr Vec2 usualHouse{1120, 1360};  // pixels
// The door picture for each day, found at day - 1. Only day 24 has picture 3.
constexpr int doorPictures[adventDoors] = {0, 1, 2, 1, 0, 1, 0, 2, 0, 1, 2, 1,
                                           0, 1, 2, 1, 0, 0, 2, 1, 2, 1, 0, 3};
constexpr LinearColor chosenFrame{0.95f, 0.77f, 0.4f}, plainDoor{0.38f, 0.06f, 0.075f, 0.96f},
    behindDoor{0.07f, 0.15f, 0.12f, 0.55f}, column{0.012f, 0.022f, 0.038f, 0.80f};
constexpr Color cream{1, 0.95f, 0.84f};

std::string_view StatusText(int status) {
  switch (status) {
    case 3:
      return LL(
          "Az IP-/gépazonosítóhoz már van foglalás, vagy megváltozott az azonosítód. Ha még nem vettél át "
          "ajándékot, jelezd a csapatnak.",
          "This IP/device is already reserved, or your identity changed. If you have not received a gift, "
          "contact the team.");
    case 4:
      return LL("A gépazonosító ellenőrzése nem sikerült. Jelezd a csapatnak.",
                "Your device identity could not be verified. Contact the team.");
    case 5:
      return LL(
          "Az ellenőrzés átmenetileg nem sikerült. Újrapróbálhatod; a már átvett ajándék nem jár kétszer.",
          "Verification is temporarily unavailable. You can retry; a received gift cannot be granted twice.");
    case 6:
      return LL("Szabadíts fel helyet a leltárban, majd próbáld újra.",
                "Free some inventory space, then try again.");
    default:
      return LL("Mindig a szerver által kijelölt következő ajtó nyitható ki.",
                "Open the next door selected by the server.");
  }
}

}  // namespace

AdventCalendar::AdventCalendar(QzMorvGame& game) : game(game) {
  for (size_t i = 0; i < doors.size(); ++i) doors[i].file = "ui/season259/door_" + std::to_string(i) + ".tga";
}

// ---- What the server tells

void AdventCalendar::Observe() {
  const QzSeasonState259* season = request.Waiting() ? SeasonState(game) : nullptr;
  if (!season) {
    request.Observe(game, ServerRequest::Answer::None);
    return;
  }
  using enum ServerRequest::Answer;
  // A receipt for the day that was asked for settles it, whatever the status says. A status above
  // 2 counts as a refusal only when the revision differs from the one at the request, so that a
  // status left from an earlier attempt isn't taken for this answer.
  if (const int gift = QzSeasonPolicy259::Receipt(*season, opened.day))
    request.Observe(game, Confirmed,
                    Phrase(LL("{}. ajtó · Az ajándék a leltáradba került: {}",
                              "Door {} · Gift received in your inventory: {}"),
                           opened.day, game.items->ItemName(gift)));
  else if (season->revision != opened.revision && season->status > 2)
    request.Observe(game, Refused, StatusText(season->status));
  else
    request.Observe(game, None);
}

// ---- The HUD

void AdventCalendar::SeasonBadge259() {
  const QzSeasonState259* season = SeasonState(game);
  // An open panel hides the badge, except while the HUD is being arranged.
  if (!season || season->day <= 0 || (!game.panel.empty() && !game.hud->Arranging()) ||
      game.quests->DialogueShows() || game.actors->seasonRides->SeasonOwnedRide259())
    return;
  const Rect safe = SafeCanvas();
  const Rect r = game.hud->HudRect(badge, {safe.x + 132, safe.y + 56, 36, 36});
  const HudTint tint = game.hud->PaintHud(badge, r);
  // Loading is tried once, even if it fails; from then on the small frame takes the icon's place.
  if (!std::exchange(badgeRead, true))
    seasonBadgeIcon288 = LoadResourcePicture(game.GetEngine(), "Qz88AdventGift");
  if (seasonBadgeIcon288)
    gui::Picture(r, seasonBadgeIcon288.get(), gui::Fit::Inside);
  else
    SkinSmallFrame(r);
  if (!UiHitAreaV158(r, panel)) return;
  OpenPanel(panel);
  game.LetGo();
}

// ---- The panel

PanelRow AdventCalendar::Row() {
  return {.names = {panel},
          .draw = [this] { SeasonCalendarGUI259(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = SeasonBounds,
          .opened =
              [this](std::string_view) {
                // Begins with the door of the day, kept within the doors there are: day 0 gives
                // door 1. Without a season state the last choice stays.
                if (const QzSeasonState259* season = SeasonState(game))
                  seasonDay259 = std::clamp(season->day, 1, adventDoors);
              }};
}

void AdventCalendar::SeasonCalendarGUI259() {
  const Rect r = SeasonBounds();
  DrawSeasonWindow(LL("ADVENTI KALENDÁRIUM", "ADVENT CALENDAR"));
  if (PcWindowCloseButton(r)) {
    TryCloseJourneyPanel();
    return;
  }
  const QzSeasonState259* season = SeasonState(game);
  if (!season) return Text({r.x + 20, r.y + 70, r.width - 40, 60}, LL("Kapcsolódás…", "Connecting…"), 18);

  Texture* picture = house.Picture();
  const Vec2 size = picture ? Vec2(picture->Width(), picture->Height()) : usualHouse;
  const float wide = 0.64f * r.width - 26;
  // The house keeps its proportions within the left share of the window. In a window of 1000 by
  // 760, `wide` is 614 and the scale is min(614 / 1120, 680 / 1360) = 0.5. The house is then 560
  // by 680 and, centred in its share, begins 47 from the window's left edge.
  const float scale = std::min(wide / size.x, (r.height - 80) / size.y);
  const Vec2 corner{r.x + 20 + wide / 2 - scale * size.x / 2, r.y + 58};
  if (picture) gui::Picture({corner.x, corner.y, scale * size.x, scale * size.y}, picture);
  for (int day = 1; day <= adventDoors; ++day) {
    const Rect door = AdventDoor(day);
    DrawDoor(*season, day,
             {corner.x + scale * door.x, corner.y + scale * door.y, scale * door.width, scale * door.height});
  }
  // Counted from the reserved width and not from the picture's, so the column doesn't shift when
  // the height limits the house.
  const float x = r.x + 20 + wide + 20;
  DrawChosen(*season, {x, corner.y, r.Right() - x - 20, r.height - 80});
}

void AdventCalendar::DrawDoor(const QzSeasonState259& season, int day, const Rect& r) {
  // Drawn first and 2 larger on each side, so that the door covers all but a rim.
  if (day == seasonDay259) Fill({r.x - 2, r.y - 2, r.width + 4, r.height + 4}, chosenFrame);
  if (Texture* picture = doors[size_t(doorPictures[day - 1])].Picture())
    gui::Picture(r, picture);
  else
    Fill(r, plainDoor);
  if (const int gift = QzSeasonPolicy259::Receipt(season, day)) {
    Fill(r, behindDoor);
    game.items->ItemIcon(gift, {r.x + 4, r.y + 4, r.width - 8, r.height - 8});
  } else {
    // 42% of the door's height, within 16 and 26: a door 59.5 high gets size 25.
    const int size = std::clamp(static_cast<int>(std::nearbyint(0.42f * r.height)), 16, 26);
    Txt238(r, std::to_string(day), size, cream, Anchor::MiddleCenter);
  }
  if (UiHitAreaV158(r, std::to_string(day) + ". ajtó")) seasonDay259 = day;
}

void AdventCalendar::DrawChosen(const QzSeasonState259& season, const Rect& r) {
  Fill({r.x - 10, r.y, r.width + 20, r.height}, column);
  QzGui222::Label({r.x, r.y, r.width, 46}, Phrase(LL("{}. AJTÓ", "{} / DOOR"), seasonDay259), Theme().title);
  const int gift = QzSeasonPolicy259::Receipt(season, seasonDay259);
  const std::string words = gift ? game.items->ItemName(gift)
                            : season.status <= 2
                                ? std::string(LL("Az ajtó mögötti meglepetés csak kinyitás után látható.",
                                                 "Your surprise is revealed only after opening the door."))
                                : std::string(StatusText(season.status));
  Text({r.x, r.y + 60, r.width, 140}, words, 18, Anchor::UpperLeft);
  // While an answer is awaited no other door can be asked for, since `opened` holds a single
  // request.
  const bool allowed = !request.Waiting() &&
                       QzAdventPolicy256::CanAttempt(season.day, season.mask, season.status, seasonDay259,
                                                     season.quest, game.quests->DialogueShows());
  const std::string_view caption = QzAdventPolicy256::Retries(season.status)
                                       ? LL("ÚJRAPRÓBÁLÁS", "RETRY")
                                       : LL("AJÁNDÉK KINYITÁSA", "OPEN GIFT");
  // r is 80 shorter than the window and begins 58 below its top. The button thus begins 92 above
  // the window's bottom and ends 36 above it, still within the column.
  if (FeastButton({r.x, r.y + r.height + 80 - 150, r.width, 56}, caption, allowed)) OpenDoor(season);
}

void AdventCalendar::OpenDoor(const QzSeasonState259& season) {
  const auto world = static_cast<int32_t>(game.state->worldEpoch);
  // When the action isn't taken, nothing is remembered and no request begins, so the button can be
  // pressed again.
  if (!game.session->SystemAction("season_advent259", {world, season.revision, season.quest}))
    return SetMessage(LL("A kalendárium frissül. Próbáld újra egy pillanat múlva.",
                         "The calendar is refreshing. Try again in a moment."));
  // Kept apart from seasonDay259, which a click may change while the answer is on its way.
  opened = {seasonDay259, season.revision};
  request.Begin(game, {});
  TryCloseJourneyPanel();
}
