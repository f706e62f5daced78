#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

class Material;
class Mesh;
class QzMorvNativeAssets;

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
// posed once a frame.
class QzMorvOriginalModel : public Component {
 public:
  explicit QzMorvOriginalModel(QzMorvNativeAssets& assets);
  ~QzMorvOriginalModel() override;

  // Throws what the library refuses, and is empty then.
  void Load(const ModelLook& look);
  void Release();
  bool Loaded() const;
  const std::string& BasePath() const;
  bool AppearanceComplete = false;  // each part of the look is there

  // Waiting and walking
  float Rate = 1;  // how fast it walks
  void Moving(bool value);
  void ConfigureCombat(int race, int64_t heldVnum, bool mounted, uint32_t mountRace);

  // What it does once
  float AttackRate = 1;
  bool Attack(float elapsedSeconds);
  bool Melee(const std::string& file, float rate, float age);
  bool HitReaction(const std::string& file, float age);
  bool Death(int race, std::optional<bool> mountedAtDeath242 = {});
  bool Play(const std::string& file, bool loop, float duration);
  bool OneShotPlaying() const;
  bool ActionPlaying() const;  // one that walking doesn't cut short

  // Places on it, from the node
  std::optional<Mat4> BoneTransform(const std::string& name) const;
  std::optional<Mat4> WeaponSocketTransform(const std::string& logical) const;
  std::optional<Vec3> FlyTargetWorldV129() const;
  void SetBodyTransform(const Mat4& basis);
};
