/*
 * Runs the panel from which a member previews one of ten people and asks the server to open their
 * services. Opening the panel sends a hello through the policy; each tick feeds new events of the
 * systems document back into it, and the flags it gathers decide whether the open button works. A
 * press sends the race with the policy's request number, and the panel closes once the matching
 * "opened" is heard. Drawing only reads the policy's last result, so the status line follows from
 * the same state.
 */
#include "commerce/remote_npcs.h"

#include <algorithm>
#include <vector>

#include "commerce/vip_account.h"
#include "engine/engine.h"
#include "game/game.h"
#include "game/layers.h"
#include "hud/hud.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "VIP NPC", element = "vip-npc288-left", event = "QZ88NPC";
constexpr double helloPause = 2;  // s
constexpr LinearColor member{1, 0.84f, 0.47f}, stranger{0.72f, 0.76f, 0.79f};
constexpr Color chosen{0.18f, 0.28f, 0.22f};

// In the order of Races, since one index picks both the name and the race. A change to one list
// needs the same change in the other, or the panel would name one person and open another.
constexpr Wording names[QzRemoteNpcPolicy288::Races.size()] = {
    {"Vegyeskereskedő", "General Merchant"},
    {"Fegyverkereskedő", "Weapon Merchant"},
    {"Fegyverzetkereskedő", "Armour Merchant"},
    {"Uriel", "Uriel"},
    {"Harang", "Harang"},
    {"Mágikus Pontváltó", "Magic Point Exchange"},
    {"Speciális Itemfejlesztő", "Special Item Upgrader"},
    {"Sel-Vorong", "Sel-Vorong"},
    {"Kloé · Farmos", "Kloé · Farming"},
    {"Ősi váltómester", "Ancient Exchange Master"}};

std::string_view RemoteName288(int index) {
  return LL(names[std::clamp<int>(index, 0, std::size(names) - 1)]);
}

// Centred, at most 1120 by 650, and on smaller canvases 12 from the sides and 10 from the top and
// bottom.
Rect Window() {
  const Rect safe = SafeCanvas();
  const float width = std::min(1120.0f, safe.width - 24), height = std::min(650.0f, safe.height - 20);
  return {safe.Center().x - width / 2, safe.Center().y - height / 2, width, height};
}

}  // namespace

RemoteNpcs::RemoteNpcs(QzMorvGame& game, VipAccount& account)
    : game(game), account(account), figure(game, dragonPreviewLayer) {}

PanelRow RemoteNpcs::Row() {
  return {.names = {panel},
          .draw = [this] { RemoteNpcGUI288(); },
          .bounds = Window,
          .opened =
              [this](std::string_view) {
                remoteNpcChoice288 = 0;
                RemoteNpcHello288();
              },
          .gone = [this] { figure.Release(); }};
}

void RemoteNpcs::ForgetWorld() {
  remoteNpc288.Reset(0, 0);
  heard.reset();
  figure.Release();
}

// ---- What the server is asked for, and tells

void RemoteNpcs::Command(const std::string& line) {
  // The policy has begun its wait before this is called, so a line that can't be sent has to end
  // that wait here; otherwise the panel would wait out the full ten seconds.
  if (!game.session->SendChatRaw(0, {reinterpret_cast<const uint8_t*>(line.data()), line.size()}))
    remoteNpc288.NotSent();
}

void RemoteNpcs::RemoteNpcHello288() {
  const double now = game.GetEngine().clock.Now();
  // Two seconds must pass between hellos, however often the button or the tick asks. The time
  // starts at -100, so the first one isn't held back by that.
  if (game.offline || now < remoteNpcHelloAt288 + helloPause) return;
  remoteNpcHelloAt288 = now;
  // The revision of the present document is the floor: with revision 40, only events with serial
  // 41 or more can answer this hello. Without a document the floor is 0.
  remoteNpc288.BeginHello(game.systems ? game.systems->revision : 0, now);
  Command("/qz88_npc hello");
}

void RemoteNpcs::RemoteNpcTick288() {
  if (!game.state->main) return;
  const int64_t player = game.state->main->playerId, world = game.state->worldEpoch;
  // Another character or world makes all earlier answers void. The reset also empties the result,
  // which is what makes the next line greet again if the panel is open.
  if (!remoteNpc288.Matches(player, world)) remoteNpc288.Reset(player, world);
  if (game.panel == panel && remoteNpc288.Result().empty()) RemoteNpcHello288();
  // New events are heard before the clock is checked, so a result that arrives in the same tick in
  // which its time runs out still counts.
  if (heard != game.systems) Hear();
  remoteNpc288.Tick(game.GetEngine().clock.Now());
}

void RemoteNpcs::Hear() {
  heard = game.systems;
  std::vector<const QzSystemEvent*> answers;
  for (const QzSystemEvent& each : heard->events)
    if (each.name == event) answers.push_back(&each);
  // Receive drops whatever isn't newer than the last serial it saw. Given 7 before 5, it would
  // lose 5, so the events go in by serial.
  std::ranges::stable_sort(answers, {}, &QzSystemEvent::serial);
  // Only an "opened" that answers the pending request closes the panel, and only this panel: the
  // player may have gone to another one meanwhile.
  for (const QzSystemEvent* answer : answers)
    if (remoteNpc288.Receive(answer->serial, answer->args, game.GetEngine().clock.Now()) &&
        remoteNpc288.Result() == "opened" && game.panel == panel)
      DropPanel();
}

std::string_view RemoteNpcs::RemoteNpcStatus288() const {
  const std::string_view result = remoteNpc288.Result();
  if (result == "vip")
    return LL("Ehhez a fiókhoz igazolt, örökös VIP-tagság szükséges.",
              "This account needs verified permanent VIP membership.");
  if (result == "busy")
    return LL("Előbb zárd be a másik beszélgetést vagy boltot, és várd meg a harc végét.",
              "Close the other conversation/shop and finish combat first.");
  if (result == "ready")
    return LL("VIP ellenőrizve. Válassz NPC-t, majd nyisd meg a szolgáltatását.",
              "VIP verified. Preview an NPC, then open its services.");
  if (result == "opening")
    return LL("A szerver megnyitja a kiválasztott NPC-t…", "The server is opening the selected NPC…");
  if (result == "timeout")
    return LL("Nem érkezett visszaigazolás. Frissítsd az állapotot; nem állítjuk, hogy megnyílt.",
              "No confirmation arrived. Refresh status; opening is not confirmed.");
  if (result == "inactive")
    return LL("Ennek az NPC-nek a jelenlegi karakterállapotban nincs megnyitható szolgáltatása.",
              "This NPC has no available service for your character's current state.");
  if (result == "location")
    return LL("Az NPC szokásos helyszínfeltétele most nem teljesül.",
              "The NPC's normal location requirement is not met.");
  if (result == "unavailable")
    return LL("A távoli NPC-elérés ezen a szerveren még nem elérhető.",
              "Remote NPC access is not available on this server yet.");
  // Reached while the result is "waiting", and also when it is still empty because nothing was
  // asked.
  return LL("A szerver VIP-ellenőrzésére várunk…", "Waiting for the server to verify VIP…");
}

// ---- The badge

void RemoteNpcs::OpenRemoteNpc288() { account.Active() ? OpenPanel(panel) : account.OpenVip267(); }

void RemoteNpcs::RemoteNpcBadge288() {
  // Hidden behind an open panel, except while the HUD is being arranged, when the badge must be
  // there to be moved.
  if ((!game.panel.empty() && !game.hud->Arranging()) || game.ui->overlays.AllCovered() ||
      game.state->main->dead)
    return;
  const Rect safe = SafeCanvas(), r = game.hud->HudRect(element, {safe.x + 12, safe.y + 56, 114, 36});
  const HudTint tint = game.hud->PaintHud(element, r);
  const gui::Keep keep;
  gui::contentColor = account.Active() ? member : stranger;
  if (UiButtonV158(r, "VIP  ·  NPC")) OpenRemoteNpc288();
}

// ---- The panel

void RemoteNpcs::RemoteNpcGUI288() {
  const Rect window = Window();
  // About a third of the window: 600 wide gives 204, raised to 230; 1120 gives 381, cut to 340.
  const float list = std::clamp(0.34f * window.width, 230.0f, 340.0f);
  Text({window.x + 20, window.y + 46, window.width - 40, 46},
       LL("Előbb nézd meg az NPC-t. A beszélgetés vagy bolt csak külön gombbal nyílik meg.",
          "Preview the NPC first. A separate button opens its conversation or shop."),
       14);
  // Ten rows share what the texts above and below leave. A height of 650 would allow 45.6, cut to
  // 42; at 500 each row gets 30.6.
  const float height = std::min(42.0f, (window.height - 194) / float(std::size(names)));
  for (int i = 0; i < int(std::size(names)); ++i)
    DrawName(i, {window.x + 20, window.y + 100 + (height + 1) * float(i), list, height});
  Text({window.x + 20, window.Bottom() - 77, window.width - 40, 31}, RemoteNpcStatus288(), 14,
       Anchor::UpperLeft);
  DrawChosen({window.x + list + 40, window.y, window.width - list - 60, window.height});
}

void RemoteNpcs::DrawName(int index, const Rect& row) {
  if (index != remoteNpcChoice288) {
    if (PagedButton(row, RemoteName288(index), true)) remoteNpcChoice288 = index;
    return;
  }
  MallFillV155(row, chosen);
  Text(row, RemoteName288(index), 17, Anchor::MiddleCenter);
}

void RemoteNpcs::DrawChosen(const Rect& r) {
  const int race = QzRemoteNpcPolicy288::Races[size_t(remoteNpcChoice288)];
  Text({r.x, r.y + 100, r.width, 32}, RemoteName288(remoteNpcChoice288), 21, Anchor::MiddleCenter);
  // The 297 are the 140 above the picture and the 157 below it for the note and the buttons. At a
  // height of 650 the picture gets 353, and it never gets less than 80.
  const Rect picture{r.x, r.y + 140, r.width, std::max(80.0f, r.height - 297)};
  const bool seen = figure.Draw(race, picture);
  if (!seen)
    Text(picture, "Az eredeti modell előnézete még nem érhető el.\nA napló műveletei ettől függetlenek.", 14,
         Anchor::UpperLeft);
  Text({r.x, picture.Bottom() + 6, r.width, 46},
       LL("A szokásos quest-, tárgy- és szintfeltételek változatlanok.",
          "Normal quest, item and level requirements still apply."),
       14, Anchor::UpperLeft);
  // The account's own view and the server's answer must both say VIP, and the figure must have
  // been drawn, so nobody is opened unseen. Open checks the policy's part again, along with the
  // two seconds between openings.
  const bool can = !game.offline && account.Active() && remoteNpc288.Ready() && remoteNpc288.Enabled() &&
                   remoteNpc288.Vip() && !remoteNpc288.Pending() && seen;
  const float y = r.Bottom() - 43;
  if (PagedButton({r.x, y, r.width - 118, 33},
                  LL("Beszélgetés / bolt megnyitása", "Open conversation / shop"), can))
    if (const auto number = remoteNpc288.Open(race, game.GetEngine().clock.Now()))
      Command("/qz88_npc open " + std::to_string(race) + ' ' + std::to_string(*number));
  // Not during a pending opening: a hello would replace its "opening" status and forget the flags.
  if (PagedButton({r.Right() - 110, y, 110, 33}, LL("Frissítés", "Refresh"), !remoteNpc288.Pending()))
    RemoteNpcHello288();
}
