/*
 * Spoils a text in place with one of four random edits, taking each choice from the caller's
 * generator, so that a seed can repeat a fault.
 */
#pragma once
#include <iterator>
#include <random>
#include <string>

// One random fault in a JSON text: something gone, added, changed or repeated.
inline void Damage(std::string& text, std::mt19937& random) {
  const std::string pieces[] = {"{",    "}", "[",   "]",       ",",    ":",           "\"", "\\",
                                "null", "-", "1e5", "\\ud800", "\xC3", "99999999999", "{}"};
  // The text must not be empty: a remainder by a size of zero is undefined.
  const size_t at = random() % text.size();
  switch (random() % 4) {
    case 0:
      text.erase(at, random() % 8);
      break;
    case 1:
      text.insert(at, pieces[random() % std::size(pieces)]);
      break;
    case 2:
      text[at] = static_cast<char>(random());
      break;
    case 3:
      text.insert(at, text.substr(random() % text.size(), random() % 40));
      break;
  }
}
