/*
 * Pictures the research panel before and after the server's answer, after a delivery, and in two
 * later states that are pretended by changing the biologist's part of the systems document.
 */
#include "gallery/moments.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1.5;  // s

// How far the research is.
void Tell(QzMorvGame& game, void (*change)(QzBiologist& task)) {
  // `change` is a plain function pointer, so the lambdas given to it can't capture anything.
  Pretend(game, [&](QzSystems& systems) { change(systems.biologist); });
}

const Moment moments[] = {
    {"research-waiting", [](QzMorvGame&) { OpenPanel("Biológus"); }},
    {"research", [](QzMorvGame&) {}, serverAnswers},
    {"research-rest", [](QzMorvGame& game) { Press(game, "Deliver one item"); }, serverAnswers},
    {"research-complete",
     [](QzMorvGame& game) {
       Tell(game, [](QzBiologist& task) {
         task.delivered = task.count;
         task.cooldown = 0;
       });
     }},
    {"research-choice",
     [](QzMorvGame& game) {
       // Sets the finished state again instead of relying on the moment before, whose pretence a
       // new document may have replaced. The choice and its four rewards are added to it.
       Tell(game, [](QzBiologist& task) {
         task.delivered = task.count;
         task.cooldown = 0;
         task.choose = true;
         task.rewards = {{72, 8}, {71, 8}, {1, 1500}, {53, 80}};
       });
     }},
};

}  // namespace

std::span<const Moment> ResearchMoments() { return moments; }
