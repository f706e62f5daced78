/*
 * Turns the server's offers into the list that the player sees and the categories that can be
 * picked. Bind() may be called in each pass: it returns at once while offers, wish and language
 * are the same, and otherwise filters, sorts and stores both lists anew.
 */
#include "commerce/mall_catalogue.h"

#include <algorithm>
#include <tuple>

#include "engine/text/unicode.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

// The position is the category's number, so 1 means weapons. Entries can't be moved or left out.
constexpr std::string_view names[][2]{{"Hatások", "Boosts"},
                                      {"Fegyverek", "Weapons"},
                                      {"Vértek", "Armor"},
                                      {"Ékszerek / Pajzsok", "Jewelry / Shields"},
                                      {"Fejlesztő / Bónusz", "Upgrade / Bonuses"},
                                      {"Kosztüm hajak", "Costume Hair"},
                                      {"Kosztüm jelmezek", "Costume Outfits"},
                                      {"Kosztüm fegyverek", "Costume Weapons"},
                                      {"SÉ utalványok", "DM Vouchers"},
                                      {"Kövek", "Stones"},
                                      {"Aurák", "Auras"},
                                      {"Szárnyak", "Wings"}};
constexpr int limited = 15;

// A price of 0 is still an offer. Only a negative one rules it out.
bool Sold(const QzMallOffer& offer) { return offer.vnum > 0 && offer.count > 0 && offer.price >= 0; }

struct Named {
  QzMallOffer offer;
  std::string key;  // of its name, for sorting
};

bool Before(const Named& a, const Named& b, MallSorting order) {
  const auto place = [](const Named& of) { return std::pair(of.offer.category, of.offer.id); };
  if (order == MallSorting::Name) return std::pair(a.key, place(a)) < std::pair(b.key, place(b));
  // Dear first compares negated prices: 100 and 300 become -100 and -300, so 300 comes first.
  // Equal prices still go by rising category and id.
  const int64_t dearer = order == MallSorting::CheapFirst ? 1 : -1;
  return std::pair(dearer * a.offer.price, place(a)) < std::pair(dearer * b.offer.price, place(b));
}

}  // namespace

std::string MallCategoryName(int category) {
  if (category >= 0 && category < int(std::size(names)))
    return std::string(LL(names[category][0], names[category][1]));
  // 15 lies outside the table. Numbers from 12 to 14 get the general caption with their number.
  if (category == limited) return std::string(LL("LIMITÁLT TÁRGYAK", "LIMITED ITEMS"));
  return std::string(LL("Egyéb kategória ", "Other category ")) + std::to_string(category);
}

void QzMallCacheV155::Bind(const std::vector<QzMallOffer>& offers, const MallWish& wanted,
                           const std::string& spoken, const Name& name) {
  if (wish == wanted && language == spoken && source == offers) return;
  source = offers;
  wish = wanted;
  language = spoken;
  categories.clear();
  std::vector<Named> found;
  const std::string_view query = Trim(wanted.query);
  for (const QzMallOffer& offer : offers) {
    if (!Sold(offer)) continue;
    // Collected before the player's filters, so the sidebar goes on listing the other categories
    // while one is chosen.
    categories.push_back(offer.category);
    if (wanted.category >= 0 && offer.category != wanted.category) continue;
    const std::string called = name(offer.vnum);
    // The number has to match as a whole: 19 finds item 19, but 190 only if its name contains 19.
    if (ContainsIgnoringCase(called, query) || std::to_string(offer.vnum) == query)
      found.push_back({offer, AlphabeticalKey(called)});
  }
  std::ranges::sort(categories);
  // unique() drops only neighbours that are equal, so it needs the sorting above.
  categories.erase(std::ranges::unique(categories).begin(), categories.end());
  std::ranges::stable_sort(found, [&](const Named& a, const Named& b) { return Before(a, b, wanted.order); });
  visible.clear();
  for (const Named& each : found) visible.push_back(each.offer);
}
