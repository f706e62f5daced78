/*
 * Keeps the game's rules in code, in Hungarian and in English, and turns them into text through
 * `WriteRecord`. Two introductions come first, then six sections, each of which carries both
 * languages side by side. Nothing is read from outside, so a change of the rules is a change of
 * the literals here.
 */
#include "rules_text.h"

#include "engine/json/record.h"
#include "entry/game_rules.h"

// Builds the record anew at each call and hands back its text; nothing is kept between calls.
// Where it is stored is up to the caller.
std::string RulesText() {
  // The outer fields are filled by name, but the four strings of a section by position: Hungarian
  // title, Hungarian text, English title, English text. Two of them swapped would still compile
  // and show the wrong language. Neighbouring literals are joined without a space, so each piece
  // that goes on must end with its own: "is " "a " "game master" gives "is a game master". A comma
  // ends a string; one left out would melt a title into its text and shift the rest. "\n\n" parts
  // the paragraphs within a text.
  return WriteRecord(QzRules237{
      .schema = 1,
      .discord = "halvanor",
      .huIntro =
          "Üdvözlünk Halvanor kikötőjében! Ezek a szabályok mindenkire egyformán vonatkoznak, és azért "
          "vannak, hogy a játék mindenkinek öröm maradjon. Az elfogadásukkal vállalod, hogy betartod "
          "őket.",
      .enIntro =
          "Welcome to the harbour of Halvanor! These rules are the same for everybody, and they are here "
          "so that the game stays a joy for all. By accepting them you agree to keep them.",
      .sections = {
          {"A fiókod",
           "A fiókod csak a tiéd. Ne add át, ne add el, és ne cseréld el másokkal.\n\n"
           "A jelszavadat senki sem kérheti el tőled, a játékmesterek sem. Ha úgy érzed, hogy más is ismeri, "
           "változtasd meg a weboldalon, mielőtt újra belépsz.",
           "Your account",
           "Your account is yours alone. Don't hand it over, sell it or trade it.\n\n"
           "Nobody may ask for your password, not even a game master. If you think that somebody else knows "
           "it, change it on the website before you sign in again."},
          {"Egymás között",
           "Beszélj úgy a többiekkel, ahogyan veled is beszéljenek. Tilos a zaklatás, a fenyegetés, a "
           "gyűlöletkeltés és mások személyes adatainak közzététele.\n\n"
           "Ha valaki zavar, tedd némára, és jelezd a játékmestereknek. Ne vágj vissza ugyanazzal.",
           "Among each other",
           "Talk to others as you would like them to talk to you. Harassment, threats, hatred and publishing "
           "somebody's personal data are forbidden.\n\n"
           "If somebody bothers you, mute them and tell the game masters. Don't pay them back in kind."},
          {"Nevek",
           "A karakterek, céhek és boltok neve nem sérthet senkit, és nem keltheti azt a látszatot, hogy a "
           "viselője játékmester. Az ilyen neveket figyelmeztetés nélkül megváltoztathatjuk.",
           "Names",
           "Names of characters, guilds and shops must not offend anybody, nor suggest that their bearer is "
           "a "
           "game master. We may change such names without a warning."},
          {"Tisztességes játék",
           "Csak a hivatalos klienssel játssz. Tilos minden program vagy eszköz, amely helyetted játszik, "
           "vagy "
           "olyan előnyt ad, amelyet a játék nem kínál.\n\n"
           "Ha hibát találsz, jelezd nekünk, és ne használd ki. Aki elsőként jelez egy komoly hibát, annak "
           "megköszönjük.",
           "Fair play",
           "Play with the official client only. Programs or devices that play for you, or give you an "
           "advantage that the game doesn't offer, are forbidden.\n\n"
           "If you find a fault, tell us and don't exploit it. Whoever is the first to report a serious one "
           "has our thanks."},
          {"Kereskedelem",
           "A tárgyakkal és a Yanggal a játékon belül kereskedhetsz. Valódi pénzért senkitől ne vegyél, és "
           "ne "
           "is adj el semmit.\n\n"
           "Mielőtt elfogadsz egy cserét, nézd át még egyszer. A szabályosan lezajlott cseréket nem vonjuk "
           "vissza.",
           "Trading",
           "Items and Yang are traded inside the game. Don't buy or sell anything for real money.\n\n"
           "Look over an exchange once more before you accept it. We don't take back exchanges that were "
           "made by the rules."},
          {"Ha valaki megszegi a szabályokat",
           "A játékmesterek figyelmeztethetnek, némíthatnak, vagy egy időre, súlyos esetben végleg "
           "kizárhatnak. Mindig megmondjuk az okát.\n\n"
           "Ha úgy gondolod, hogy tévedtünk, írj nekünk a weboldalon. A panaszodat olyasvalaki nézi át, aki "
           "az első döntésben nem vett részt.",
           "When somebody breaks the rules",
           "Game masters may warn, mute, or ban for a time, and in serious cases for good. We always say "
           "why.\n\n"
           "If you think that we were wrong, write to us on the website. Somebody who had no part in the "
           "first decision will look at your complaint."},
      }});
}
