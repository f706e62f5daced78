/*
 * Owns the parts of the HUD, draws them in a set order and keeps the records that tie them
 * together. PaintHud notes the boxes of visible elements while a picture is painted, and later
 * questions about what is under a point or where there is room are answered from them. DrawHud
 * stores the target's plate, and DrawNotice places the server's notice no higher than its bottom.
 * The notice's final box then serves ObserveNotice, which tells whether something covers it and
 * how long it still has to show.
 */
#include "hud/hud.h"

#include <algorithm>

#include "commerce/city_banners.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "control/control.h"
#include "development/development.h"
#include "engine/base/find.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "game/settings.h"
#include "hud/actor_names.h"
#include "hud/affects.h"
#include "hud/element_boxes.h"
#include "hud/messenger.h"
#include "hud/minimap.h"
#include "hud/name_plates.h"
#include "hud/system_tray.h"
#include "hud/target_plate.h"
#include "hud/world_map.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {
constexpr float leastOpacity = 0.001f;  // of what can be touched
constexpr double cursorRests = 3;       // s, until it goes
constexpr Rect noticePlace{320, 150, 640, 60};
constexpr double longestUnseen = 8;  // s
constexpr double stale = 60;         // s; what is older isn't told any more
constexpr float mapPlaceWidth = 80;  // of the player's place, below the map's name
constexpr float besideOthers = 4, narrowestMessage = 400;
constexpr float overSkill = 18;  // whose grade stands there

// The larger part that the other leaves of it on one side.
Rect Beside(const Rect& box, const Rect& other) {
  // A box from 300 to 700 and another from 340 to 400 leave 36 on the left and 296 on the right,
  // so the result starts at 404. Where the other spans the whole box, the width comes out
  // negative.
  if (!box.Overlaps(other)) return box;
  const float left = other.x - besideOthers - box.x, start = other.Right() + besideOthers;
  if (left > box.Right() - start) return {box.x, box.y, left, box.height};
  return {start, box.y, box.Right() - start, box.height};
}
}  // namespace

Hud::Hud(QzMorvGame& game)
    : Room(game),
      skillLooks(game),
      quickBar(game),
      minimap(std::make_unique<Minimap>(game)),
      tray(std::make_unique<SystemTray>(game)),
      buttons(game),
      worldMap(std::make_unique<WorldMap>(game)),
      messenger(std::make_unique<Messenger>(game)),
      names(std::make_unique<ActorNames>(game)),
      plates(std::make_unique<NamePlates>(game)),
      affects(std::make_unique<Affects>(game)),
      target(std::make_unique<TargetPlate>(game)),
      attack(game),
      skillBar(game),
      vitals(game),
      experience(game),
      dismount(game) {}
Hud::~Hud() = default;

void Hud::ReadPreferences() {
  layout.Load();
  minimap->ReadPreferences();
}

// The notice goes too, so that the seconds still owed to it don't carry it into the next world.
void Hud::ForgetWorld() {
  skillLooks.ReleaseFreeformSkills();
  minimap->ForgetWorld();
  worldMap->ForgetWorld();
  plates->Forget();
  noticeText.clear();
  noticeUnseen = 0;
}

void Hud::LetGo() { worldMap->LetGo(); }
void Hud::Act() {
  worldMap->PollWorldMapInput();
  ObserveNotice();
}

void Hud::Poll() {
  affects->Poll();
  game.GetEngine().input.showCursor = !game.WorldShows();  // there it has a pointer of its own
}

// It shows while the mouse is used.
void Hud::DrawMobileCursor() {
  const Input& input = game.GetEngine().input;
  const double now = game.GetEngine().clock.Now();
  if (!input.GetMouse().present) return;
  const Vec2 pointer = ScreenToUI(input.GetMouse().position);
  // Smaller moves are not stored either, so a slow drift still counts once it adds up to more than
  // 1.
  if (glm::distance(pointer, lastCursor) > 1) {
    lastCursor = pointer;
    lastCursorMotion = now;
  }
  if (!input.Touches().empty() || now - lastCursorMotion > cursorRests) return;
  const gui::Keep keep;
  // The setting is in percent: 30 leaves 0.7 of the opacity.
  gui::color.a *= 1 - settings::stickFade.Read(game.GetEngine().preferences) / 100;
  Style style = Caption(19, Anchor::MiddleCenter);
  style.SetText({});
  style.outline = readableOutline247;
  gui::Label({pointer.x, pointer.y, 22, 26}, "↖", style);
}

void Hud::DrawLabels() {
  if (!gui::Repainting()) return;
  std::vector<Rect> captions = Captions();
  std::ranges::move(game.commerce->market->banners->Texts(), std::back_inserter(captions));
  plates->WorldNamesGUI(captions);
}

// Where two meet, the first gets the press.
void Hud::DrawHud() {
  Control& control = *game.control;
  buttons.PcBottomBarGUI();
  // The affects run first, as the argument, and their result goes to the target. The plate has to
  // be stored before DrawNotice, which reads its bottom.
  targetPlate = target->Draw(affects->ActiveAffectsHUD());
  minimap->MiniMapHUD();
  control.autoAttack.AutoAttackGUI();
  control.pickup.AutoPickupGUI();
  buttons.ShortcutsGUI();
  attack.Draw();
  skillBar.SkillHUD();
  vitals.PaintVitals247();
  vitals.ShopShortcut236();
  experience.ExperienceHUD();
  dismount.MountContextGUI();
  quickBar.QuickHUD();
  DrawNotice();
}

std::vector<OverlayRow> Hud::Overlays() { return {messenger->Row(), tray->Row()}; }

// The server tells it for some seconds. Those in which something covered it come afterwards.
void Hud::ObserveNotice() {
  const std::string& told = game.state->notice;
  const double passed = game.GetEngine().clock.Delta(), now = game.GetEngine().clock.Now();
  // Judged by the middle of the notice as last drawn, or of its usual place while none is drawn.
  const Vec2 place = (notice.width > 0 ? notice : noticePlace).Center();
  const bool seen = !game.platform->Unseen() && !game.ui->overlays.Covered(place, Overlay::None);
  if (!told.empty()) {
    noticeTold = now;
    // The exchange stores the new text and gives back the old one; a different text starts with
    // nothing owed.
    if (std::exchange(noticeText, told) != told) noticeUnseen = 0;
    // Covered seconds are saved up, 8 at most. A notice covered for 5 s stays for another 5 seen
    // seconds after the server stops telling it.
    if (!seen) noticeUnseen = std::min(noticeUnseen + passed, longestUnseen);
  } else {
    if (seen) noticeUnseen -= passed;
    // A notice that was seen all the time has 0 here and goes at once. The age limit ends one that
    // stays covered.
    if (noticeUnseen <= 0 || now - noticeTold > stale) noticeText.clear();
  }
}

void Hud::DrawNotice() {
  notice = {};
  if (noticeText.empty()) return;
  notice = noticePlace;
  notice.y = std::max(notice.y, targetPlate.Bottom());
  const std::string text = QzTextPolicy::Plain(ServerText(noticeText));
  const Style& style = Theme().worldNotice;
  gui::Label(notice, text, style);
  // Shrinks the stored box to the letters, so Captions reports no more than they take: 300 by 24
  // in the usual place gives a corner at 490, 168.
  const Vec2 letters(std::min(gui::SizeOf(text, style).x, notice.width),
                     std::min(gui::HeightOf(text, style, notice.width), notice.height));
  const Vec2 corner = notice.Center() - letters / 2.0f;
  notice = {corner.x, corner.y, letters.x, letters.y};
}

std::vector<PanelRow> Hud::Panels() {
  return {vitals.Sheet(), quickBar.Pages(), worldMap->Row(), affects->Panel()};
}

Rect Hud::HudSkillRect(int index) const { return HudRect(skillElements[index]); }
Rect Hud::QuickRect257(int index) const { return HudRect(quickElements[index]); }

void Hud::ApplyControlPreset(bool leftHanded) {
  layout.UseControlPreset(leftHanded);
  game.LetGo();  // no finger holds what has moved away
  if (LayoutKept())
    SetMessage(LL("A vezérlés elmentve. A saját gyorshelyeid változatlanok.",
                  "Controls saved. Your quick-slot bindings were not changed."));
}

// Asked after the layout has changed. On false the player has already been told, so the caller
// adds its own message only on true.
bool Hud::LayoutKept() const {
  if (!game.GetEngine().preferences.Refused()) return true;
  SetMessage(LL("Az elrendezés most nem menthető. Betelt a tárhely?",
                "The layout can't be saved now. Is the storage full?"));
  return false;
}

void Hud::OpenAffect241(const QzAffect& affect) { affects->OpenAffect241(affect); }

std::string_view Hud::ActorName(const QzActorSnapshot& actor) const { return names->ActorName(actor); }

// What the player has selected goes before what the control wants: first an NPC, then a player,
// then the wanted target. Without a selection and a world state it is 0.
int64_t Hud::UiTargetVid() const {
  const Selection& selection = game.control->selection;
  if (const int64_t npc = selection.SelectedNpc()) return npc;
  if (const int64_t player = selection.ExplicitPeer257()) return player;
  return game.state ? game.control->targets.Wanted() : 0;
}

bool Hud::Arranging() const { return game.panel == "Elrendezés"; }

// Needs a world with a main character, since it reads whether that one is dead. Called before an
// element is drawn, as its tint comes from here.
HudTint Hud::PaintHud(std::string_view element, const Rect& box) {
  const bool dead = game.state->main->dead, rises = dead && element == "attack";  // all that the dead can do
  const float opacity = rises ? 1 : layout.Opacity(element);
  // The first element of a new picture empties the lists. Outside repainting the && stops before
  // the exchange, so the lists stay and presses are checked against what was last painted.
  if (const unsigned picture = gui::Pictures();
      gui::Repainting() && std::exchange(pictured, picture) != picture) {
    shown.clear();
    movable.clear();
  }
  // Elements faded to nothing aren't noted, so they take no room in Free and reserve no point in
  // PcHudReserved.
  if (gui::Repainting() && opacity > leastOpacity) shown.push_back({std::string(element), box});
  if (Arranging()) {
    const std::optional<Rect> moves = layout.Movable(element);
    if (gui::Repainting() && moves) movable.push_back({std::string(element), *moves});
    return {element, std::max(opacity, leastWhileArranging), false};
  }
  // For the living, any opacity above 0 gives true. For the dead, attack alone does, at full
  // opacity even if the layout hides it.
  return {element, opacity, (!dead || rises) && opacity > 0};
}

// The same name may be noted more than once in a picture; the largest area wins, and the first
// among equals.
std::optional<Rect> Hud::Drawn(std::string_view element) const {
  std::optional<Rect> largest;
  for (const auto& [name, box] : shown)
    if (name == element && (!largest || box.width * box.height > largest->width * largest->height))
      largest = box;
  return largest;
}

bool Hud::Shown(std::string_view element) const { return layout.Opacity(element) > leastOpacity; }

// Gives the first match in the order of the series, so where two overlap the lower index gets the
// point. Hidden ones are passed over.
std::optional<int> Hud::FindAt(std::span<const std::string_view> series, Vec2 point) const {
  const auto found = std::ranges::find_if(
      series, [&](std::string_view element) { return Shown(element) && HudRect(element).Contains(point); });
  return found == series.end() ? std::nullopt : std::optional(int(found - series.begin()));
}

bool Hud::AttackHit(Vec2 point) const { return HudRect("attack").Contains(point); }

// The whole bottom strip counts, even between its buttons.
bool Hud::PcHudReserved(Vec2 point) const {
  return QzAndroidCanvas::Bottom(SafeCanvas()).Contains(point) ||
         std::ranges::any_of(shown, [point](const Element& element) { return element.box.Contains(point); });
}

// As wide as the letters, about.
Rect Hud::MapLabelBounds() const {
  const Rect room = QzHudV121Layout::Label(MinimapBounds(), SafeCanvas());
  const float name = gui::SizeOf(minimap->names.CurrentMapDisplayName(), Theme().worldNotice).x;
  // With room for 192, a name of 150 gives 150 and one of 300 gives 192.
  const float width = std::min(std::max(name, mapPlaceWidth), room.width);
  return {room.Center().x - width / 2, room.y, width, room.height};
}

std::vector<Rect> Hud::Captions() const {
  std::vector<Rect> captions{MapLabelBounds(), notice, game.social->SpokenWords()};
  // A rectangle without area, such as the notice while there is none, would only be a false
  // obstacle.
  std::erase_if(captions, [](const Rect& caption) { return caption.width * caption.height == 0; });
  return captions;
}

std::vector<Rect> Hud::Boxes() const {
  std::vector<Rect> boxes = Captions();
  if (const Rect rewards = game.development->Rewards(); rewards.width > 0) boxes.push_back(rewards);
  for (const Element& element : shown) boxes.push_back(element.box);
  return boxes;
}

// Points into skillElements, or is null once the window covers none, which ends the loops in
// BesideSkills and MessageBox.
const std::string_view* Hud::CoveredSkill(const Rect& window) const {
  return FindIf(skillElements, [&](std::string_view skill) { return HudRect(skill).Overlaps(window); });
}

Rect Hud::Above(std::string_view element, Rect window) const {
  // A skill at y 493 and a window 60 high give y 415, so the window ends at 475, 18 above the
  // skill.
  if (const Rect r = HudRect(element); r.Overlaps(window)) window.y = r.y - overSkill - window.height;
  return window;
}

Rect Hud::BesideSkills(Rect window) const {
  // Decided once, before anything moves. Each step then goes the same way, towards the middle, so
  // the loop ends; a side chosen anew could send the window back to the skill it has just left.
  const bool onLeft = window.Center().x < SafeCanvas().Center().x;
  while (const std::string_view* skill = CoveredSkill(window)) {
    const Rect r = HudRect(*skill);
    window.x = onLeft ? r.Right() + besideOthers : r.x - besideOthers - window.width;
  }
  return QzHudV121Layout::Clamp(window, SafeCanvas());
}

// For the left hand the shortcuts stand on its other side.
Rect Hud::MessageBox(Rect usual) const {
  Rect box = usual;
  for (const std::string_view skill : skillElements) box = Beside(box, HudRect(skill));
  // With no skill in the way the usual place stays, even if it meets one of the plus buttons.
  if (box == usual) return usual;
  box = Beside(Beside(box, HudRect("statPlus")), HudRect("skillPlus"));
  // Below 400 the narrowed box is given up, which also catches a negative width. The usual one is
  // lifted over the skills instead at its full width; each step goes up, so that loop ends too.
  if (box.width >= narrowestMessage) return box;
  while (const std::string_view* skill = CoveredSkill(usual)) usual = Above(*skill, usual);
  return QzHudV121Layout::Clamp(usual, SafeCanvas());
}

Rect Hud::Free(Rect box) const {
  // Goes by what has been noted so far, so in the middle of a picture the elements still to be
  // painted don't count.
  for (const Element& element : shown) box = Beside(box, element.box);
  return box;
}
