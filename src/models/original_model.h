#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "models/clip_player.h"
#include "models/held_weapons.h"
#include "models/model_surfaces.h"
#include "models/motion_folders.h"
#include "models/npc_motions.h"

class ModelKit;

// What a model is built from. Empty texts: nothing of that kind, or what the folder has by itself.
struct ModelLook {
  std::string basePath;    // folder, ends in "/"
  std::string body, hair;  // files
  std::string overrides;   // other textures: "source=target", parted by "|"
  std::string weapon;
  int side = 0;  // hand of the weapon: 1 left, 2 both, else right
  std::string weaponOverrides;
};

// One of the game's own models in the scene: an actor, a mount, a wing. It plays one clip at a time, and is
// posed once a frame. Its node is to be mirrored: scale (-1, 1, 1).
class QzMorvOriginalModel : public Component {
 public:
  explicit QzMorvOriginalModel(ModelKit& kit);
  ~QzMorvOriginalModel() override;

  // Throws what the library refuses, and is empty then.
  void Load(const ModelLook& look);
  void Release();
  bool Loaded() const { return handle != 0; }
  const std::string& BasePath() const { return root; }
  bool AppearanceComplete = false;  // each part of the look is there
  // In the world, without weapons. None: nothing can be seen.
  std::optional<Bounds> PreviewBodyBounds225() { return surfaces.PreviewBodyBounds225(); }

  // Waiting and walking
  float Rate = 1;                               // how fast it walks
  void Moving(bool value);                      // each frame
  void UseOriginalBindIdle(bool value);         // it has no clip for waiting, and stands as it was made
  bool LocomotionPlaying() const;               // it is seen walking
  bool Moves() const { return acting.moving; }  // also on a board, where it stands
  void ConfigureNpc(const QzNpcMotionPolicy::Entry& entry);  // how it waits, when it isn't a player
  // A player character's clips follow its weapon and mount.
  void ConfigureCombat(int race, int64_t heldVnum, uint32_t mount);  // 0: on foot
  // Of a mount: it also ends what it does once, when its rider has ended that.
  void FollowRiderLocomotion(bool value, bool riderAction);

  // What it does once. True: it has begun. `elapsedSeconds` and `age` say how long ago that was elsewhere.
  float AttackRate = 1;
  bool Play(const std::string& file, bool loop, float duration);  // 0: as long as the clip
  bool PlayAtAge(const std::string& file, bool loop, float duration, float elapsedSeconds);
  bool Attack(float elapsedSeconds);
  bool Melee(const std::string& file, float rate, float age);
  bool RemoteCombo(int motionIndex, float elapsedSeconds);
  bool HitReaction(const std::string& file, float age);
  bool Knock223(const std::string& flying, const std::string& recover, float age);
  void CancelKnock223();
  // Asked again until it is true; the last picture then stays. `mounted`: it falls from there.
  bool Death(int race, bool mounted = false);
  const std::string& DeathClip() const;  // by which it fell; empty: it hasn't
  void BattleShake();
  bool ReleaseEquipmentMelee231();  // ends a strike early, as the next does
  bool ReleaseFinishedMeleeV138(const std::string& nativeClip);

  bool OneShotPlaying() const;
  bool ActionPlaying() const;  // one that walking doesn't cut short
  bool HitReactionPlaying() const;
  bool StrikePlaying() const;
  bool KnockMotionActive223() const { return acting.knocking223; }
  bool DeathMotionStarted() const { return acting.deathStarted; }
  float AttackDuration = 0.8f, DeathDuration = 3;  // s; of the last one

  // The clip that plays, and how far it is: for sounds, traces and hits
  const ClipPlayer& Playback() const { return clips; }
  void SampleMotionNowV133();  // poses it for this frame, if it isn't yet

  // Places on it, from its node. None: it has no such place.
  std::optional<Mat4> BoneTransform(const std::string& name) const;
  std::optional<Mat4> DefendingTransform(const std::string& name) const;
  // `logical`: "equip_right_hand" or "equip_left_hand"
  std::optional<Mat4> WeaponSocketTransform(std::string_view logical) const;
  std::optional<Mat4> SeasonWeaponTransform259(std::string_view logical);  // the box around the weapon there
  std::optional<Vec3> FlyTargetWorldV129() const;                          // where projectiles aim

  // The trace that a swung weapon leaves
  struct WeaponTrace {
    Vec3 hilt, tip;  // in the world
  };
  bool WeaponTraceSupported() const;
  bool WeaponTraceActive() const;
  std::optional<WeaponTrace> WeaponTraceEndpoints(bool left);

  // Where the body is, from its node: on a saddle, or nowhere else.
  void SetBodyTransform(const Mat4& basis);
  Vec3 BodyOffset() const { return Vec3(bodyBasis[3]); }

  void Update() override;
  void OnDestroy() override { Release(); }

 private:
  enum class OneShot { Action, Strike, HitReaction };
  // What ends with the present look.
  struct Acting {
    bool moving = false;
    std::optional<bool> loopFor;  // the value of `moving` that the present loop was chosen for
    bool armed = false;           // its clips are those of its weapon
    bool originalBindIdle = false;
    std::optional<QzNpcIdleState> npcIdle;
    OneShot oneShot = OneShot::Action;  // kind of what plays once
    bool knocking223 = false;
    std::string recover223;  // what follows a knock-back
    bool dying = false, deathStarted = false;
    double deathRetryAt = 0;
  };

  double Now() const;
  void Build(const ModelLook& look);
  std::array<IndexRange, 2> AttachWeapons(const ModelLook& look);

  void RefreshLoops();
  void ShowLoop(float blend);
  void PollNpcIdle();
  void StandAtRest();
  void TickKnock223();
  MotionStart StartOnce(const std::string& file, OneShot kind, ClipStart how);
  void StandOnBoard(const std::string& file, ClipStart& how) const;
  void EndOnce();
  std::vector<std::string> DeathClips(int race, bool mounted);

  ModelKit& kit;
  int64_t handle = 0;      // of the library; 0: none
  std::string root, body;  // the body's file may hold the motion of a folder without clips
  ModelSurfaces surfaces;
  ClipPlayer clips;
  Acting acting;

  int combatRace = -1, combatSubtype = -1;
  uint32_t combatMount = 0;
  MotionFolders folders;
  std::array<std::vector<std::string>, 2> loops;  // files to try while waiting, and while moving

  HeldWeapons weapons;

  Mat4 bodyBasis{1};
  std::optional<Mat4> placedBasis;  // as the surfaces stand
  Vec3 placedShake{0};
  double battleShakeUntil = 0;
};
