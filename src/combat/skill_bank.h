#pragma once

struct Catalogues;
struct QzSkillBankEntryV128;

// A skill has a look for each of its grades but the highest, which shares one.
inline constexpr int highestGrade = 5, highestVisualGrade = 4;
constexpr int VisualGrade(int grade) { return grade < highestVisualGrade ? grade : highestVisualGrade; }

// How a class performs a skill at a grade. None: as the tables of all grades say.
const QzSkillBankEntryV128* SkillBankOf(const Catalogues& catalogues, int race, int skill, int grade);
