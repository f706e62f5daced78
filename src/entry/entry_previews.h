#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "actors/figure_preview.h"
#include "actors/preview_facts.h"
#include "actors/preview_request_gate.h"
#include "entry/preview_fingers.h"

class Characters;
class QzMorvGame;
struct QzCharacterSlot;

// The figures that stand on the screens on which characters are chosen and made, and the fingers that turn
// them.
class EntryPreviews {
 public:
  EntryPreviews(QzMorvGame& game, Characters& characters);

  void Poll();    // each frame in which these screens show
  void Forget();  // they don't
  void PcEntryPreviewGUI();
  void StarterMountExpandedGUI();  // over everything else

  bool starterMountExpanded = false;  // the mount is shown large
  // Both figures are there, as they were chosen last.
  bool Complete() const { return person.Complete() && mount.Complete(); }

 private:
  struct Shown {
    FigurePreview figure;
    const std::string tag;  // of what is logged
    QzPreviewRequestGate gate{};
    std::string key{};     // of who is shown, or couldn't be; empty: nobody
    bool current = false;  // that is who was asked for last
    float zoom = 1;

    // `build` throws when it can't. The former figure stays until then, so that stepping through choices
    // doesn't flicker.
    void Show(const std::string& wanted, const std::string& details, const QzMorvGame& game,
              const std::function<void()>& build);
    bool Complete() const { return current && figure.Ready(); }
    void Forget();
    void Draw(const Rect& area, float nearness, bool podium, std::string_view failure);
  };

  void PollPerson();
  void PollMount();
  void PollFingers();
  PreviewFingers::Target EntryGestureAt(Vec2 point) const;
  Rect SelectionModelAreaV141() const;
  void DrawNewCharacter();
  void DrawPerson();
  void DrawMount(const Rect& area, float zoom, bool podium);

  QzMorvGame& game;
  Characters& characters;
  PreviewFacts facts;
  Shown person, mount;
  PreviewFingers fingers;
};
