/*
 * Passes its node's world place and the mirror flag on each LateUpdate.
 */
#include "engine/sound/audio_listener.h"

#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/sound/sound.h"

void AudioListener::LateUpdate() {
  GetEngine().sound.SetListener(GetNode().Position(), GetNode().Rotation(), mirrored);
}
