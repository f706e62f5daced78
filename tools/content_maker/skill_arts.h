#pragma once
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "assets/effect_records.h"
#include "companions/asset_library/effect_file.h"
#include "content_folder.h"
#include "people_skills.h"

class SkillShapes;

// How a skill is performed. Both its clips and its effects are made from this.
struct SkillArt {
  int id;
  Performance performance;
  Weapon weapon;  // in the hands of those who learn it
};
std::span<const SkillArt> SkillArts();
float SecondsOf(int skill);
std::string SkillClip(int race, int skill);  // its content path

enum class Specks { Sparks, Signs, Dust, Cloud, Fire };  // what flies around

Specks SpecksOf(int skill);

// Makes what skills show.
class SkillArtist {
 public:
  explicit SkillArtist(const ContentFolder& assets);
  ~SkillArtist();

  // `grade`: 0..4; the better one knows a skill, the more there is to see.
  std::vector<QzSkillFxEvent> EventsOf(int race, int skill, int grade) const;

  EffectFile LastingOf(int skill, bool onWeapon) const;

 private:
  EffectLayer SpecksOf(Specks specks, const Color& color, const std::string& sign) const;
  std::string Write(const EffectLayer& layer) const;

  const ContentFolder& assets;
  const std::unique_ptr<SkillShapes> shapes;
  struct {
    std::string glow, puffs, flames;
  } pictures;
  std::map<int, QzItemFxMeshSpec> seals;  // on the ground, by skill
  std::map<int, std::string> signs;       // pictures of their emblems
};
