/*
 * Plays the interface's short sounds in the player's ears, without a place in the world. Play lets
 * through only paths that Path accepts, then picks a voice: a free one if there is one, otherwise
 * the next in turn. Nothing waits in a queue, so a sound starts at once or takes the place of
 * another.
 */
#include "audio/system_audio.h"

#include <algorithm>

namespace {

constexpr std::string_view folder = "audio/system-v158/";
// Names without folder and ending. They are searched one by one, so their order is of no account.
constexpr std::string_view names[] = {"arm",
                                      "assassin_select",
                                      "backspace",
                                      "bracelet",
                                      "click",
                                      "close",
                                      "drop",
                                      "eat_potion",
                                      "equip_bow",
                                      "equip_metal_armor",
                                      "equip_metal_weapon",
                                      "equip_ring_amulet",
                                      "itemget",
                                      "jaeryun_fail",
                                      "loginfail",
                                      "loginok",
                                      "make_soket",
                                      "kelvorstone_detector",
                                      "kelvorstone_insert",
                                      "money",
                                      "open",
                                      "pick",
                                      "pickup_item_in_inventory",
                                      "potal_scroll",
                                      "potion",
                                      "pvp",
                                      "quest_fail",
                                      "quest_receive",
                                      "quest_success",
                                      "sura_select",
                                      "thing",
                                      "type",
                                      "warrior_select",
                                      "window_close",
                                      "window_open",
                                      "wood_fan"};

}  // namespace

// What remains between folder and ending must equal a listed name: "audio/system-v158/click.wav"
// leaves "click" and passes, while a further folder in between doesn't.
bool QzSystemSoundV158::Path(std::string_view path) {
  if (!path.starts_with(folder) || !path.ends_with(".wav")) return false;
  // The folder ends in a slash and ".wav" has none, so the two can't overlap and both cuts stay
  // within the path.
  path.remove_prefix(folder.size());
  path.remove_suffix(4);
  return std::ranges::find(names, path) != std::end(names);
}

QzMorvSystemAudioV158::QzMorvSystemAudioV158(QzMorvGame& game, SoundFiles& files)
    : voices(game, files,
             {.node = "PC rendszerhang · 2D", .warning = "QZ_SYSTEM_AUDIO_MISSING path=", .count = 4}) {}

void QzMorvSystemAudioV158::Play(std::string_view path) {
  if (!QzSystemSoundV158::Path(path)) return;
  size_t voice = 0;
  while (voice < voices.Count() && voices.Busy(voice)) ++voice;
  // With all voices busy, the one after the last used is cut off. If voice 3 of 0 to 3 was the
  // last, next is (3 + 1) % 4 = 0.
  if (voice == voices.Count()) voice = next;
  // This is set for free voices too, so that the sound begun last isn't the first to be cut off.
  next = (voice + 1) % voices.Count();
  voices.Play(voice, std::string(path), {.inEars = true});
}
