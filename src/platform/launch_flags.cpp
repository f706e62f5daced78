/*
 * Reads the self-tests from the boolean extras of the Android intent, where one that is absent
 * counts as false, and then settles which flags bring along or rule out others.
 */
#include "platform/launch_flags.h"

#include "engine/modules/modules.h"

LaunchFlags LaunchFlags::Read(const Modules& modules) {
  const auto intent = modules.Find("android.content.Intent");
  const auto extra = [&](const char* name) { return intent->Call<bool>("getBooleanExtra", name, false); };
  LaunchFlags flags;
  flags.attachmentProbe = extra("qzAttachmentProbe");
  flags.milgyoProbe = extra("qzMilgyoProbe");
  flags.appearanceProbe = extra("qzAppearanceProbe");
  flags.graphicsProbe = extra("qzGraphicsProbe");
  flags.appearanceProbe |= flags.graphicsProbe;
  flags.interactionProbe = extra("qzInteractionProbe");
  flags.offline = extra("qzOfflineProbe");
  // Has to come after the offline flag is read; earlier it would clear the probe each time.
  flags.interactionProbe &= flags.offline;
  return flags;
}
