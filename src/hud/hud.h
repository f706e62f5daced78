#pragma once
#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <string_view>

#include "game/room.h"
#include "hud/attack_button.h"
#include "hud/dismount_button.h"
#include "hud/experience.h"
#include "hud/hud_buttons.h"
#include "hud/hud_layout.h"
#include "hud/hud_tint.h"
#include "hud/quick_bar.h"
#include "hud/skill_bar.h"
#include "hud/skill_looks.h"
#include "hud/vitals.h"
#include "ui/sprites.h"

class ActorNames;
class Affects;
class Messenger;
class Minimap;
class NamePlates;
class SystemTray;
class TargetPlate;
class WorldMap;
struct QzActorSnapshot;
struct QzAffect;

// What the player sees over the world while playing.
//
// Whoever draws an element of it, such as "pickup", asks where:
//
//   const Rect r = game.hud->HudRect("pickup");
//   const HudTint tint = game.hud->PaintHud("pickup", r);
//   ...
class Hud : public Room {
 public:
  explicit Hud(QzMorvGame& game);
  ~Hud() override;

  void ReadPreferences() override;
  void ForgetWorld() override;
  void LetGo() override;
  void Poll() override;
  void Act() override;
  void DrawLabels() override;
  void DrawHud() override;
  void DrawMobileCursor();  // over all else
  std::vector<PanelRow> Panels() override;
  std::vector<OverlayRow> Overlays() override;

  // On the canvas, inside the safe area, and as the player has arranged it. An element whose place depends on
  // others brings its own box.
  Rect HudRect(std::string_view element, const Rect& standardBox = {}) const {
    return layout.HudRect(element, standardBox);
  }
  Rect HudSkillRect(int index) const;  // 0..5
  Rect QuickRect257(int index) const;  // 0..7
  Rect PageAnchor254() const { return HudRect("quickpage"); }
  Rect MinimapBounds() const { return HudRect("minimap"); }
  Rect MapLabelBounds() const;  // of its letters

  void ApplyControlPreset(bool leftHanded);
  bool LayoutKept() const;  // by the disk, when it was saved; else the player is told

  bool Arranging() const;  // the player moves elements: all that there are show, and do nothing
  static constexpr float leastWhileArranging = 0.25f;  // opacity
  struct Element {
    std::string name;
    Rect box;
  };
  std::vector<Element> movable;  // meanwhile, in the newest picture; the uppermost last

  // Where they lie; empty: there is none.
  Rect targetPlate;  // of whom the player has selected
  Rect notice;       // the server's

  // Until the tint goes, the element is drawn. Its box is kept from the world.
  HudTint PaintHud(std::string_view element, const Rect& box);

  // Where it lies in the newest picture, or its largest part; none: it isn't there, or can't be seen.
  std::optional<Rect> Drawn(std::string_view element) const;

  bool Shown(std::string_view element) const;  // the player hasn't faded it out, so it can be touched
  std::optional<int> FindAt(std::span<const std::string_view> series,
                            Vec2 point) const;  // which can be touched
  bool AttackHit(Vec2 point) const;
  std::optional<int> SkillAt(Vec2 point) const { return skillBar.SkillAt(point); }
  bool PcHudReserved(Vec2 point) const;  // something of the HUD lies there, so the world gets no tap
  std::vector<Rect> Boxes() const;       // of all that it shows in the newest picture

  // What lies over the HUD keeps off it.
  Rect Above(std::string_view element, Rect window) const;  // moved up where it would cover that
  Rect BesideSkills(Rect window) const;  // moved towards the middle where it would cover some
  Rect MessageBox(Rect usual) const;     // narrower or higher where it would cover some
  // What the elements leave of it in the newest picture.
  Rect Free(Rect box) const;

  std::string_view ActorName(const QzActorSnapshot& actor) const;  // never empty; for this frame only
  int64_t UiTargetVid() const;  // whom the player has selected or fights; 0: nobody

  void OpenAffect241(const QzAffect& affect);  // in a panel

  HudLayout layout;
  SkillLooks skillLooks;  // names, grades and icons
  SpriteCatalogue emotionArt{{.file = "ui/emotions-v052/catalog.tsv",
                              .warning = "QZ_EMOTION_ART_UNAVAILABLE original_icons_only=1",
                              .folder = "ui/emotions-v052/"}};  // by the emotions' numbers

  QuickBar quickBar;
  const std::unique_ptr<Minimap> minimap;
  const std::unique_ptr<SystemTray> tray;
  const HudButtons buttons;

 private:
  void ObserveNotice();
  void DrawNotice();
  std::vector<Rect> Captions() const;                              // on the world
  const std::string_view* CoveredSkill(const Rect& window) const;  // none: it covers none

  std::vector<Element> shown;  // in the newest picture, and until the next one has an element
  unsigned pictured = 0;       // the count of pictures then
  std::string noticeText;
  double noticeUnseen = 0;  // s
  double noticeTold = 0;    // s; when the server did so last
  Vec2 lastCursor{0};
  double lastCursorMotion = -std::numeric_limits<double>::infinity();  // s
  const std::unique_ptr<WorldMap> worldMap;
  const std::unique_ptr<Messenger> messenger;
  const std::unique_ptr<ActorNames> names;
  const std::unique_ptr<NamePlates> plates;
  const std::unique_ptr<Affects> affects;
  const std::unique_ptr<TargetPlate> target;
  AttackButton attack;
  SkillBar skillBar;
  Vitals vitals;
  Experience experience;
  DismountButton dismount;
};
