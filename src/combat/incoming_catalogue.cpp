/*
 * Reads and checks two documents: how monsters strike, with the clips for being hit, and the
 * spheres that stand for the players' bodies. The constructor checks sizes, schemas and counts,
 * then hands each record to an Add, which throws at the first fault. Afterwards the tables are
 * only read: TryFind and TryBody return pointers into them, which hold as long as the catalogue
 * stays in place and unchanged.
 */
#include "combat/incoming_catalogue.h"

#include <algorithm>

#include "assets/content_path.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"
#include "models/weapon_types.h"

namespace {

constexpr size_t longestIncoming = 8'388'608, longestBodies = 65'536;  // UTF-16 units
constexpr size_t mostProfiles = 5000, mostGroups = 8, mostSamples = 2000;
constexpr float longestStrike = 30, longestPause = 120;    // s
constexpr float groupSlack = 0.02f, sampleSlack = 0.001f;  // s that times may lie outside

std::string Key(int race, const std::string& clip) { return std::to_string(race) + ':' + clip; }

// The one place where these paths are put together. Add and TryHurt both use it, so a clip that
// was let in can be found again.
std::string HurtClip(int race, std::string_view mode, int variant) {
  return "combat/v154/hurt/" + std::to_string(race) + '/' + std::string(mode) + '/' +
         std::to_string(variant) + ".gr2";
}

void Check(const QzSweepGroup& group, float duration) {
  Require(group.start >= 0 && group.end >= group.start && group.end <= duration + groupSlack &&
              !group.samples.empty() && group.samples.size() <= mostSamples,
          "Incoming group");
  // Starting a slack early lets the first sample lie 0.001 s before its group: with a start of
  // 0.4, a sample at 0.3995 passes. From then on times may repeat but not fall.
  float last = group.start - sampleSlack;
  for (const QzSweepSample& sample : group.samples) {
    Require(sample.t >= last && sample.t <= group.end + sampleSlack && sample.radius == strikeRadius,
            "Incoming sample");
    last = sample.t;
  }
}

}  // namespace

QzIncomingCatalogueV154::QzIncomingCatalogueV154(const std::string& incoming,
                                                 const std::string& playerBodies) {
  // Sizes are checked before parsing, so an oversized text costs no parse.
  Require(!IsLonger(incoming, longestIncoming) && !IsLonger(playerBodies, longestBodies),
          "Incoming catalogue size");
  auto data = ReadRecord<QzIncomingDataV154>(incoming);
  auto players = ReadRecord<QzPlayerBodiesV154>(playerBodies);
  Require(data && players && data->schema == incomingSchema && players->schema == incomingSchema &&
              data->profiles.size() <= mostProfiles && data->reactions.size() == hurtClips &&
              players->bodies.size() == bodies.size(),
          "Incoming catalogue schema");
  for (QzIncomingProfileV154& profile : data->profiles) Add(std::move(profile));
  for (const QzHurtClipV154& reaction : data->reactions) Add(reaction);
  for (QzPlayerBodyV154& body : players->bodies) Add(std::move(body));
}

void QzIncomingCatalogueV154::Add(QzIncomingProfileV154 profile) {
  const auto isOneOrTwo = [](int type) { return type == 1 || type == 2; };
  // The clip may not hold a colon, because Key puts one between race and clip. Up to 8 groups are
  // let in, which is also the size of the `touched` array that IncomingContacts keeps for each
  // strike; raise both together.
  Require(profile.id > 0 && isOneOrTwo(profile.hittingType) && isOneOrTwo(profile.motionType) &&
              IsInFolder(profile.clip, "actors/") && profile.clip.ends_with(".gr2") &&
              profile.clip.find_first_of(":\\") == std::string::npos && profile.duration > 0 &&
              profile.duration <= longestStrike && profile.invisible >= 0 &&
              profile.invisible <= longestPause && !profile.groups.empty() &&
              profile.groups.size() <= mostGroups,
          "Incoming profile");
  for (const QzSweepGroup& group : profile.groups) Check(group, profile.duration);
  // The key is made first, since the move below takes the clip's name out of the profile.
  const std::string key = Key(profile.id, profile.clip);
  Require(profiles.emplace(key, std::move(profile)).second, "Incoming profile");
}

void QzIncomingCatalogueV154::Add(const QzHurtClipV154& reaction) {
  const auto& [race, variant, mode, clip] = reaction;
  // The path must be just what its race, mode and variant give. Otherwise the clip would be stored
  // under a name that TryHurt never asks for. A second clip of the same name is refused as well.
  Require(playerRaces.Contains(race) && 0 <= variant && variant < hurtVariants &&
              mode.find('/') == mode.npos && mode.find("..") == mode.npos &&
              clip == HurtClip(race, mode, variant) && reactions.insert(clip).second,
          "Hurt clip");
}

void QzIncomingCatalogueV154::Add(QzPlayerBodyV154 body) {
  Require(
      playerRaces.Contains(body.race) && !body.spheres.empty() && body.spheres.size() <= mostDefendingSpheres,
      "Player body");
  Require(std::ranges::all_of(body.spheres, &QzDefendingSphere::IsSound), "Player sphere");
  QzDefendingBody& known = bodies[static_cast<size_t>(body.race)];
  // A race may come once. As the constructor wants as many bodies as there are player races, none
  // of them is left without one.
  Require(known.spheres.empty(), "Player body");
  known = {std::move(body.root), std::move(body.spheres)};
}

const QzIncomingProfileV154* QzIncomingCatalogueV154::TryFind(int race, const std::string& clip) const {
  const auto known = profiles.find(Key(race, clip));
  return known != profiles.end() ? &known->second : nullptr;
}

const QzDefendingBody* QzIncomingCatalogueV154::TryBody(int race) const {
  const QzDefendingBody* body = playerRaces.Contains(race) ? &bodies[static_cast<size_t>(race)] : nullptr;
  // A catalogue made by the default constructor has empty bodies, and these count as none.
  return body && !body->spheres.empty() ? body : nullptr;
}

std::string QzIncomingCatalogueV154::TryHurt(int race, int weaponSubtype, bool back, int roll) const {
  // The side gives 0 or 2 and the roll adds 0 or 1: from behind with a roll of 70 is variant 3,
  // from the front with 20 is variant 0.
  const int variant = (back ? 2 : 0) + (roll >= 50 ? 1 : 0);
  // If the weapon's own mode has no such clip, the same variant is tried for bare hands.
  for (const std::string_view mode : {WeaponMode(race, weaponSubtype), weaponModes[noWeapon]})
    if (std::string clip = HurtClip(race, mode, variant); reactions.contains(clip)) return clip;
  return {};
}
