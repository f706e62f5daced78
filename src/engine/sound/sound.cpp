#include "engine/sound/sound.h"

Sound::Sound(Engine&, bool) {}
Sound::~Sound() = default;
void Sound::EndFrame() {}
