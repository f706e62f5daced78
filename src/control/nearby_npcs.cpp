/*
 * Lists the living NPCs within 30 m page by page, with a button on each row to ask for a talk. Row
 * hands out the drawing callback; NearbyGUI gathers the neighbours anew on each draw, takes the
 * slice for the current page and leaves each row to DrawRow. Between two draws this class keeps
 * nothing but the page, so the pointers to the NPCs are never older than the draw that uses them.
 */
#include "control/nearby_npcs.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "actors/actors.h"
#include "control/npc_talk.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr float sight = 3000;  // cm
constexpr float firstRow = 212, rowHeight = 52;

}  // namespace

PanelRow NearbyNpcs::Row() {
  // The callback holds this object, which therefore has to outlive the row.
  return {.names = {"Közeli NPC-k"}, .draw = [this] { NearbyGUI(); }};
}

std::vector<NearbyNpcs::Neighbour> NearbyNpcs::Neighbours() const {
  std::vector<Neighbour> neighbours;
  for (const auto& [id, actor] : game.actors->All()) {
    const float away = AwayFrom(game, actor.state);
    if (actor.state.type == ActorType::npc && !actor.state.dead && away <= sight)
      neighbours.push_back({away, &actor.state});
  }
  // The id settles equal distances. Otherwise two NPCs equally far away could swap rows between
  // draws, and a press could reach the wrong one.
  std::ranges::sort(neighbours, {},
                    [](const Neighbour& each) { return std::tuple(each.away, each.npc->id); });
  return neighbours;
}

void NearbyNpcs::NearbyGUI() {
  Text({282, 151, 742, 50},
       LL("A közelben lévő szereplők. Beszélgetéshez menj 5 méteren belülre. A lista nem teleportál és nem "
          "kerüli meg a szerver feltételeit.",
          "People nearby. Go within 5 metres to talk to them. The list takes you nowhere by itself."),
       14, Anchor::UpperLeft);
  const std::vector<Neighbour> neighbours = Neighbours();
  if (neighbours.empty())
    Text({282, 235, 742, 90},
         LL("Nincs ismert NPC a közeledben. A listában csak a szervertől kapott, élő szereplők jelennek meg.",
            "Nobody to talk to is near you."),
         17);
  const auto [first, end] = pages.Of(neighbours.size());
  // Rows count from the top of the page: when first is 6, index 7 is drawn at 212 + 52 = 264.
  for (size_t i = first; i < end; ++i)
    DrawRow(neighbours[i], firstRow + rowHeight * static_cast<float>(i - first));
  const int count = pages.Count(neighbours.size());
  constexpr Pager pager{{282, 586, 200, 44}, {282, 537, 742, 30}, {824, 586, 200, 44}, Pager::Next};
  pager.Draw(pages.page, count, Phrase(LL("Oldal {} / {}", "Page {} / {}"), pages.page + 1, count));
}

void NearbyNpcs::DrawRow(const Neighbour& neighbour, float y) {
  const QzActorSnapshot& npc = *neighbour.npc;
  const Vec2 place = game.map->Local(npc.x, npc.y);
  // From centimetres to metres with one decimal: 1234 becomes 12.3.
  const std::string away = Fixed(neighbour.away / 100, 1, InEnglish() ? englishNumbers : hungarianNumbers);
  gui::Label({282, y, 486, 44},
             Phrase(LL("{} · {} m\nTérképpont: {}, {}", "{} · {} m\nOn the map: {}, {}"),
                    game.hud->ActorName(npc), away, RoundHalfEven(place.x), RoundHalfEven(place.y)),
             Theme().label);
  if (!PagedButton({774, y, 250, 44}, LL("Beszélgetés", "Talk"), MayTalk(game, npc))) return;
  // Checks the conditions once more before it sends. The panel is asked to close only after a sent
  // request; after a refusal it stays, so the player can go nearer and try again.
  if (RequestTalk(game, npc)) {
    SetMessage(LL("Beszélgetési kérés elküldve.", "Asked for a talk."));
    TryCloseJourneyPanel();
  } else {
    SetMessage(
        LL("A szereplő vagy a környezet megváltozott. Menj közelebb, és várd meg a korábbi művelet végét.",
           "Something has changed here. Go nearer, and wait until what you began before is over."));
  }
}
