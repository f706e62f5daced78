/*
 * Turns items, counts and bonuses into the text that the player reads. Names and descriptions
 * first try special sources and then a general one; pet seals get a description composed here, and
 * the rest is asked of a native module. Only the last description is kept, under a key of language
 * and item record. As the module may answer that a text is still loading, ItemDescription has to
 * be called again until ReviewTextReady193 accepts the result.
 */
#include "inventory/item_texts.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/essentials.h"
#include "assets/native_assets.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "inventory/reward_items.h"
#include "session/inventory_document.h"
#include "session/inventory_slots.h"
#include "session/systems_document.h"
#include "ui/english.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

// `comes` is not assigned here, only compared with what the module answers, so it has to match
// that answer letter for letter or the repeated asking stops.
constexpr std::string_view comes = "A tárgyleírás betöltése folyamatban…",
                           missing = "A tárgyleírás nem tölthető be.";
constexpr double askPause = 0.5;  // s

}  // namespace

// Hungarian keeps one form for every count; English has the singular for 1 alone, so 0 gives "0
// items".
std::string Pieces(int64_t count) { return Phrase(LL("{} db", count == 1 ? "{} item" : "{} items"), count); }
std::string Things(int64_t count) {
  return Phrase(LL("{} tárgy", count == 1 ? "{} item" : "{} items"), count);
}

// Compares with the translated forms, because ItemDescription hands out its text after
// translation.
bool ReviewTextReady193(std::string_view description) {
  return !Trim(description).empty() && description != QzEnglish222::SystemText(comes) &&
         description != QzEnglish222::SystemText(missing);
}

ItemTexts::ItemTexts(QzMorvGame& game)
    : game(game), petSeals("QZ_MORV_PET_CLASSIFICATION_PENDING", [&game] {
        return QzPetSealCatalogue(game.assets->Text("ui/pet-presentation-v018/seals.tsv"));
      }) {}

// The first source that knows the number wins, so the special names hide whatever the general
// table says of the same item.
std::string ItemTexts::ItemName(int64_t item) const {
  if (const auto& chest = game.essentials->chest272; chest && chest->id == item)
    return std::string(LL(chest->nameHu, chest->nameEn));
  if (const auto season = game.catalogues->seasonNames259.find(static_cast<int32_t>(item));
      season != game.catalogues->seasonNames259.end())
    return std::string(LL(season->second.hu, season->second.en));
  if (QzVirtualReward245::Known(item)) return std::string(QzVirtualReward245::Name(InEnglish()));
  if (const std::string_view outfit = DungeonOutfitName(item, InEnglish()); !outfit.empty())
    return std::string(outfit);
  const auto known = game.catalogues->items.find(item);
  if (known == game.catalogues->items.end()) return "Ismeretlen tárgy #" + std::to_string(item);
  return std::string(QzEnglish222::SystemText(known->second.name));
}

std::string ItemTexts::ItemDescription(const QzItemState& item) {
  if (const auto& chest = game.essentials->chest272; chest && chest->id == item.vnum)
    return std::string(LL(chest->descriptionHu, chest->descriptionEn));
  if (QzVirtualReward245::Known(item.vnum)) return std::string(QzVirtualReward245::Description(InEnglish()));
  if (IsPetSeal(item.vnum)) return PetDescription(item);
  // A change of language or of anything in the item's record makes a new key, and with it a new
  // request.
  const std::string key = game.language + WriteRecord(item);
  const double now = game.GetEngine().clock.Now();
  // Key and time are set before asking. If the answer at 10.0 s is the loading text, calls for the
  // same item return it until 10.5 s and then ask again. A failed description isn't asked for
  // again until the key changes.
  if (key != itemDescriptionKey || (now >= nextDescription && itemDescriptionText == comes)) {
    itemDescriptionKey = key;
    nextDescription = now + askPause;
    Describe(item);
  }
  // Translated only on the way out: the kept text stays as it came, or the comparison with `comes`
  // above would miss it.
  return std::string(QzEnglish222::SystemText(itemDescriptionText));
}

// While the catalogue can't be had, no item counts as a pet seal, and ItemDescription takes the
// general way.
bool ItemTexts::IsPetSeal(int64_t item) {
  const QzPetSealCatalogue* seals = petSeals.Get(game.GetEngine().clock.Now());
  return seals && seals->Contains(item);
}

// The pet's level counts only when the server has told it of these very bags.
std::string ItemTexts::PetDescription(const QzItemState& item) {
  std::optional<int> level;
  const QzSystems* systems = game.systems.get();
  // Pets are matched by cell, and a cell means the same thing only within one revision of the
  // bags.
  if (systems && systems->petMorv.ready && !systems->petMorv.pending && game.inventory &&
      game.inventory->revision == systems->petInventoryRevision && item.window == ItemWindow::carried &&
      QzInventorySlots::BagOf(item.cell) == 0) {
    const auto same = [&](const QzPetOwned& pet) { return pet.vnum == item.vnum && pet.cell == item.cell; };
    const auto& owned = systems->petMorv.owned;
    const auto pet = std::ranges::find_if(owned, same);
    // Two entries for one cell would leave it open which level is right, so the level stays
    // unknown unless exactly one matches.
    if (std::ranges::count_if(owned, same) == 1 && pet->itemId > 0 && pet->level >= 1 &&
        pet->level <= systems->petMorv.limit)
      level = static_cast<int>(pet->level);
  }
  std::vector<std::string> bonuses;
  for (const QzAttribute& bonus : item.attributes)
    if (bonus.type > 0 && bonus.value != 0) bonuses.push_back(BonusText(bonus.type, bonus.value));
  return QzPetSealCatalogue::Describe(ItemName(item.vnum), level, bonuses, item.count, InEnglish());
}

// With the name "Sword", the text "Sword\nAttack 5" gives "Attack 5": the name and its line break
// are cut. A text that is nothing but the name gives an empty one.
std::string ItemTexts::Properties(const QzItemState& item) {
  const std::string text = ItemDescription(item), name = ItemName(item.vnum);
  if (text == name) return {};
  return text.starts_with(name + '\n') ? text.substr(name.size() + 1) : text;
}

// The failure text is set first, so an exception from finding or calling the module leaves it
// standing.
void ItemTexts::Describe(const QzItemState& item) try {
  itemDescriptionText = missing;
  const auto module = game.GetEngine().modules.Find("hu.skelna.mobile.MorvAssetsNative");
  itemDescriptionText =
      module->Call<std::string>("itemDescription", PhoneObject::AssetManager, static_cast<int32_t>(item.vnum),
                                std::string_view(WriteRecord(item)));
} catch (const std::exception& failure) {
  LogWarning("QZ_MORV_ITEM_DESCRIPTION_PENDING " + KindOf(failure));
}

std::string ItemTexts::BonusText(int type, int64_t value) {
  // The empty table is put in place before reading, so a failed read is logged once and not
  // repeated for each bonus.
  if (!bonusFormats) {
    bonusFormats.emplace();
    try {
      QzBonusText::ReadLabels(game.assets->Text("items/info/bonus-labels-v163.json"), *bonusFormats);
    } catch (const std::exception& failure) {
      LogWarning("QZ_MORV_SWITCHBOT_BONUS_LABELS_PENDING " + KindOf(failure));
    }
  }
  const auto label = bonusFormats->find(type);
  const std::string_view format = label == bonusFormats->end() ? "" : std::string_view(label->second);
  std::string text(QzEnglish222::SystemText(QzBonusText::Format(type, value, format)));
  // A label may bring its own plus sign: for a value of -5, "+-5" becomes "-5".
  if (const size_t sign = text.find("+-"); sign != std::string::npos) text.erase(sign, 1);
  return text;
}
