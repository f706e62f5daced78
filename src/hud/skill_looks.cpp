/*
 * Finds the name, grade text and picture of a skill, trying the best source first and falling back
 * to plainer ones. Pictures made from sprites are kept in a small store, along with a retry timer
 * for those that failed, so that drawing can ask for them on each frame. Both can be dropped at
 * any time and fill again as skills are drawn.
 */
#include "hud/skill_looks.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/modules/modules.h"
#include "game/game.h"
#include "hud/hud_glyph.h"
#include "hud/skill_names.h"
#include "session/skills_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int highestGrade = 2;
constexpr size_t mostGlyphs = 24;
constexpr double glyphPause = 2;  // s, after one that couldn't be made

std::string SpriteKey(int skill, int grade) {
  return "skill:" + std::to_string(skill) + ':' + std::to_string(std::clamp(grade, 0, highestGrade));
}

}  // namespace

// A skill missing from the English table gets the catalogue's name even in English. The result is
// a view into that text, not a copy.
std::string_view SkillLooks::SkillName236(int skill) const {
  if (const std::string_view english = QzSkillNames236::English(skill); InEnglish() && !english.empty())
    return english;
  const auto& names = game.catalogues->skillNames;
  const auto name = names.find(skill);
  return name == names.end() ? std::string_view() : name->second;
}

std::string SkillLooks::Grade(const QzSkill& skill) {
  if (QzSkillProgress279::Active(skill.id)) return QzSkillProgress279::Label(skill.level);
  // Grade in the upper half, level in the lower: grade 1, level 5 is 4,294,967,301. The cast to
  // unsigned keeps a negative level from overwriting the grade.
  const int64_t key = int64_t{skill.grade} << 32 | static_cast<uint32_t>(skill.level);
  if (const std::string* known = gradePresentationCache.TryGet("skill-grade", key)) return *known;
  const auto texts = game.GetEngine().modules.Find("hu.skelna.mobile.MorvAssetsNative");
  return gradePresentationCache.Put(key, texts->Call<std::string>("skillGrade", skill.grade, skill.level));
}

// ---- Pictures

void SkillLooks::JournalSkillIcon(const QzSkill& skill, const Rect& rect) {
  Classic("slot", rect);
  DrawSkill(skill.id, skill.grade, rect);
}

// Goes from the made glyph to the classic sprite to the catalogue's icon. A glyph that isn't ready
// yet therefore shows as one of the others meanwhile.
bool SkillLooks::DrawSkill(int skill, int grade, const Rect& rect) {
  if (Texture* glyph = MobileSkillImage(skill, grade)) {
    gui::Picture(rect, glyph, gui::Fit::Inside);
    return true;
  }
  if (Classic(SpriteKey(skill, grade), rect)) return true;
  const auto& icons = game.catalogues->skillIcons;
  const auto icon = icons.find(skill);
  if (icon == icons.end()) return false;
  DrawSkillIcon(rect, icon->second);
  return true;
}

void SkillLooks::DrawSkillIcon(const Rect& rect, const SkillIcon& icon) const {
  if (Texture* picture = ReadPicture(icon.file, icon.crop)) gui::Picture(rect, picture);
}

Texture* SkillLooks::MobileSkillImage(int skill, int grade) {
  // Three grades to a skill, so keys can't collide: skill 4, grade 2 is 4 * 3 + 2 = 14. The grade
  // is clamped as in SpriteKey.
  const int64_t key = int64_t{skill} * (highestGrade + 1) + std::clamp(grade, 0, highestGrade);
  if (const auto* known = FindIn(freeformSkills, key, &Glyph::key)) return known->picture.get();
  const double now = game.GetEngine().clock.Now();
  // An existing timer is kept with its state; a new one is made only for a key not seen before.
  Backoff& retry =
      retries.try_emplace(key, Backoff{.first = glyphPause, .longest = glyphPause}).first->second;
  if (!gui::Repainting() || !retry.Due(now)) return nullptr;
  try {
    std::unique_ptr<RenderTexture> glyph = MakeGlyph(skill, grade);
    if (!glyph) return nullptr;
    // The glyph made first goes, even if it is still in use, so a returned pointer shouldn't be
    // kept beyond the drawing.
    if (freeformSkills.size() >= mostGlyphs) freeformSkills.pop_front();
    freeformSkills.push_back({key, std::move(glyph)});
    retry.Succeeded();
    return freeformSkills.back().picture.get();
  } catch (const std::exception& failure) {
    retry.Failed(now);
    LogWarning("QZ_SKILL_HD_RETRY id=" + std::to_string(skill) + " type=" + KindOf(failure));
    return nullptr;
  }
}

// None: the skill has no sprite.
std::unique_ptr<RenderTexture> SkillLooks::MakeGlyph(int skill, int grade) {
  const auto& classic = game.ui->pictures.classic;
  auto sprite = classic.find(SpriteKey(skill, grade));
  // A grade without its own sprite borrows that of grade 0.
  if (sprite == classic.end()) sprite = classic.find(SpriteKey(skill, 0));
  if (sprite == classic.end()) return nullptr;
  const std::string& file = sprite->second.file;
  const Rect source = QzHudGlyph::SourceRectV140(file, sprite->second.part);
  return QzHudGlyph::Create(
      game.GetEngine().graphics,
      game.assets->SubImage(file, int(source.x), int(source.y), int(source.Right()), int(source.Bottom())));
}

void SkillLooks::ReleaseFreeformSkills() {
  freeformSkills.clear();
  // Clearing the timers too lets failed pictures be tried again at once.
  retries.clear();
}
