/*
 * Reads a table of tab-separated rows into a map from race, weapon, mount and motion to the path
 * of a clip. A row's path must equal the one that Combo builds from the row's four numbers, so the
 * table says which clips there are but can't point elsewhere. One wrong row throws, and the
 * catalogue isn't built. TryFind builds its key with the same Combo, so both sides always agree on
 * it.
 */
#include "models/remote_combos.h"

#include "assets/fixed_catalogues.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "models/weapon_types.h"

namespace {

const std::string remoteComboFile = "appearance/remote-combos-v052/catalog.tsv";
constexpr size_t longestText = 131'072, mostRows = 512;

struct Combo {
  int race, subtype, mounted, motion;

  // This has to hold before Clip is called, which uses the subtype as an index into weaponModes.
  bool Sound() const {
    return playerRaces.Contains(race) && subtype >= oneHandSword && subtype <= noWeapon && mounted >= 0 &&
           mounted <= 1 && motion >= firstRemoteCombo && motion <= lastRemoteCombo;
  }
  std::string Key() const {
    return std::to_string(race) + ':' + std::to_string(subtype) + ':' + std::to_string(mounted) + ':' +
           std::to_string(motion);
  }
  // Race 1, subtype 3, mounted, motion 16 gives
  // "appearance/combos-v020/1/horse_twohand_sword/combo_03.gr2", as motion 14 is the first combo.
  std::string Clip() const {
    return "appearance/combos-v020/" + std::to_string(race) + '/' + (mounted ? "horse_" : "") +
           std::string(weaponModes[static_cast<size_t>(subtype)]) + "/combo_" +
           TwoDigits(motion - firstRemoteCombo + 1) + ".gr2";
  }
};

Combo ReadRow(const std::vector<std::string_view>& fields) {
  std::array<int, 4> numbers{};
  bool sound = fields.size() == numbers.size() + 1;
  // The number of fields is checked first, so fields[i] exists. The loop ends at the first field
  // that is no number.
  for (size_t i = 0; sound && i < numbers.size(); ++i) {
    const auto number = ParseInteger<int32_t>(fields[i]);
    sound = number.has_value();
    numbers[i] = number.value_or(0);
  }
  const Combo combo{numbers[0], numbers[1], numbers[2], numbers[3]};
  if (!sound || !combo.Sound()) throw ArgumentError("Invalid remote combo row");
  return combo;
}

}  // namespace

QzRemoteComboCatalogue::QzRemoteComboCatalogue(std::string_view text) {
  if (text.size() > longestText) throw ArgumentError("Invalid remote combo catalogue");
  for (std::string_view line : Lines(text, SkipLines::White)) {
    const auto fields = Split(line, '\t');
    const Combo combo = ReadRow(fields);
    // The size is looked at before the row goes in, so 512 rows pass and one more throws.
    const bool verified = fields.back() == combo.Clip() && clips.size() < mostRows;
    // emplace doesn't replace a key that is there, so a combo listed twice is refused as well.
    if (!verified || !clips.emplace(combo.Key(), fields.back()).second)
      throw ArgumentError("Unverified remote combo path");
  }
}

const std::string* QzRemoteComboCatalogue::TryFind(int race, int subtype, bool mounted, int motion) const {
  const Combo combo{race, subtype, mounted, motion};
  const auto known = combo.Sound() ? clips.find(combo.Key()) : clips.end();
  return known == clips.end() ? nullptr : &known->second;
}

QzRemoteComboCatalogue ReadRemoteCombos(QzMorvNativeAssets& assets) {
  QzRemoteComboCatalogue combos(assets.Text(remoteComboFile));
  // A text of blank lines gets through the constructor without an error, so emptiness has to be
  // caught here.
  if (combos.Count() == 0) throw FormatError("Empty remote combo catalogue.");
  return combos;
}
