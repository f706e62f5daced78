/*
 * Names a sound by the SHA-256 of its WAV bytes, taken before packing, so that equal waves share a
 * name.
 */
#include "sound_folder.h"

#include "engine/device/hash.h"
#include "sound_writer.h"

SoundFolder::Sound SoundFolder::Write(const Wave& wave) const {
  const std::string plain = WaveFile(wave), path = folder + Sha256(plain).substr(0, digits);
  const std::string name = path + (packed ? ".qza" : ".wav");
  assets.Write(name, packed ? PackSound(plain, usualSoundCoding) : plain);
  return {name, LoudestAt(wave)};
}
