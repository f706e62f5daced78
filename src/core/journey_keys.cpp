/*
 * Turns key presses into actions of the journey, once each frame. The poll first settles whether
 * the keyboard belongs to a text, then handles Escape, then the panel keys, and last the quick
 * slots; the first that applies ends the frame's work. Escape goes through JourneyBack, which asks
 * the update room, death, overlays and then the presentation's rule in turn. The poll also notes
 * when the world last showed, which JourneyBack needs to judge an Escape at the login.
 */
#include "core/journey_keys.h"

#include <algorithm>

#include "control/control.h"
#include "core/update_check.h"
#include "core/update_room.h"
#include "core/world_load.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "entry/characters.h"
#include "entry/entry.h"
#include "game/game.h"
#include "game/room.h"
#include "inventory/inventory.h"
#include "quests/quests.h"
#include "session/world_document.h"
#include "ui/journey.h"
#include "ui/kit.h"
#include "ui/panel_names.h"
#include "ui/ui.h"

namespace {

// If the world last showed at 20.0 s, an Escape at 20.6 s doesn't leave the login session, but one
// at 21.1 s does.
constexpr double settling = 1;  // s

}  // namespace

bool JourneyKeys::Typing() const { return KeyboardOpen() || std::ranges::any_of(game.rooms, &Room::Typing); }

void JourneyKeys::JourneyKeyboardPoll() {
  const Input& input = game.GetEngine().input;
  // Stands before the early returns, so the time stays current while the player types.
  if (game.WorldShows()) worldSeen = game.GetEngine().clock.Now();
  // What is typed belongs to the text, and Escape only ends the typing. By now the keyboard may be gone.
  const bool typed = std::exchange(typing, Typing());
  if (keyboardBack.Observe(typing, input.Pressed(Key::Escape), game.GetEngine().clock.Now())) {
    std::ranges::for_each(game.rooms, &Room::EndTyping);
    return;
  }
  // The frame in which typing ends is skipped too, so the key that ended it doesn't also open a
  // panel.
  if (typed || typing) return;
  if (input.Pressed(Key::Escape)) return JourneyBack();
  if (!game.WorldShows() || game.state->main->dead) return;
  // Key::Count marks a panel without a key. While a panel is open, just its own key gets through.
  for (const PanelName& known : PanelNames())
    if (known.key != Key::Count && input.Pressed(known.key) &&
        (game.panel.empty() || game.panel == known.Opens()))
      return TogglePanel(known.name);
  UseQuickSlot();
}

void JourneyKeys::UseQuickSlot() {
  if (game.offline || !game.panel.empty() || Modal() || CanvasInputBlocked() || PanelGestureBlocksClick())
    return;
  const Input& input = game.GetEngine().input;
  const auto pressed = std::ranges::find_if(JourneyQuickKeys, [&](Key key) { return input.Pressed(key); });
  if (pressed == std::end(JourneyQuickKeys)) return;
  QuickSlots& slots = game.items->quickSlots;
  // The key's position in the list is the slot's index: the third key asks for slot 2. A null slot
  // does nothing.
  if (const QzQuickSlot* slot = slots.At(static_cast<int>(pressed - std::begin(JourneyQuickKeys))))
    slots.UseQuick(*slot);
}

void JourneyKeys::JourneyBack() {
  if (game.updateCheck->reviewScreen248) return game.updateRoom->GoBack();
  if (game.WorldShows() && game.state->main->dead) return game.control->death.RequestPlayerRestartV171();
  if (game.WorldShows() && game.ui->overlays.Back()) return;
  using Action = QzJourneyPresentation::BackAction;
  Characters& characters = *game.entry->characters;
  // The rule yields a single action, so at most one of the branches below runs.
  const Action action = QzJourneyPresentation::Back({.world = game.WorldShows(),
                                                     .quest = game.quests->DialogueShows(),
                                                     .creation = characters.AnythingOpen(),
                                                     .panel = game.panel});
  if (action == Action::Quest) game.quests->LeaveDialogue();
  if (action == Action::Creation) characters.GoBack();
  // Who still closes a window as a journey begins doesn't mean to leave the game.
  if (action == Action::Login && game.GetEngine().clock.Now() > worldSeen + settling)
    game.LeaveLoginSession();
  if (action == Action::Panel) TryCloseJourneyPanel();
  if (action == Action::Settings) OpenPanel("Beállítások");
}
