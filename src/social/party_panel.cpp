/*
 * Draws the party window from the snapshot that party.Told() returns and turns presses into
 * party.PartyRequest calls. Row hands out the callbacks; PartyPanelGUI then stacks the invitation,
 * the line on EXP, the member list and the leave button from top to bottom. Joining and leaving go
 * through a confirmation tied to a Membership, while declining is sent at the first press. Nothing
 * here changes the party itself: a request goes out, and the window goes on showing what the
 * snapshot says.
 */
#include "social/party_panel.h"

#include "session/party_document.h"
#include "social/party.h"
#include "social/party_rules.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr LinearColor lifeGround{0.025f, 0.025f, 0.025f, 0.95f}, life{0.48f, 0.075f, 0.105f};

// Tells once what the next press does.
template <class Button>
bool Reviewed(const auto& confirmation, std::string_view warning, Button button) {
  // The order matters: the state is read first, then button() may change it. Comparing the two
  // finds the one pass in which the review began, so the warning isn't set again while the button
  // waits for its second press.
  const bool before = confirmation.Reviewed(), confirmed = button();
  if (!before && confirmation.Reviewed()) SetMessage(warning);
  return confirmed;
}

}  // namespace

// The callbacks hold this, so the panel must outlive the row. Opening drops both half-finished
// confirmations; otherwise a review begun before the window was closed could be completed by one
// press after it opens again.
PanelRow PartyPanel::Row() {
  return {.names = {panel},
          .draw = [this] { PartyPanelGUI(); },
          .opened =
              [this](std::string_view) {
                joining.Forget();
                leaving.Forget();
                list = {};
              }};
}

// Without a snapshot the explanation is all that is drawn, and the return comes before the
// buttons, so no request can start from here. With one, a pending answer replaces the member count
// in the heading.
void PartyPanel::PartyPanelGUI() {
  const QzPartySnapshot* told = party.Told();
  if (!told)
    return Text({282, 157, 742, 104},
                LL("A csoportadatok nem olvashatók. Friss szerveradatig nem küldhető meghívásválasz vagy "
                   "kilépés.",
                   "The party's data can't be read. Until the server sends it again, you can't answer an "
                   "invitation or leave."),
                18);
  Text({282, 150, 742, 34},
       told->pending
           ? std::string(LL("A szerver csoportválaszára várunk…", "Waiting for the server's answer…"))
           : Phrase(LL("Csoport · {} tag", "Party · members: {}"), told->members->size()),
       19);
  // A leaderVid of 0 stands for no invitation. The invitation's frame covers 191 to 335, so what
  // follows moves down from 192 to 349 when there is one.
  const bool invited = told->invitation->leaderVid > 0;
  if (invited) DrawInvitation(*told);
  const float y = invited ? 349 : 192;
  Text(
      {282, y, 742, 27},
      told->distribution == 1
          ? LL("EXP-elosztás: egyenlő elosztás · Szerveradat", "EXP is shared equally · Server data")
          : LL("EXP-elosztás: szint szerinti elosztás · Szerveradat", "EXP is shared by level · Server data"),
      13);
  // The height makes up for the moved top, so the list ends at 554 either way, above the leave
  // button at 571. With an invitation it runs from 380 for 174; without one, from 223 for 331.
  DrawMembers(*told, {282, y + 31, 742, 523 - y});
  LeaveButton(*told);
}

void PartyPanel::DrawInvitation(const QzPartySnapshot& told) {
  // Membership compares the id and the name, so an offer from another leader, or one whose name
  // arrives later, isn't equal to the one that was reviewed.
  const Membership offer{told.invitation->leaderVid, told.invitation->name};
  SkinSmallFrame({282, 191, 742, 144});
  Text({294, 197, 718, 29}, LL("Csoportmeghívás", "Party invitation"), 18);
  Text({294, 229, 718, 33},
       offer.name.empty() ? std::string(LL("A meghívó neve még nem érkezett meg",
                                           "The inviting player's name is not known yet"))
                          : QzTextPolicy::Plain(offer.name),
       17);
  const bool free = party.Free();
  const std::string_view warning =
      LL("A megjelenített játékos csoportjához csatlakozol. Megerősítés előtt ellenőrizd a meghívó nevét.",
         "You are joining the party of the player shown. Check the name before you confirm.");
  // A confirmed accept returns at once, so the same pass can't send a decline as well. Both
  // answers carry the id and the name out of the offer that was drawn, and both buttons depend on
  // the same party.Free().
  if (Reviewed(joining, warning, [&] {
        return joining.Button({294, 276, 346, 44}, LL("Meghívás ellenőrzése", "Check the invitation"),
                              LL("Megerősítem · csatlakozom", "Confirm · join"), offer, free);
      }))
    return party.PartyRequest("accept", offer.whose, offer.name);
  if (PagedButton({654, 276, 358, 44}, LL("Meghívás elutasítása", "Decline the invitation"), free))
    party.PartyRequest("decline", offer.whose, offer.name);
}

void PartyPanel::DrawMembers(const QzPartySnapshot& told, const Rect& area) {
  const std::vector<QzPartyMember>& members = *told.members;
  if (members.empty())
    return Text({area.x + 8, area.y + 5, 690, 67},
                LL("Még nem vagy csoportban. Hívj meg egy közeli játékost a játékosmenüből, vagy fogadj el "
                   "egy meghívást.",
                   "You aren't in a party yet. Tap on a player near you to invite them, or accept an "
                   "invitation."),
                18, Anchor::UpperLeft);
  // Rows are told apart by pid, not by position, and QzPartyUiPolicy::Valid refuses a snapshot in
  // which a pid occurs twice. A row starts 85 below the one before it: 77 of height and 8 of gap.
  list.Draw(
      area,
      {.count = members.size(), .height = 77, .gap = 8, .idOf = [&](size_t i) { return members[i].pid; }},
      [&](size_t i, const Rect& row) { DrawMember(members[i], members[i].pid == told.ownPid, row); });
}

void PartyPanel::DrawMember(const QzPartyMember& member, bool own, const Rect& r) {
  // A row has no controls, so passes that don't paint can skip it.
  if (!gui::Repainting()) return;
  SkinSmallFrame({r.x, r.y, 710, 77});
  const std::string name = QzTextPolicy::Plain(member.name);
  Text({r.x + 10, r.y + 3, 475, 28}, own ? Phrase(LL("{} · Te", "{} · You"), name) : name, 17);
  Text({r.x + 10, r.y + 32, 475, 22},
       Phrase("{} · {}", PartyRoleName(member.role),
              member.online ? LL("Elérhető a pályán", "On this map")
                            : LL("Nincs a jelenlegi pályán", "On another map")),
       12);
  const Rect box{r.x + 493, r.y + 12, 204, 43};
  Fill(box, lifeGround);
  // The bar is inset by 1 on both sides of a box 204 wide, which leaves 202 for 100%: 50% gives
  // 101. Until vitals have come no bar is drawn and the text shows a dash, so that unknown isn't
  // taken for 0%.
  if (member.vitalsReceived)
    Fill({box.x + 1, box.y + 1, static_cast<float>(member.hp) * 2.02f, box.height - 2}, life);
  ReadableVitalText(box,
                    member.vitalsReceived ? Phrase(LL("TP · {}%", "HP · {}%"), member.hp)
                                          : std::string(LL("TP · —", "HP · —")),
                    17);
}

void PartyPanel::LeaveButton(const QzPartySnapshot& told) {
  // One's own pid is enough to name what is left, so the name stays empty. The button is enabled
  // when the party is free for a request and that pid is among the members; a player without a
  // party finds it disabled.
  const Membership own{told.ownPid, {}};
  const std::string_view warning =
      LL("Csak a saját karaktered kilépését kéred. A következő megerősítés elküldi a kérést a szervernek.",
         "Only your own character will leave. The next press sends the request to the server.");
  if (Reviewed(leaving, warning, [&] {
        return leaving.Button({282, 571, 742, 47}, LL("Csoport elhagyása", "Leave the party"),
                              LL("Megerősítem · kilépek a csoportból", "Confirm · leave the party"), own,
                              party.Free() && QzPartyUiPolicy::Member(told, told.ownPid));
      }))
    party.PartyRequest("leave", own.whose);
}
