/*
 * Keeps two figures, a person and a mount, in step with the character that is chosen or being
 * made, and draws them. Poll works out who each should be and passes a key and a build function to
 * Shown::Show, which builds only for a new key and once the gate allows it. Fingers are read after
 * that and change the angle and zoom that the drawing uses. starterMountExpanded, shared with
 * Characters, turns both the fingers and the drawing to the large mount.
 */
#include "entry/entry_previews.h"

#include "assets/catalogues.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "entry/character_creation.h"
#include "entry/character_deletion.h"
#include "entry/character_selection.h"
#include "entry/characters.h"
#include "entry/creation_layout.h"
#include "entry/selection_layout.h"
#include "game/game.h"
#include "game/layers.h"
#include "inventory/inventory.h"
#include "ui/harbor.h"
#include "ui/ui.h"

namespace {

using Target = PreviewFingers::Target;

constexpr float facing = 335, mountFacing = 315;  // degrees
constexpr float nearest = 0.8f, farthest = 1.8f;  // zoom
constexpr int mountShape = 4;                     // of an item's values
constexpr LinearColor dimmed{0, 0, 0, 0.76f};
constexpr float stage = 677;  // where feet stand on phones

// Tall screens show the background's stages further down.
Rect OnStage(Rect figure) {
  // Only ever downwards: a foot anchor at 720 moves the figure by 43, one at 650 leaves it where
  // it is.
  figure.y += std::max(0.0f, QzPcSelectionLayoutV141::FootAnchor(FullCanvas()).y - stage);
  return figure;
}

std::vector<PreviewFingers::Finger> Fingers(const Input& input) {
  std::vector<PreviewFingers::Finger> fingers;
  for (const Touch& touch : input.Touches())
    fingers.push_back({touch.finger, ScreenToUI(touch.position), touch.phase == TouchPhase::Began,
                       touch.Lifted(), touch.phase == TouchPhase::Cancelled});
  // The mouse stands in as finger -1. The frame of its release is reported too, or the lift would
  // go unseen.
  const Mouse& mouse = input.GetMouse();  // where there are no fingers
  if (fingers.empty() && (mouse.Held() || mouse.Released()))
    fingers.push_back({-1, ScreenToUI(mouse.position), mouse.Pressed(), mouse.Released()});
  return fingers;
}

}  // namespace

EntryPreviews::EntryPreviews(QzMorvGame& game, Characters& characters)
    : game(game),
      characters(characters),
      facts(game),
      person{.figure{game, previewLayer, "Qz karakterelőnézet"}, .tag = "QZ_MORV_CHARACTER_PREVIEW"},
      mount{.figure{game, mountPreviewLayer, "Qz külön kezdőhátas-előnézet"},
            .tag = "QZ_STARTER_MOUNT_PREVIEW"} {
  person.figure.angle = facing;
  mount.figure.angle = mountFacing;
}

// ---- Who is shown

void EntryPreviews::Shown::Show(const std::string& wanted, const std::string& details, const QzMorvGame& game,
                                const std::function<void()>& build) {
  // From the moment another key is wanted, Complete() is false although the former figure still
  // stands, so it can't pass for the new choice.
  current = key == wanted;
  if (current) return;
  const Clock& clock = game.GetEngine().clock;
  // The gate hears of the wish in each frame before it is asked whether the figure may be built
  // now.
  gate.Observe(wanted, clock.Now(), clock.Frame());
  if (!gate.Take(wanted, clock.Now(), clock.Frame())) return;
  // Noted before building, so that a failure isn't tried again in each frame: the same key returns
  // early above. Another choice or Forget opens the way for a new attempt.
  key = wanted;
  current = true;
  zoom = 1;
  try {
    // Called at once, within Show, which is why the callers' lambdas may hold their locals by
    // reference. If it throws, `current` stays true without a figure, and Draw takes that for a
    // failure.
    build();
    LogInfo(tag + "_READY " + details);
  } catch (const std::exception& failure) {
    figure.Release();  // it was somebody else
    LogWarning(tag + "_FAILED type=" + KindOf(failure));
  }
}

void EntryPreviews::Shown::Forget() {
  figure.Release();
  gate.Reset();
  // Without a key, even the same character is built anew next time.
  key.clear();
  current = false;
}

void EntryPreviews::Forget() {
  person.Forget();
  mount.Forget();
  starterMountExpanded = false;
}

void EntryPreviews::Poll() {
  PollPerson();
  PollMount();
  // The person and the mount are settled first, so that the fingers meet this frame's figures. A
  // deletion or an active keyboard lies over them and keeps the fingers away.
  if (!characters.deletion->Open() && !characters.Keyboard()) PollFingers();
}

void EntryPreviews::PollPerson() {
  const bool creating = characters.creation->Open();
  const QzCharacterSlot* chosen = characters.PreviewCharacter();
  if (!creating && !chosen) return person.Forget();
  const QzCharacterSlot who = creating ? characters.creation->Character() : *chosen;
  // All three are asked for before any is tested, so that one unknown item doesn't delay the
  // question about the others.
  const auto body = facts.PreviewFactsV167(who.costumeArmor), hair = facts.PreviewFactsV167(who.costumeHair),
             weapon = facts.PreviewFactsV167(who.costumeWeapon);
  if (!body || !hair || !weapon) return;  // not known yet
  // The prefix keeps a character being made apart from a listed one that would give the same key.
  const std::string key = (creating ? "create:" : "") + QzAppearancePreviewV167::SelectionKey(who);
  person.Show(key, "slot=" + std::to_string(who.slot) + " race=" + std::to_string(who.race), game, [&] {
    const auto looks = QzAppearancePreviewV167::Selection(who, *body, *hair, *weapon);
    // The exception ends in Show, which logs it and releases the figure.
    if (!looks) throw InvalidDataError("ENTRY_RACE");
    person.figure.Show(*looks, true);
  });
}

void EntryPreviews::PollMount() {
  const QzCharacterSlot* chosen = characters.PreviewCharacter();
  // The mount being picked in the creation comes before that of the listed character; 0 means
  // there is none.
  const int64_t item = characters.creation->Open() ? characters.creation->Mount()
                       : chosen                    ? int64_t{chosen->mountVnum}
                                                   : 0;
  if (item == 0) return mount.Forget();
  // The catalogue answers for starter mounts without waiting. For other items the shape is one of
  // the item's values, so its facts must be known first.
  int shape = game.catalogues->StarterShape(item);
  if (shape <= 0) {
    const auto known = facts.PreviewFactsV167(item);
    if (!known) return;
    shape = known->Value(mountShape);
  }
  const std::string details = "item=" + std::to_string(item) + " race=" + std::to_string(shape);
  // The details serve as the key too: another item or another shape builds the figure again.
  mount.Show(details, details, game, [&] {
    if (!game.catalogues->actorPaths.contains(shape)) throw InvalidDataError("MOUNT_CATALOGUE");
    mount.figure.Show({.id = 2, .race = shape, .name = game.items->ItemName(item)}, false);
  });
}

// ---- Fingers

Rect EntryPreviews::SelectionModelAreaV141() const {
  return characters.creation->Open() ? OnStage(QzPcEntryLayout::CreateModel)
                                     : QzSelectionLayout225(SafeCanvas()).Model(FullCanvas());
}

Target EntryPreviews::EntryGestureAt(Vec2 point) const {
  // The order decides who gets the finger. The enlarged mount takes all of it, and beside it
  // nothing turns; in the list the controls come before the model; in the creation the mount comes
  // before the person. The mount beside a listed character can't be turned.
  if (starterMountExpanded)
    return QzPcEntryLayout::MountExpanded.Contains(point) ? Target::Mount : Target::None;
  if (!characters.creation->Open() && QzSelectionLayout225(SafeCanvas()).ControlsHit(point))
    return Target::None;
  if (characters.creation->Open() && mount.figure.Ready() &&
      OnStage(QzPcEntryLayout::MountModel).Contains(point))
    return Target::Mount;
  return person.figure.Ready() && SelectionModelAreaV141().Contains(point) ? Target::Character : Target::None;
}

void EntryPreviews::PollFingers() {
  const auto touches = Fingers(game.GetEngine().input);
  // The function tells `fingers` which figure lies under a point; the change that comes back names
  // the one to turn.
  const auto change = fingers.Poll(touches, [this](Vec2 point) { return EntryGestureAt(point); });
  if (change.target == Target::None) return;
  Shown& shown = change.target == Target::Mount ? mount : person;
  shown.figure.angle += change.turn;
  // Zoom multiplies and is then limited: 1.5 times 1.5 would be 2.25 and becomes 1.8.
  shown.zoom = std::clamp(shown.zoom * change.zoom, nearest, farthest);
  // A tap opens the large view at zoom 1. Once that is open, further taps don't reset the zoom.
  if (change.tapped && change.target == Target::Mount && !starterMountExpanded) {
    starterMountExpanded = true;
    mount.zoom = 1;
  }
}

// ---- Drawing

void EntryPreviews::Shown::Draw(const Rect& area, float nearness, bool podium, std::string_view failure) {
  // A ready figure is drawn even if it is still the former one. Without a figure, `current` tells
  // the texts apart: true means that building failed, false that it is still to come.
  if (figure.Ready()) return figure.Draw(area, nearness, podium);
  const std::string_view pending = LL("Az eredeti modell előkészítése…", "Preparing the original model…");
  Text({area.x + 16, area.y + 0.35f * area.height, area.width - 32, 0.5f * area.height},
       current ? failure : pending, 15, Anchor::MiddleCenter);
}

void EntryPreviews::DrawPerson() {
  person.Draw(SelectionModelAreaV141(), person.zoom, true,
              LL("Az eredeti karaktermodell nem tölthető be. A már meglévő karakter belépése ettől még "
                 "elérhető lehet.",
                 "The original character model could not be loaded. Entering with an existing character may "
                 "still be possible."));
}

void EntryPreviews::DrawMount(const Rect& area, float zoom, bool podium) {
  mount.Draw(area, zoom, podium,
             LL("A hátas modellje nem tölthető be. Válassz másikat; hiányos választást nem küldünk el.",
                "The mount model could not be loaded. Pick another; an incomplete choice will not be "
                "submitted."));
}

void EntryPreviews::PcEntryPreviewGUI() {
  const QzCharacterSlot* chosen = characters.PreviewCharacter();
  if (characters.creation->Open()) {
    DrawNewCharacter();
  } else if (chosen) {
    DrawPerson();
    // Always at zoom 1, since fingers don't reach this mount.
    if (chosen->mountVnum != 0) DrawMount(QzSelectionLayout225(SafeCanvas()).Mount(FullCanvas()), 1, true);
  }
}

void EntryPreviews::DrawNewCharacter() {
  const CharacterCreation& creation = *characters.creation;
  // While enlarged, the same figure is drawn by StarterMountExpandedGUI instead, in another area
  // and without the podium.
  if (!starterMountExpanded) DrawMount(OnStage(QzPcEntryLayout::MountModel), mount.zoom, true);
  // MountNumber counts from 0, so the first mount is shown as 1.
  HarborText248({926, 267, 290, 48},
                Phrase("{} · {} / {}", game.items->ItemName(creation.Mount()), creation.MountNumber() + 1,
                       starterMounts.size()),
                23, Theme().label.normal.text, true, Anchor::UpperLeft, true);
  Text(OnStage({926, 642, 290, 36}), LL("Koppints: 360°-os nagy nézet", "Tap: large 360° preview"), 13,
       Anchor::MiddleCenter);
  const Rect area = SelectionModelAreaV141();
  HarborText248({area.x, 104, area.width, 40}, SelectionClass(creation.Race()), 29, Theme().title.normal.text,
                true, Anchor::MiddleCenter);
  DrawPerson();
}

void EntryPreviews::StarterMountExpandedGUI() {
  // Drawn after the notice, and so over it; the fill dims all that came before.
  if (!starterMountExpanded) return;
  Fill(FullCanvas(), dimmed);
  EntryBoard({473, 106, 760, 541}, false);
  HarborText248({492, 115, 650, 44}, game.items->ItemName(characters.creation->Mount()), 29,
                Theme().title.normal.text, true, Anchor::MiddleCenter);
  DrawMount(QzPcEntryLayout::MountExpanded, mount.zoom, false);
  Text({489, 598, 728, 34},
       LL("Húzd körbe a modellt · csippentés: nagyítás", "Drag to rotate · pinch to zoom"), 13,
       Anchor::MiddleCenter);
  // Only the flag changes: the angle and zoom reached here carry over to the small view.
  if (EntryButton(QzPcEntryLayout::MountExpandedClose, "×")) starterMountExpanded = false;
}
