#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"

// The game's classic effects as the content's documents describe them: what glows, smokes and sounds for a
// skill, on an item, or at a place of the map. Times are seconds.

struct QzFxVector {  // m, in the engine's axes
  float x = 0, y = 0, z = 0;
  operator Vec3() const { return {x, y, z}; }
};

struct QzFxColor {
  float r = 0, g = 0, b = 0, a = 0;
};

struct QzItemFxKey {
  float time = 0, value = 0;
};

// A stop on a mesh's way, in the files' axes and centimetres.
struct QzItemFxPosition {
  float time = 0;
  float x = 0, y = 0, z = 0;
  float cx = 0, cy = 0, cz = 0;  // where the curve to the next stop bends, from here
  int kind = 0;                  // 1: a curve leads to the next stop, else a straight line

  Vec3 Point() const { return Vec3(x, z, -y) * 0.01f; }
  Vec3 Control() const { return Vec3(cx, cz, -cy) * 0.01f; }
};

// How one part of an effect mesh looks.
struct QzItemFxElement {
  int src = 0, dest = 0;  // classic blend numbers
  int rgbScale = 0;
  int textureStart = 0;
  bool textureLoop = false;
  float textureDelay = 0;  // for each texture; 0: it stays
  int operation = 0;       // classic colour operation
  int billboard267 = 0;
  bool disabled259 = false;
  QzFxColor color;
  std::vector<QzItemFxKey> alpha;
};

struct QzItemFxMeshSpec {
  std::string file;
  float start = 0;  // after the effect's start
  float frameDelay = 0;
  bool loop = false;
  int loopCount = 0;  // 0: endless
  std::vector<QzItemFxPosition> positions;
  std::vector<QzItemFxElement> elements;  // one for each part of the mesh
};

struct QzSkillSoundCue {
  float time = 0;
  std::string path;
};

struct QzSkillFxEvent {
  int skill = 0, race = 0;
  int eventType = 0;          // 10: on the target of the cast
  float time = 0;             // after the cast
  bool independent = false;   // stays where it started
  bool attach = false;        // sits at `bone`
  bool follow = false;        // goes along with the bone, or else only starts there
  bool weaponSocket = false;  // `bone` names a hand's socket
  bool normalizedWeapon259 = false;
  QzFxVector position;  // from its parent
  std::string bone;
  std::string file;
  std::string source;
  std::vector<QzItemFxMeshSpec> meshes;
  std::vector<QzSkillSoundCue> sounds;
};

// What a player shows who gains a point of progress.
struct QzPointEffectSpec {
  int point = 0;
  std::string file;
  std::vector<QzItemFxMeshSpec> meshes;
  std::vector<QzSkillSoundCue> sounds;
};

// How one class performs a skill at one grade.
struct QzSkillBankEntryV128 {
  int race = 0, skill = 0, grade = 0;
  float duration = 0;
  std::string motion;  // clip
  std::vector<QzSkillFxEvent> events;
};

// What an item or a state of the player shows.
struct QzItemFxEntry {
  std::string kind;  // "weapon", "aura", "shining" or "skill"
  int id = 0;
  std::string variant, bone;
  std::string particles;  // file; empty: there are only meshes
  std::vector<int> loopLayers;
  std::vector<QzItemFxMeshSpec> meshes;
  bool normalizedWeapon = false;
  std::string source;  // the classic model that it belongs to
  int flag = 0, visualIndex = 0;
  std::string originalKind;
};

struct QzItemFxCatalog {
  int version = 0;
  std::optional<std::vector<QzItemFxEntry>> entries;
};

// A document of each kind
struct QzWeaponParticleEntry {
  int id = 0;  // of the weapon
  std::string source, particles;
  std::vector<int> loopLayers;
};
struct QzWeaponParticleCatalog {
  int version = 0;
  std::vector<QzWeaponParticleEntry> entries;
};
struct QzCompleteEffectCatalog {
  int version = 0;
  std::vector<QzSkillFxEvent> events;
  std::vector<QzPointEffectSpec> progression;
};
struct QzSkillBankDocumentV128 {
  int schema = 0;
  std::vector<QzSkillBankEntryV128> banks;
};
