#pragma once
#include <string>
#include <vector>

struct QzRulePart237 {
  std::string ht, hb, et, eb;  // title and body, in Hungarian and in English
};

// The rules that players accept before their first login, as the content has them.
struct QzRules237 {
  int schema = 0;
  std::string discord;  // code of the invitation to the players' chat
  std::string huIntro, enIntro;
  std::vector<QzRulePart237> sections;

  static QzRules237 Parse(const std::string& text);  // an InvalidDataError unless all of it is right

  // What was accepted. It changes with the Hungarian words, and with nothing else.
  std::string Fingerprint() const;
};
