#pragma once
#include <optional>
#include <string>

#include "development/switch_profiles.h"
#include "development/switchbot.h"
#include "ui/confirmation.h"
#include "ui/list.h"

class QzMorvGame;
struct PanelRow;

// The panel "Switchbot profilok": what the player has once looked for is kept on the phone, under a name, and
// can be looked for again.
class SwitchbotProfiles {
 public:
  SwitchbotProfiles(QzMorvGame& game, Switchbot& bot);
  PanelRow Row();
  void OpenSwitchProfiles161();
  void ResetSwitchProfiles161();

 private:
  struct Deletion {
    int id;
    std::string token;  // of the file
    bool operator==(const Deletion&) const = default;
  };

  void SwitchbotProfilesGUI161();
  void DrawName(const SwitchView& view);
  void DrawProfile(const QzNamedSwitchProfileV161& profile, const Rect& rect, const SwitchView& view);
  void DrawStatus() const;
  void DrawDeletion();
  bool Deletes() const { return switchProfileDelete161 >= 0; }

  // None of them touches the server but `Load`, and nothing is rerolled.
  void SaveNamedSwitchProfile161();
  void LoadNamedSwitchProfile161(int id);
  void DeleteNamedSwitchProfile161(int id);

  QzSwitchProfileReadV161 Read() const;
  bool Commit(const std::optional<QzSwitchProfileDocumentV161>& document);

  QzMorvGame& game;
  Switchbot& bot;
  std::optional<QzSwitchProfileReadV161> switchProfiles161;  // as the player sees them
  std::string switchProfileName161;
  int switchProfileDelete161 = -1;  // whose deletion is to be confirmed; -1: none
  ScrollList list;
  Confirmation<Deletion> confirmation;
};
