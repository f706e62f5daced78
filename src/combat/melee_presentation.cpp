/*
 * Shows the strikes that the server announces for the player, each once per model. A poll first
 * fetches the skills document and hands a new one to the swept, arrow and contact code, then plays
 * the announced clip on the player's model. Only if the model takes the clip does the rest follow:
 * the turn, the sound and the mount's part. The serial and the model of the last strike shown
 * decide whether there is anything new.
 */
#include "combat/melee_presentation.h"

#include <cmath>

#include "actors/actors.h"
#include "actors/attack_rules.h"
#include "actors/mounts.h"
#include "audio/audio.h"
#include "audio/fight_sounds.h"
#include "combat/arrows.h"
#include "combat/combat.h"
#include "combat/contacts.h"
#include "combat/melee_catalogue.h"
#include "combat/mount_strike.h"
#include "combat/swept_combat.h"
#include "control/control.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/motion_folders.h"
#include "session/session.h"
#include "session/skills_document.h"

namespace {
constexpr double pollPause = 0.04;  // s
constexpr int usualStrike = 13;     // motion
}  // namespace

void MeleePresentation::Reset() {
  nextMeleePoll = 0;
  skills = nullptr;
  shownMeleeSerial = 0;
}

bool MeleePresentation::PollMeleePresentation(bool immediate) {
  const double now = game.GetEngine().clock.Now();
  // An immediate poll skips the wait, but it still puts off the next regular one by the pause.
  if (game.offline || (!immediate && now < nextMeleePoll)) return false;
  nextMeleePoll = now + pollPause;
  try {
    ReadSkills();
    failed = false;
    Actor* own = game.actors->Own();
    // Show comes last because it changes state: while the model or the mount is missing, the
    // strike stays unshown and a later poll tries it again.
    return skills && own && own->model && HasItsMount(*own) && !game.state->main->dead && Show(*own);
  } catch (const std::exception& failure) {
    // In a row of failures only the first is logged; a poll that reads the document clears the
    // flag.
    if (!std::exchange(failed, true)) LogWarning("QZ_MORV_COMBO_PRESENTATION_PENDING " + KindOf(failure));
    return false;
  }
}

void MeleePresentation::ReadSkills() {
  game.ReadSkillsNow();
  // Compares the pointers, not the contents: a document counts as new when it is another object.
  if (std::exchange(skills, game.skills) == game.skills) return;  // as mostly between strikes
  game.combat->swept->ObserveSweptMelee(*skills);
  game.combat->arrows->ObserveArrows(*skills);
  game.combat->contacts->ObserveHitsV170(*skills);
}

// Players who were turned into a monster strike as it does.
bool MeleePresentation::ClipFits(const Actor& own, const std::string& clip) const {
  if (!QzPolymorph245::Active(own.state)) return QzPcCombatPresentation::ClipAllowed(clip);
  return QzPolymorph245::OriginalAttack(clip) && clip.starts_with(own.model->BasePath()) &&
         game.combat->melee->incoming.TryFind(own.state.race, clip);
}

bool MeleePresentation::Show(Actor& own) {
  // Forgetting the serial lets the current strike play again on the new model.
  if (shownMeleeModel != own.model) shownMeleeSerial = 0;
  shownMeleeModel = own.model;
  if (shownMeleeSerial >= skills->meleeSerial || !ClipFits(own, skills->meleeClip)) return false;
  const float age = game.combat->swept->SecondsSince();
  if (skills->meleeAgeMs < 0 || !std::isfinite(skills->actionAngle) ||
      !own.model->Melee(skills->meleeClip, skills->meleeRate, age))
    return false;
  // Noted only once the model has taken the clip, so a refused strike is tried again.
  shownMeleeSerial = skills->meleeSerial;
  game.control->Turn(skills->actionAngle);
  own.node->SetLocalRotation(Euler(0, game.control->Facing(), 0));
  game.audio->fight->PlayMeleeSound(own);
  const QzSweepClip* clip = game.combat->melee->FindClip(skills->meleeClip);
  PlayMountStrike(game, own, clip ? clip->index : usualStrike, skills->meleeRate, age);
  LogInfo("QZ_MORV_PC_COMBO serial=" + std::to_string(shownMeleeSerial) + " source=" + skills->meleeClip);
  return true;
}
