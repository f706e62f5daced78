#pragma once
#include <map>
#include <memory>
#include <optional>
#include <utility>

#include "game/room.h"

class Arrows;
class Contacts;
class DamageNumbers;
class ExpOrbs;
class GainEffects;
class HitFlashes;
class HurtReactions;
class IncomingContacts;
class MeleePresentation;
class PresentationEffects;
class Pushes;
class RemoteMotions;
class SkillBuffs;
class SkillShow;
class StoneEffects;
class SweptCombat;
class WeaponTraces;
struct Actor;
struct MeleeTables;
struct QzDefendingBody;
struct QzSweepClip;

// The fight: blows, hits, skills and arrows, as the player sees them.
class Combat : public Room {
 public:
  explicit Combat(QzMorvGame& game);
  ~Combat() override;

  void ForgetWorld() override;
  void Act() override;
  void Witness() override;
  void PresentPosed() override;
  void DrawLabels() override;

  const std::unique_ptr<SkillShow> skills;             // how casts look: combat/skill_show.h
  const std::unique_ptr<Arrows> arrows;                // bow shots: combat/arrows.h
  const std::unique_ptr<HitFlashes> flashes;           // where strikes meet bodies: combat/hit_flashes.h
  const std::unique_ptr<HurtReactions> reactions;      // how those who are hit move: combat/hurt_reactions.h
  const std::unique_ptr<PresentationEffects> effects;  // by their names: combat/presentation_effects.h
  const std::unique_ptr<StoneEffects> stones;  // how they smoke, strike and burst: combat/stone_effects.h

  const std::unique_ptr<MeleeTables> melee;          // combat/melee_catalogue.h
  const std::unique_ptr<SweptCombat> swept;          // the own strike that runs now: combat/swept_combat.h
  const std::unique_ptr<Contacts> contacts;          // weapons that have touched: combat/contacts.h
  const std::unique_ptr<IncomingContacts> incoming;  // by others, on the player: combat/incoming_contacts.h
  // Shows a strike that the server has announced. Each frame, and `immediate` once it was asked for one.
  void PollMeleePresentation(bool immediate);
  // Where somebody can be hit; none: nobody knows.
  const QzDefendingBody* TryDefendingBody(const Actor& view) const;
  // From how far the own weapon touches them when a combo begins, m; none: nobody knows.
  std::optional<float> ForwardReach(const Actor& target) const;

 private:
  void PresentFight();

  mutable std::map<std::pair<const QzSweepClip*, const QzDefendingBody*>, float> sweptReach;  // m

  const std::unique_ptr<MeleePresentation> strikes;
  const std::unique_ptr<RemoteMotions> others;
  const std::unique_ptr<DamageNumbers> numbers;
  const std::unique_ptr<Pushes> pushes;
  const std::unique_ptr<GainEffects> gains;
  const std::unique_ptr<WeaponTraces> traces;
  const std::unique_ptr<SkillBuffs> buffs;
  const std::unique_ptr<ExpOrbs> orbs;
  int64_t owner = 0;  // the player's id
};
