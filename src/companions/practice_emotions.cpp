/*
 * Shows the player's gestures and lets other players respond. A gesture for one is shown at once,
 * and a moment later the nearest player in sight bows back and the listeners in `seen` get all who
 * saw it. A gesture for two first brings the partner over and is shown by both on arrival. Delayed
 * steps look beings up again by their id.
 */
#include "companions/practice_emotions.h"

#include <algorithm>

#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "session/emotions_document.h"

namespace {

constexpr int bow = 2;
constexpr float sight = 1800, reach = 900, armsLength = 95;  // cm
constexpr double noticing = 1.3;                             // s
constexpr double together = 6;                               // s that the partner stays for it

// The last value marks gestures that take two; Perform sends these to Join. The id of the bow must
// stay equal to `bow`.
const QzEmotions all{{{1, "Integetés", "wave", false},
                      {2, "Meghajlás", "bow", false},
                      {3, "Taps", "clap", false},
                      {4, "Ujjongás", "cheer", false},
                      {5, "Tánc", "dance", false},
                      {6, "Kézfogás", "handshake", true},
                      {7, "Pacsi", "highfive", true},
                      {8, "Ölelés", "hug", true},
                      {9, "Páros tánc", "dancetogether", true}}};

bool IsPlayer(const PracticeBeing& being) { return being.kind.type == ActorType::player; }

}  // namespace

const PartOfVillage<PracticeEmotions> added;

PracticeEmotions::PracticeEmotions(PracticeSession& session) : PracticeAddition(session) {
  server.On("emotions", [] { return WriteRecord(all); });
  server.On("performEmotion", [this](int32_t emotion, int32_t partner) { return Perform(emotion, partner); });
}

void PracticeEmotions::Show(int64_t actor, int64_t target, int emotion) {
  world.Happens(world.happened.emotions, {.actor = actor, .target = target, .id = emotion});
}

bool PracticeEmotions::Perform(int id, int64_t partnerId) {
  const auto* emotion = FindIn(all.items, id, &QzEmotion::id);
  // A hero who can't act or is busy is refused before anybody else is moved.
  if (!emotion || !world.hero.Acts() || world.hero.Busy()) return false;
  if (emotion->targetRequired) {
    PracticeBeing* partner = world.Find(partnerId);
    return partner && IsPlayer(*partner) && Join(id, *partner);
  }
  Show(world.hero.Actor().id, 0, id);
  BowBack();
  return true;
}

// The nearest who sees it.
void PracticeEmotions::BowBack() {
  // Distances are measured after the 1.3 s, so whoever has come near by then counts and whoever
  // has left doesn't.
  world.After(noticing, [this] {
    const auto away = [this](const PracticeBeing* being) {
      return glm::distance(being->Place(world.Now()), world.hero.Place());
    };
    Witnesses near;
    for (const PracticeBeing& being : world.Beings())
      if (IsPlayer(being) && !being.actor.mountVnum && away(&being) < sight) near.push_back(&being);
    if (near.empty()) return;
    std::ranges::sort(near, {}, away);
    // The list holds pointers to const, so the one who bows is fetched again to be changed.
    PracticeBeing& friendly = *world.Find(near.front()->actor.id);
    friendly.Stop(world.Now());
    friendly.Turn(world.hero.Place());
    friendly.next = world.Now() + together;
    Show(friendly.actor.id, world.hero.Actor().id, bow);
    // The pointers in `near` are meant for the duration of the call; a listener that acts later
    // should copy what it needs, as names or ids.
    for (const auto& follows : seen) follows(near);
  });
}

bool PracticeEmotions::Join(int emotion, PracticeBeing& partner) {
  if (partner.actor.mountVnum || glm::distance(partner.Place(world.Now()), world.hero.Place()) > reach)
    return server.Deny("[LC;A társad túl messze van.;Your partner is too far away.]");
  partner.WalkTo(world.hero.Ahead(armsLength), world.Now());
  // Never negative, even if the arrival time has already passed. For a walk of 3 s the gesture
  // comes after 3.1 s and the partner stays until 9 s from now.
  const double arrives = std::max(0.0, partner.arrives - world.Now());
  partner.next = world.Now() + arrives + together;
  // Keeps the id and not the reference, since the partner may be gone on arrival. Then nothing is
  // shown, although the request was accepted.
  world.After(arrives + 0.1, [this, emotion, id = partner.actor.id] {
    PracticeBeing* there = world.Find(id);
    if (!there || !world.hero.Acts()) return;
    there->Turn(world.hero.Place());
    Show(world.hero.Actor().id, id, emotion);
    Show(id, world.hero.Actor().id, emotion);
  });
  return true;
}
