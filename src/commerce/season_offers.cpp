/*
 * Accepts a catalogue only with exactly 48 offers, each indexed 1 to 48 and priced 1 to 1000.
 */
#include "commerce/season_offers.h"

#include <algorithm>

bool QzSeasonOffers259::IsWhole() const {
  constexpr int dearest = 1000;
  return offers.size() == seasonGifts && std::ranges::all_of(offers, [](const QzSeasonOffer259& offer) {
           return offer.index >= 1 && offer.index <= seasonGifts && offer.price >= 1 &&
                  offer.price <= dearest;
         });
}
