/*
 * Gives a style's text one colour in all its states at once.
 */
#include "engine/gui/style.h"

namespace {

template <class Change>
void ForEachState(Style& style, Change change) {
  // Lists the states by hand; one that is missing here keeps its old colour.
  for (Style::State* state : {&style.normal, &style.hover, &style.active, &style.focused, &style.onNormal,
                              &style.onHover, &style.onActive, &style.onFocused})
    change(*state);
}

}  // namespace

void Style::SetText(const Color& color) {
  ForEachState(*this, [&](State& state) { state.text = color; });
}
