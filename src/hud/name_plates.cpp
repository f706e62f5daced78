/*
 * Draws names over actors' heads in order of importance and keeps them from covering each other.
 * PutInOrder decides who is near enough, fills their plates and sorts them, at most every 0.1 s
 * unless the target, own character, number of actors or language changes. WorldNamesGUI then finds
 * each head anew in every pass and reserves the place of each plate it draws, so later ones must
 * give way. The order holds pointers into the map of actors, so the two have to be changed
 * together.
 */
#include "hud/name_plates.h"

#include <algorithm>
#include <limits>

#include "actors/actors.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "hud/actor_names.h"
#include "hud/hud.h"
#include "hud/language_flag.h"
#include "hud/name_placement.h"
#include "hud/rank_titles.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/world_projection.h"

namespace {

constexpr double sortingPause = 0.1;                                    // s
constexpr float playerSight = 40, villagerSight = 65, otherSight = 26;  // m
constexpr int mostVillagers = 12, mostOthers = 9;
constexpr int largeLetters = 13, smallLetters = 11;  // units
constexpr float leastLetters = 13;                   // pixels

}  // namespace

void NamePlates::Forget() {
  // These point into the map that is cleared next.
  nameOrder.clear();
  actors.clear();
  sortedFor = {};
}

// Behind all else that lies over the world.
void NamePlates::WorldNamesGUI(const std::vector<Rect>& captions) {
  PutInOrder();
  const gui::Keep keep;
  ++gui::depth;
  // Captions are reserved before any name, so even the own name has to keep off them.
  nameplateRects = captions;
  const float pulse = BadgePulse(game.GetEngine().clock.Now());
  int villagers = 0, others = 0;
  for (const Named* named : nameOrder) {
    int& count = named->villager ? villagers : others;
    // Players and the target are never held back by the limits.
    const bool counts = !named->player && !named->always;
    if (counts && count >= (named->villager ? mostVillagers : mostOthers)) continue;
    const std::optional<Vec2> head = Head(*named);
    if (!head) continue;
    Rect rect = named->plate.Frame();
    rect.x += head->x, rect.y += head->y;
    const auto lift = QzNameplatePlacement::TryPlace(rect, named->hostile, SafeCanvas(), nameplateRects);
    if (!lift) continue;
    rect.y -= *lift;
    nameplateRects.push_back(rect);
    named->plate.Draw(*head - Vec2(0, *lift), pulse);
    // Only plates that were drawn use up the limit, not those off screen or without room. A target
    // that isn't a player does take one of its kind's places.
    if (!named->player) ++count;
  }
}

// ---- Who is named, and how

void NamePlates::PutInOrder() {
  const double now = game.GetEngine().clock.Now();
  const auto& all = game.actors->All();
  const std::tuple sorted(game.hud->UiTargetVid(), game.state->main->id, all.size(), InEnglish());
  // The exchange stores the new values even when nothing is due; Classify and Describe read the
  // ids and language from there.
  if (std::exchange(sortedFor, sorted) == sorted && now < nextNameOrder) return;
  nextNameOrder = now + sortingPause;
  // Safe for the order only because it is rebuilt right after this.
  std::erase_if(actors, [&](const auto& named) { return !all.contains(named.first); });
  nameOrder.clear();
  for (const auto& [id, actor] : all) {
    // Adding to an unordered_map leaves the addresses of its elements alone, so pointers taken
    // earlier in this loop stay good.
    Named& named = actors[id];
    Classify(named, actor);
    // Whoever is too far or hidden is skipped before the costlier writing and measuring.
    if (!Near(named) || Qz67DecorNamePolicy::Hide(actor.state)) continue;
    Describe(named, actor);
    nameOrder.push_back(&named);
  }
  // The id settles equal distances, so that such names don't swap places from one sorting to the
  // next.
  std::ranges::sort(nameOrder, {},
                    [](const Named* named) { return std::tuple(named->priority, named->away, named->id); });
}

void NamePlates::Classify(Named& named, const Actor& actor) const {
  const auto& [target, own, count, english] = sortedFor;
  named.id = actor.state.id;
  // The own character counts as a player whatever type its snapshot has.
  const int type = named.id == own ? int(ActorType::player) : actor.state.type;
  named.player = type == ActorType::player;
  named.villager = type == ActorType::npc;
  named.hostile = type == ActorType::monster || type == ActorType::stone;
  named.always = named.id == own || named.id == target;
  // Own, players, target, villagers, the rest. A targeted player stays among the players.
  named.priority = named.id == own ? 0 : named.player ? 1 : named.id == target ? 2 : named.villager ? 3 : 4;
  named.away =
      actor.node ? glm::distance(actor.node->Position(), game.local) : std::numeric_limits<float>::infinity();
}

bool NamePlates::Near(const Named& named) {
  const float sight = named.player ? playerSight : named.villager ? villagerSight : otherSight;
  return named.always || named.away <= sight;
}

void NamePlates::Describe(Named& named, const Actor& actor) {
  const auto& [target, own, count, english] = sortedFor;
  const QzActorSnapshot& state = actor.state;
  NamePlate& plate = named.plate;
  // Units that make at least 13 pixels: at a scale of 0.8 that is 17, while at 2 it is 7 and the
  // usual sizes win.
  const int readable = static_cast<int>(std::ceil(leastLetters / CurrentUICanvas().scale));
  std::string rank;
  if (named.player) {
    if (state.alignmentKnown) rank = QzPcRankV156::DisplayTitle(state.alignment, english);
    plate.rankColor = QzPcRuntimePalette::RawColorOf(0xff000000 | QzPcRankV156::ColorRgb(state.alignment));
    // The own flag follows the language of the interface; for others it is what their state says.
    plate.flag = Flag(named.id != own ? state.language : english ? 2 : 1);
    plate.badges = BadgesOf(state);
  }
  const int level = named.id == own ? game.state->level : state.level;
  plate.labelColor =
      QzPcMobNamesV149::NameColor(named.player ? int(ActorType::player) : state.type, named.id == target);
  plate.Write({.rank = std::move(rank),
               .label = QzPcMobNamesV149::Label(game.hud->ActorName(state), named.player, level),
               .size = std::max(named.always ? largeLetters : smallLetters, readable)});
  // Last, because it needs the sizes from Write and the flag and badges set above.
  plate.Arrange();
}

// Any language but 1 and 2 has no flag, which also keeps the index within the array. Each picture
// is made at first use.
Texture* NamePlates::Flag(int language) {
  if (language != 1 && language != 2) return nullptr;
  std::unique_ptr<Texture>& flag = flagTextures[static_cast<size_t>(language - 1)];
  if (!flag) flag = LanguageFlag(language);
  return flag.get();
}

// ---- Where

// None: it lies dead, has gone, or is behind the camera.
std::optional<Vec2> NamePlates::Head(const Named& named) const {
  // Looked up again by id, because the order may be older than the list of actors.
  const Actor* actor = game.actors->Find(named.id);
  if (!actor || !actor->node || actor->state.dead) return {};
  const Vec3 place = actor->node->Position() + Vec3(0, actor->nameHeight, 0);
  const Vec3 pixel = QzWorldProjection::ScreenPoint(*game.view, place);
  if (pixel.z <= 0) return {};
  return ScreenToUI(glm::round(Vec2(pixel)));  // so that all parts of the plate move as one
}
