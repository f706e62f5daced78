/*
 * Keeps those effects of a map alive that the budget picks around one place. Load reads the map's
 * placements, Configure stores tier, workload and place, and Update asks QzWorldEffectBudget which
 * placements should exist and compares them with `live`. One look either removes or creates, never
 * both. `next` says when the following look is due; Configure sets it to 0 when a look can't wait.
 */
#include "world/world_objects.h"

#include <algorithm>

#include "assets/fixed_effects.h"
#include "assets/native_assets.h"
#include "assets/world_files.h"
#include "effects/effects.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/text/split.h"
#include "game/layers.h"

namespace {

const std::string folder = std::string(worldEffectFolder) + "maps/";
constexpr double lookEvery = 0.5, afterRemoval = 0.05, retryAfter = 5;  // s
constexpr int createdAtOnce = 3;  // in a frame, because each may have files to read
constexpr float leastWorkload = 0.45f, workloadStep = 0.04f;

}  // namespace

bool QzMorvWorldObjects::HasMap(QzMorvNativeAssets& assets, std::string_view map) {
  // The name must pass MapNameSafe and stand as a whole word in the index. Load joins the name to
  // a path as it stands, so this question belongs before it.
  const std::string index = assets.Text(folder + "index.txt");
  return MapNameSafe(map) && std::ranges::count(SplitWords(index, "\r\n"), map) > 0;
}

void QzMorvWorldObjects::Load(Vec3 place, const std::string& map) {
  catalogue = ParseWorldEffects(assets.Text(folder + map + ".json"), map);
  focus = place;
}

void QzMorvWorldObjects::Configure(int tier, float load, Vec3 place) {
  focus = place;
  load = std::clamp(load, leastWorkload, 1.f);
  // With `next` at 0 the following Update looks at once. The load is clamped first, so a fall from
  // 0.45 to 0.2 changes nothing. A small step, from 0.80 to 0.77, waits for the regular look,
  // which then uses the stored value.
  if (tier != quality || std::abs(load - workload) > workloadStep) next = 0;
  quality = tier;
  workload = load;
}

void QzMorvWorldObjects::Update() {
  const double now = GetEngine().clock.Now();
  if (now < next) return;
  next = now + lookEvery;
  const std::vector<int> wanted = QzWorldEffectBudget::Select(catalogue, focus, quality, workload);
  // What goes makes room in the effects' budget only at the end of the frame.
  if (RemoveUnwanted({wanted.begin(), wanted.end()}))
    next = now + afterRemoval;
  else
    CreateMissing(wanted, now);
}

// Also drops entries whose node is gone or doomed, so that CreateMissing can make them anew. If
// anything went, Update leaves the creating to a look 0.05 s later.
bool QzMorvWorldObjects::RemoveUnwanted(const std::unordered_set<int>& wanted) {
  return std::erase_if(live, [&](const auto& entry) {
           const auto& [placement, node] = entry;
           if (node && !node->Doomed() && wanted.contains(placement)) return false;
           if (node) {
             node->SetActive(false);
             node->Destroy();
           }
           return true;
         }) > 0;
}

void QzMorvWorldObjects::CreateMissing(const std::vector<int>& wanted, double now) {
  int created = 0;
  for (int placement : wanted) {
    if (created == createdAtOnce) {
      next = now;  // the rest follows in the next frames
      return;
    }
    const auto failed = retry.find(placement);
    if (live.contains(placement) || (failed != retry.end() && now < failed->second)) continue;
    const QzWorldEffectPlacement& place = (*catalogue.placements)[placement];
    // Counted before the attempt, so that failures use up the frame's three as well.
    ++created;
    try {
      // If Create throws, nothing is put into `live`, and `retry` holds the placement back for 5
      // s.
      live.emplace(placement, Create(*catalogue.Find(place.crc), place));
      retry.erase(placement);
    } catch (const std::exception& failure) {
      retry[placement] = now + retryAfter;
      LogWarning("QZ_V118_WORLD_EFFECT_PENDING object=" + std::to_string(placement) +
                 " type=" + KindOf(failure));
    }
  }
}

Node& QzMorvWorldObjects::Create(const QzWorldEffectDefinition& definition,
                                 const QzWorldEffectPlacement& placement) {
  return GetNode().AddChild("Eredeti pálya-effekt", [&](Node& root) { Fill(root, definition, placement); });
}

void QzMorvWorldObjects::Fill(Node& root, const QzWorldEffectDefinition& definition,
                              const QzWorldEffectPlacement& placement) {
  Node& place = root.AddChild("Eredeti PC-elhelyezés");
  place.SetLocalPlace(placement.Point(), placement.Rotation());
  // Mirrors along x.
  place.SetLocalScale({-1, 1, 1});
  QzSkillFxEvent event;
  event.file = definition.file;
  event.follow = true;
  if (definition.HasParticles())
    root.AddChild("Eredeti pálya-részecskék")
        .Add<QzMorvSkillEffects>(assets)
        .Initialize(
            {.descriptor = event, .actorRoot = place, .loopLayers = definition.loops, .ambient = true});
  for (const QzItemFxMeshSpec& mesh : *definition.meshes)
    root.AddChild("Eredeti pálya-effektmodell")
        .Add<QzMorvItemMesh>(assets)
        .InitializeEvent(mesh, nullptr, place, event, 0);
  root.SetLayerBelow(actorLayer);
}
