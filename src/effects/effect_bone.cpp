/*
 * Asks the model for an effect's place; `normalizedWeapon259` counts only if `weaponSocket` is set
 * too.
 */
#include "effects/effect_bone.h"

#include "models/original_model.h"

std::optional<Mat4> EffectBone::On(QzMorvOriginalModel* model) const {
  if (!model) return std::nullopt;
  if (!weaponSocket) return model->BoneTransform(name);
  return normalizedWeapon259 ? model->SeasonWeaponTransform259(name) : model->WeaponSocketTransform(name);
}
