#include "control/nearby_npcs.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "actors/actors.h"
#include "control/npc_talk.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr float sight = 3000;  // cm
constexpr int pageSize = 6;
constexpr float firstRow = 212, rowHeight = 52;

}  // namespace

PanelRow NearbyNpcs::Row() {
  return {.names = {"Közeli NPC-k"}, .draw = [this] { NearbyGUI(); }};
}

std::vector<NearbyNpcs::Neighbour> NearbyNpcs::Neighbours() const {
  std::vector<Neighbour> neighbours;
  for (const auto& [id, actor] : game.actors->All()) {
    const float away = AwayFrom(game, actor.state);
    if (actor.state.type == ActorType::npc && !actor.state.dead && away <= sight)
      neighbours.push_back({away, &actor.state});
  }
  std::ranges::sort(neighbours, {},
                    [](const Neighbour& each) { return std::tuple(each.away, each.npc->id); });
  return neighbours;
}

void NearbyNpcs::NearbyGUI() {
  Text({282, 151, 742, 50},
       LL("A közelben lévő szereplők. Beszélgetéshez menj 5 méteren belülre. A lista nem teleportál és nem "
          "kerüli meg a szerver feltételeit.",
          "People nearby. Go within 5 metres to talk to them. The list takes you nowhere by itself."),
       13);
  const std::vector<Neighbour> neighbours = Neighbours();
  const int count = static_cast<int>(neighbours.size());
  if (neighbours.empty())
    Text({282, 235, 742, 90},
         LL("Nincs ismert NPC a közeledben. A listában csak a szervertől kapott, élő szereplők jelennek meg.",
            "Nobody to talk to is near you."),
         17);
  nearbyPage = QzPanelGesturePolicy::Page(nearbyPage, 0, QzPanelGesturePolicy::Pages(count, pageSize));
  const int first = nearbyPage * pageSize;
  for (int i = first; i < std::min(count, first + pageSize); ++i)
    DrawRow(neighbours[static_cast<size_t>(i)], firstRow + rowHeight * static_cast<float>(i - first));
  SystemPager({282, 586, 742, 44}, nearbyPage, count, pageSize);
}

void NearbyNpcs::DrawRow(const Neighbour& neighbour, float y) {
  const QzActorSnapshot& npc = *neighbour.npc;
  const Vec2 place = game.map->Local(npc.x, npc.y);
  SystemRowText(
      {282, y, 484, 46}, Phrase("{} · {} m", game.hud->ActorName(npc), Number(neighbour.away / 100, 1)),
      Phrase(LL("Térképpont: {}, {}", "On the map: {}, {}"), RoundHalfEven(place.x), RoundHalfEven(place.y)));
  if (!PagedButton({774, y, 250, 46}, LL("Beszélgetés", "Talk"), MayTalk(game, npc))) return;
  if (RequestTalk(game, npc)) {
    SetMessage(LL("Beszélgetési kérés elküldve.", "Asked for a talk."));
    TryCloseJourneyPanel();
  } else {
    SetMessage(
        LL("A szereplő vagy a környezet megváltozott. Menj közelebb, és várd meg a korábbi művelet végét.",
           "Something has changed here. Go nearer, and wait until what you began before is over."));
  }
}
