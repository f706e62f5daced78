/*
 * Turns the text of the rules document into a checked value and gives what the player accepts of
 * it a fingerprint. Parse hands back nothing half right: an oversized text, no record or a field
 * out of bounds ends in the same InvalidDataError. Fingerprint hashes the Hungarian texts in
 * document order, so moving a section changes it too.
 */
#include "entry/game_rules.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr int knownSchema = 1;
constexpr size_t longestFile = 64000, longestIntro = 2400, longestTitle = 160, longestBody = 6000;
constexpr size_t mostSections = 32;
constexpr size_t shortestInvitation = 2, longestInvitation = 32;
// The length is given because the third character is a NUL, at which a plain literal would end.
constexpr std::string_view refused("<>\0\r", 4);

bool TextOK(std::string_view text, size_t longest) {
  return !IsBlank(text) && !IsLonger(text, longest) && text.find_first_of(refused) == text.npos;
}

bool SectionOK(const QzRulePart237& part) {
  return TextOK(part.ht, longestTitle) && TextOK(part.et, longestTitle) && TextOK(part.hb, longestBody) &&
         TextOK(part.eb, longestBody);
}

bool InvitationOK(std::string_view code) {
  return code.size() >= shortestInvitation && code.size() <= longestInvitation &&
         std::ranges::all_of(code, [](char c) {
           return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_' ||
                  c == '-';
         });
}

bool RulesOK(const QzRules237& rules) {
  return rules.schema == knownSchema && InvitationOK(rules.discord) && TextOK(rules.huIntro, longestIntro) &&
         TextOK(rules.enIntro, longestIntro) && !rules.sections.empty() &&
         rules.sections.size() <= mostSections && std::ranges::all_of(rules.sections, SectionOK);
}

}  // namespace

QzRules237 QzRules237::Parse(const std::string& text) {
  auto rules = IsLonger(text, longestFile) ? std::nullopt : ReadRecord<QzRules237>(text);
  if (!rules || !RulesOK(*rules)) throw InvalidDataError("These aren't the game's rules");
  return std::move(*rules);
}

std::string QzRules237::Fingerprint() const {
  std::string accepted = "Halvanor game rules 1\n";
  const auto add = [&](std::string_view text) {
    // Texts that differ merely in composition or in runs of white space get the same fingerprint.
    const std::string plain = CollapseWhiteSpace(Composed(text));
    // The length in front keeps neighbouring texts apart: "ab" goes in as 2:ab, so a word moved
    // from a title to its body changes the hash.
    accepted += std::to_string(Utf16Length(plain)) + ':' + plain + '\n';
  };
  add(huIntro);
  for (const QzRulePart237& section : sections) {
    add(section.ht);
    add(section.hb);
  }
  return Sha256(accepted);
}
