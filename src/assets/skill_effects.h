#pragma once
#include <string>
#include <string_view>

struct Catalogues;

// The effects of skills. Whatever is wrong throws.
void ReadSkillEvents(Catalogues& tables, std::string_view text);  // rows of another shape are passed over
void LoadCompleteCastEffects(Catalogues& tables, const std::string& text);  // replaces those events
void LoadSkillBanksV128(Catalogues& tables, const std::string& text);

constexpr int SkillBankKey(int race, int skill, int grade) { return race * 1280 + skill * 5 + grade; }
