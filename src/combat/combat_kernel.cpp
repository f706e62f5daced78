/*
 * Passes combat questions on to a native library, which is loaded at the first call and then kept.
 * RequireVersion is the one place that compares versions; the other calls don't check.
 */
#include "combat/combat_kernel.h"

#include "engine/base/errors.h"
#include "engine/modules/native_library.h"

namespace {

// Handed over as raw memory, so the order and type of the fields are part of the agreement with
// the library. Contact fills them by position.
struct ContactInput {
  float ax, ay, az, bx, by, bz, ar;
  float cx, cy, cz, dx, dy, dz, br;
};
constexpr uint32_t inputs = sizeof(ContactInput) / sizeof(float);

struct Calls {
  // Must stay the first member, as the functions below are looked up in it while the struct is
  // built.
  NativeLibrary file{"qzmorv_combat"};
  uint32_t (*version)() = file.Find<uint32_t()>("QzCombatKernelVersion");
  float (*mountedExtraRange)(int32_t,
                             int32_t) = file.Find<float(int32_t, int32_t)>("QzCombatMountedExtraRange");
  int32_t (*contact)(const ContactInput*, uint32_t, int32_t, float) =
      file.Find<int32_t(const ContactInput*, uint32_t, int32_t, float)>("QzCombatContact");
};

const Calls& Kernel() {
  static const Calls calls;
  return calls;
}

}  // namespace

void QzOmbrelCombat::RequireVersion() {
  constexpr uint32_t known = 65537;
  if (Kernel().version() != known) throw InvalidOperationError("A külön Ombrel harci modul verziója eltér.");
}

float QzOmbrelCombat::MountedExtraRange(int subtype, bool mounted) {
  return Kernel().mountedExtraRange(subtype, mounted);
}

bool QzOmbrelCombat::Contact(Vec3 a, Vec3 b, float ar, Vec3 c, Vec3 d, float br, bool flat, float extra) {
  const ContactInput input{a.x, a.y, a.z, b.x, b.y, b.z, ar, c.x, c.y, c.z, d.x, d.y, d.z, br};
  // Any answer but 1 counts as no contact.
  return Kernel().contact(&input, inputs, flat, extra) == 1;
}
