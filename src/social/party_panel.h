#pragma once
#include <cstdint>
#include <string>

#include "engine/base/math.h"
#include "ui/confirmation.h"
#include "ui/list.h"

class Party;
class QzMorvGame;
struct PanelRow;
struct QzPartyMember;
struct QzPartySnapshot;

// The party's window: who invites the player, who is in it, and the way out.
class PartyPanel {
 public:
  static constexpr std::string_view panel = "Csoport";

  PartyPanel(QzMorvGame& game, Party& party) : game(game), party(party) {}

  PanelRow Row();

 private:
  struct Membership {  // to be begun, or ended
    int64_t whose;
    std::string name;
    bool operator==(const Membership&) const = default;
  };

  void PartyPanelGUI();
  void DrawInvitation(const QzPartySnapshot& told);
  void DrawMembers(const QzPartySnapshot& told, const Rect& area);
  void LeaveButton(const QzPartySnapshot& told);
  static void DrawMember(const QzPartyMember& member, bool own, const Rect& row);

  QzMorvGame& game;
  Party& party;
  Confirmation<Membership> joining, leaving;
  ScrollList list;
};
