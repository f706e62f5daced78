/*
 * Builds a model from its look and keeps it in a waiting or moving loop between the things it does
 * once. Load frees the old model, builds the new one and poses it at once; from then on Moving
 * picks the loop and Update samples it. The flags in acting steer this: a clip that plays once
 * holds the loops back, and so does dying. What ConfigureNpc and ConfigureCombat set up depends on
 * the loaded folder, so they belong after Load.
 */
#include "models/original_model.h"

#include <algorithm>

#include "assets/model_library.h"
#include "assets/native_assets.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "models/model_kit.h"
#include "models/rider_motions.h"

namespace {

constexpr std::string_view wingFolder = "attachments/v2/";
constexpr float usualBlend = 0.1f, stoppingBlend = 0.15f;  // s

// The smith's own folder has no body.
std::string CompatibleBody(const std::string& basePath, const std::string& body) {
  const bool smith = basePath == "actors/blacksmith/" && body.empty();
  return smith ? "actors/compat-v054/blacksmith/model.gr2" : body;
}

}  // namespace

QzMorvOriginalModel::QzMorvOriginalModel(ModelKit& kit) : kit(kit), surfaces(kit.crowd) {}
QzMorvOriginalModel::~QzMorvOriginalModel() { Release(); }

double QzMorvOriginalModel::Now() const { return GetEngine().clock.Now(); }

// ---- Building

void QzMorvOriginalModel::Load(const ModelLook& look) {
  Release();
  try {
    Build(look);
  } catch (...) {
    // Build sets the root and the handle before steps that can throw, so a half-built model has to
    // be freed here. The exception still reaches the caller.
    Release();
    throw;
  }
  LogInfo("QZ_MORV_ORIGINAL_MODEL_READY parts=" + std::to_string(surfaces.All().size()) + " source=" + root);
}

void QzMorvOriginalModel::Build(const ModelLook& look) {
  kit.assets.Initialize(false);
  const ModelLibrary& library = kit.Library();
  root = look.basePath;
  body = CompatibleBody(root, look.body);
  handle = library.Build(root, body, look.hair, look.overrides);
  if (!handle) throw InvalidOperationError(library.Error());
  // This has to come before AttachWeapons, which takes it back when a weapon can't be attached.
  AppearanceComplete = true;
  surfaces.Build(GetNode(), kit.assets, library, handle, AttachWeapons(look));

  clips.Show(library, handle);
  // It also clears loopFor, without which ShowLoop could take the loop for already chosen. The
  // pose must follow both, as it needs a clip.
  RefreshLoops();
  ShowLoop(usualBlend);
  SampleMotionNowV133();
  surfaces.RefreshNativeSurfaces();  // now it has its size
}

// The parts that came with the right hand's weapon, and with the left hand's.
std::array<IndexRange, 2> QzMorvOriginalModel::AttachWeapons(const ModelLook& look) {
  std::array<IndexRange, 2> parts;
  if (look.weapon.empty()) return parts;
  const ModelLibrary& library = kit.Library();
  const auto attach = [&](bool left) {
    // Counting the parts before and after gives the range that was added: 5 before and 7 after
    // make a start of 5 and a count of 2. The right hand's range is at 0, the left hand's at 1.
    const int before = library.Parts(handle);
    if (!library.Attach(handle, look.weapon, look.weaponOverrides, left)) {
      AppearanceComplete = false;
      LogWarning("QZ_WEAPON_PENDING");
    }
    parts[left] = {before, library.Parts(handle) - before};
  };
  if (look.side != 1) attach(false);
  if (look.side == 1 || look.side == 2) attach(true);
  return parts;
}

void QzMorvOriginalModel::Release() {
  if (handle) kit.Library().Free(handle);
  // With the handle at 0, a second Release, such as the destructor's after OnDestroy, frees
  // nothing.
  handle = 0;
  surfaces.Clear();
  clips.Forget();
  acting = {};
  weapons = {};
  root.clear();
  folders = {};
  bodyBasis = Mat4(1);
  placedBasis.reset();
  DeathDuration = 3;
  AppearanceComplete = false;
}

// ---- Waiting and walking

void QzMorvOriginalModel::Update() {
  // The knock-back goes first: sampling ends a clip that is over and goes back to a loop, which
  // would show between the flight and the recovery.
  TickKnock223();
  SampleMotionNowV133();
}

void QzMorvOriginalModel::Moving(bool value) {
  const bool moved = acting.moving;
  // A knock-back, or an npcIdle that can't run, turns the wish to move into standing.
  acting.moving = value && !acting.knocking223 && (!acting.npcIdle || acting.npcIdle->CanRun());
  if (!handle || acting.dying) return;
  // Walking cuts a hit reaction short. Other clips that play once go on, and EndOnce calls Moving
  // again when they are over, with the wish kept in acting.moving.
  if (acting.moving && HitReactionPlaying()) clips.EndOnce();
  if (OneShotPlaying()) return;
  if (acting.originalBindIdle && (!acting.moving || root.starts_with("actors/pc-v178/")))
    StandAtRest();
  else if (acting.npcIdle)
    PollNpcIdle();
  else
    ShowLoop(moved && !acting.moving ? stoppingBlend : usualBlend);
}

void QzMorvOriginalModel::StandAtRest() {
  if (clips.PlaybackClip().empty()) return;
  if (!clips.PoseAtRest()) throw InvalidOperationError("Original bind idle failed");
  surfaces.PoseChanged(0);
  // No loop counts as chosen now, so that the next ShowLoop begins one.
  acting.loopFor.reset();
}

// The first that the model has. What it has doesn't change, so that this is asked once.
void QzMorvOriginalModel::ShowLoop(float blend) {
  const bool walks = acting.moving && !QzMountedPoseBasis::Board(combatMount);
  if (acting.loopFor == walks) return;
  // The choice is stored before the files are tried, so that a list in which none starts isn't
  // gone through again each frame.
  acting.loopFor = walks;
  for (const std::string& file : loops[walks])
    if (clips.Begin(file, {.loop = true, .blend = blend}, Now()) == MotionStart::Started) return;
}

void QzMorvOriginalModel::ConfigureNpc(const QzNpcMotionPolicy::Entry& entry) {
  // The root is set by Load, which also drops an earlier npcIdle; hence this has to be called
  // after each Load.
  if (entry.Root != root) throw InvalidOperationError("NPC motion root mismatch.");
  acting.npcIdle.emplace(entry);
  Moving(false);
}

void QzMorvOriginalModel::PollNpcIdle() {
  if (!acting.npcIdle || acting.dying || clips.OnceBegun()) return;
  const auto file = acting.npcIdle->TrySelect(acting.moving, Now(), GetEngine().random.Whole(0, 99));
  if (!file) return;
  const bool started = clips.Begin(*file, {.loop = true}, Now()) == MotionStart::Started;
  // A failed start is reported too, since that is what sets the pause before the next try.
  acting.npcIdle->Complete(*file, Now(), started ? clips.MotionDuration() : 0, started);
}

void QzMorvOriginalModel::RefreshLoops() {
  std::vector<std::string>& waiting = loops[false];
  waiting = folders.Loops(root, "wait.gr2");
  if (root == wingFolder) waiting = {body};  // wings have no clips but their own
  if (!body.empty()) waiting.push_back(body);
  loops[true] = folders.Loops(root, "run.gr2");
  // Moving falls back on the clips for waiting. On foot, without a weapon folder but with a body,
  // the order is "run.gr2", "wait.gr2", then the body's file.
  loops[true].insert(loops[true].end(), waiting.begin(), waiting.end());
  acting.loopFor.reset();
}

void QzMorvOriginalModel::UseOriginalBindIdle(bool value) { acting.originalBindIdle = value; }

void QzMorvOriginalModel::ConfigureCombat(int race, int64_t heldVnum, uint32_t mount) {
  if (!kit.weaponTypes.Read(kit.assets, Now())) AppearanceComplete = false;
  const int subtype = heldVnum ? kit.weaponTypes.WeaponSubtype(heldVnum) : noWeapon;
  const bool asBefore = race == combatRace && subtype == combatSubtype && mount == combatMount;
  // Release clears armed but keeps race, subtype and mount, so that the same values still set up
  // the folders and loops of a newly loaded model.
  if (asBefore && acting.armed) return;
  acting.armed = true;
  combatRace = race;
  combatSubtype = subtype;
  combatMount = mount;
  // For the folders a board counts as being on foot, although combatMount keeps its number.
  folders = MotionFolders::For(race, subtype, mount != 0 && !QzMountedPoseBasis::Board(mount));
  RefreshLoops();
  Moving(acting.moving);
}

void QzMorvOriginalModel::FollowRiderLocomotion(bool value, bool riderAction) {
  if (!riderAction && ActionPlaying() && !acting.dying) clips.EndOnce();
  Moving(value);
}

bool QzMorvOriginalModel::LocomotionPlaying() const {
  const std::string& clip = clips.PlaybackClip();
  return handle && !acting.dying && acting.moving && !OneShotPlaying() &&
         (clip.ends_with("/run.gr2") || clip.ends_with("/walk.gr2"));
}

void QzMorvOriginalModel::SampleMotionNowV133() {
  // Between the call of Death and the start of a clip for it, the model keeps its last pose.
  if (!handle || (acting.dying && !acting.deathStarted)) return;
  const double now = Now();
  // Going back to the loop before posing lets this same frame show it. A dying model is left out,
  // so that it doesn't get up again.
  if (!acting.dying && clips.OnceBegun() && !clips.OncePlaying(now)) EndOnce();

  if (clips.PlaybackClip().empty()) return;
  PollNpcIdle();

  const bool walks = acting.moving && !QzMountedPoseBasis::Board(combatMount);
  // Only walking follows Rate, and a Rate of 20 counts as 11; waiting and clips that play once are
  // posed at 1 while it stands.
  const float rate = walks ? std::clamp(Rate, slowestRate, fastestRate) : 1;
  const ClipPlayer::Posed posed = clips.Pose(now, rate);
  if (posed == ClipPlayer::Posed::Anew) {
    surfaces.PoseChanged(clips.PlaybackRevision());
    kit.crowd.Moves(GetEngine().clock.Frame());
  }
  // A clip that can't be posed is dropped, and EndOnce then chooses a loop anew.
  if (posed == ClipPlayer::Posed::Failed && !acting.dying) {
    clips.Stop();
    EndOnce();
  }
}
