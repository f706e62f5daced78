#pragma once
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/backoff.h"
#include "engine/render/texture.h"
#include "ui/presentation_cache.h"

class QzMorvGame;
struct QzSkill;
struct SkillIcon;

// What a skill is called and what it looks like, wherever it is shown.
class SkillLooks {
 public:
  explicit SkillLooks(QzMorvGame& game) : game(game) {}

  std::string_view SkillName236(int skill) const;  // empty: it has none
  std::string Grade(const QzSkill& skill);         // such as "M1"

  void JournalSkillIcon(const QzSkill& skill, const Rect& rect);  // on a slot
  bool DrawSkill(int skill, int grade, const Rect& rect);         // false: it has no picture
  void DrawSkillIcon(const Rect& rect, const SkillIcon& icon) const;
  void ReleaseFreeformSkills();  // pictures come back when they are needed

 private:
  Texture* MobileSkillImage(int skill, int grade);
  std::unique_ptr<RenderTexture> MakeGlyph(int skill, int grade);

  QzMorvGame& game;
  QzPresentationCache gradePresentationCache;
  struct Glyph {
    int64_t key;
    std::unique_ptr<RenderTexture> picture;
  };
  std::deque<Glyph> freeformSkills;    // the oldest first
  std::map<int64_t, Backoff> retries;  // of those that couldn't be made
};
