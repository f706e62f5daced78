/*
 * Keeps callbacks sorted by their due time and runs those due when asked.
 */
#include "companions/timetable.h"

#include "engine/base/clock.h"

void Timetable::After(double seconds, std::function<void()> happens) {
  coming.emplace(clock.Now() + seconds, std::move(happens));
}

void Timetable::LetHappen() {
  while (!coming.empty() && coming.begin()->first <= clock.Now()) {
    // Taken out before it runs, so that it may itself call After or Clear.
    auto next = coming.extract(coming.begin());
    next.mapped()();
  }
}
