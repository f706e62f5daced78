#include "inventory/item_texts.h"

#include "assets/catalogues.h"
#include "assets/essentials.h"
#include "assets/native_assets.h"
#include "core/game.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "session/inventory_document.h"
#include "ui/english.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

constexpr std::string_view comes = "A tárgyleírás betöltése folyamatban…",
                           missing = "A tárgyleírás nem tölthető be.";
constexpr double askPause = 0.5;  // s

}  // namespace

std::string Pieces(int64_t count) { return Phrase(LL("{} db", count == 1 ? "{} item" : "{} items"), count); }

std::string ItemTexts::ItemName(int64_t item) const {
  if (const auto& chest = game.essentials->chest272; chest && chest->id == item)
    return std::string(LL(chest->nameHu, chest->nameEn));
  const auto known = game.catalogues->items.find(item);
  if (known == game.catalogues->items.end()) return "Ismeretlen tárgy #" + std::to_string(item);
  return std::string(QzEnglish222::SystemText(known->second.name));
}

std::string ItemTexts::ItemDescription(const QzItemState& item) {
  if (const auto& chest = game.essentials->chest272; chest && chest->id == item.vnum)
    return std::string(LL(chest->descriptionHu, chest->descriptionEn));
  const std::string key = game.language + WriteRecord(item);
  const double now = game.GetEngine().clock.Now();
  if (key != itemDescriptionKey || (now >= nextDescription && itemDescriptionText == comes)) {
    itemDescriptionKey = key;
    nextDescription = now + askPause;
    Describe(item);
  }
  return std::string(QzEnglish222::SystemText(itemDescriptionText));
}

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
  return std::string(QzEnglish222::SystemText(QzBonusText::Format(type, value, format)));
}
