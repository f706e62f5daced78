#include "hud/name_plates.h"

#include <algorithm>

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

constexpr double sortingPause = 0.1, calm = 0.5, fading = 0.15;         // s
constexpr float playerSight = 40, villagerSight = 65, otherSight = 26;  // m
constexpr int mostVillagers = 12, mostOthers = 9;
constexpr int largeLetters = 13, smallLetters = 11;  // units
constexpr float leastLetters = 13;                   // pixels

}  // namespace

void NamePlates::Forget() {
  nameOrder.clear();
  actors.clear();
  sortedFor = {};
}

// Behind all else that lies over the world.
void NamePlates::WorldNamesGUI(std::span<const Rect> hud) {
  const bool anew = PutInOrder();
  const gui::Keep keep;
  ++gui::depth;
  nameplateRects.clear();
  const double now = game.GetEngine().clock.Now();
  const float pulse = BadgePulse(now), step = static_cast<float>((now - std::exchange(drawn, now)) / fading);
  int villagers = 0, others = 0;
  for (Named* named : nameOrder) {
    const bool waits = !anew && named->lift == hidden;
    if (waits && named->strength == 0) continue;
    int& count = named->villager ? villagers : others;
    const bool wanted =
        named->player || named->always || count < (named->villager ? mostVillagers : mostOthers);
    const std::optional<Vec2> head = Head(*named);
    const std::optional<Vec2> foot = waits ? std::nullopt : Place(*named, wanted ? head : std::nullopt, hud);
    if (foot) named->above = head->y - foot->y;
    named->strength = head ? std::clamp(named->strength + (foot ? step : -step), 0.0f, 1.0f) : 0;
    if (named->strength > 0) {
      gui::color.a = named->strength;
      named->plate.Draw(*head - Vec2(0, named->above), pulse);
    }
    if (foot && !named->player) ++count;
  }
}

// ---- Who is named, and how

bool NamePlates::PutInOrder() {
  const double now = game.GetEngine().clock.Now();
  const auto& all = game.actors->All();
  const std::tuple sorted(game.hud->UiTargetVid(), game.state->main->id, all.size(), InEnglish());
  if (std::exchange(sortedFor, sorted) == sorted && now < nextNameOrder) return false;
  nextNameOrder = now + sortingPause;
  std::erase_if(actors, [&](const auto& named) { return !all.contains(named.first); });
  nameOrder.clear();
  for (const auto& [id, actor] : all) {
    Named& named = actors[id];
    Classify(named, actor);
    if (!Near(named) || Qz67DecorNamePolicy::Hide(actor.state)) {
      Place(named, {}, {});
      continue;
    }
    Describe(named, actor);
    nameOrder.push_back(&named);
  }
  std::ranges::sort(nameOrder, {},
                    [](const Named* named) { return std::tuple(named->priority, named->away, named->id); });
  return true;
}

void NamePlates::Classify(Named& named, const Actor& actor) const {
  const auto& [target, own, count, english] = sortedFor;
  named.id = actor.state.id;
  const int type = named.id == own ? int(ActorType::player) : actor.state.type;
  named.player = type == ActorType::player;
  named.villager = type == ActorType::npc;
  named.hostile = type == ActorType::monster || type == ActorType::stone;
  named.always = named.id == own || named.id == target;
  named.priority = named.id == own ? 0 : named.player ? 1 : named.id == target ? 2 : named.villager ? 3 : 4;
  named.away = actor.node ? glm::distance(actor.node->Position(), game.local) : hidden;
}

bool NamePlates::Near(const Named& named) {
  const float sight = named.player ? playerSight : named.villager ? villagerSight : otherSight;
  return named.always || named.away <= sight;
}

void NamePlates::Describe(Named& named, const Actor& actor) {
  const auto& [target, own, count, english] = sortedFor;
  const QzActorSnapshot& state = actor.state;
  NamePlate& plate = named.plate;
  const int readable = static_cast<int>(std::ceil(leastLetters / CurrentUICanvas().scale));
  std::string rank;
  if (named.player) {
    if (state.alignmentKnown) rank = QzPcRankV156::DisplayTitle(state.alignment, english);
    plate.rankColor = QzPcRuntimePalette::RawColorOf(0xff000000 | QzPcRankV156::ColorRgb(state.alignment));
    plate.flag = Flag(named.id != own ? state.language : english ? 2 : 1);
    plate.badges = BadgesOf(state);
  }
  const int level = named.id == own ? game.state->level : state.level;
  plate.labelColor =
      QzPcMobNamesV149::NameColor(named.player ? int(ActorType::player) : state.type, named.id == target);
  plate.Write({.rank = std::move(rank),
               .label = QzPcMobNamesV149::Label(game.hud->ActorName(state), named.player, level),
               .size = std::max(named.always ? largeLetters : smallLetters, readable)});
  plate.Arrange();
}

Texture* NamePlates::Flag(int language) {
  if (language != 1 && language != 2) return nullptr;
  std::unique_ptr<Texture>& flag = flagTextures[static_cast<size_t>(language - 1)];
  if (!flag) flag = LanguageFlag(language);
  return flag.get();
}

// ---- Where

// None: it lies dead, has gone, or is behind the camera.
std::optional<Vec2> NamePlates::Head(const Named& named) const {
  const Actor* actor = game.actors->Find(named.id);
  if (!actor || !actor->node || actor->state.dead) return {};
  const Vec3 place = actor->node->Position() + Vec3(0, actor->nameHeight, 0);
  const Vec3 pixel = QzWorldProjection::ScreenPoint(*game.view, place);
  if (pixel.z <= 0) return {};
  return ScreenToUI(glm::round(Vec2(pixel)));  // so that all parts of the plate move as one
}

std::optional<float> NamePlates::Room(const Rect& rect, bool hostile, std::span<const Rect> hud,
                                      float least) const {
  const auto lift = QzNameplatePlacement::TryPlace(rect, hostile, SafeCanvas(), nameplateRects, least);
  const auto covers = [&](const Rect& element) {
    return element.Overlaps({rect.x, rect.y - *lift, rect.width, rect.height});
  };
  return lift && std::ranges::none_of(hud, covers) ? lift : std::nullopt;
}

// People in a crowd always move. So that names don't flicker, what gets better for one, room or a lower
// place, has to last a while before it counts.
std::optional<Vec2> NamePlates::Place(Named& named, std::optional<Vec2> head, std::span<const Rect> hud) {
  Rect rect = named.plate.Frame();
  if (head) rect.x += head->x, rect.y += head->y;
  const auto room = [&](float least) { return head ? Room(rect, named.hostile, hud, least) : std::nullopt; };
  std::optional<float> lift = room(0);
  const double now = game.GetEngine().clock.Now();
  if (lift.value_or(hidden) >= named.lift)
    named.settled = now;
  else if (now - named.settled < calm)
    if (const std::optional<float> same = room(named.lift); same || named.lift == hidden) lift = same;
  named.lift = lift.value_or(hidden);
  if (!lift) return {};
  rect.y -= *lift;
  nameplateRects.push_back(rect);
  return *head - Vec2(0, *lift);
}
