// What the settings desk has confirmed before it does it.
#include "game/game.h"
#include "hud/hud.h"
#include "platform/account_actions.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "platform/settings_layout.h"
#include "ui/ui.h"

namespace {

// Shared by the left-handed and right-handed questions, whose actions differ only in the flag they
// pass.
constexpr Wording moves{"A harci gombok helye megváltozik. A gyorshelyeid és a tárgyaid megmaradnak.",
                        "Combat controls will move. Your quick slots and items stay as they are."};
constexpr Wording leaves{"A jelenlegi játékmenetből kilépsz. A beállításaid ezen a készüléken megmaradnak.",
                         "You will leave the current session. Device preferences are kept."};
constexpr Wording apply{"Alkalmazás", "Apply"}, goOn{"Folytatás", "Continue"};

// Binds a Review246 value to its texts and to the action that a yes runs. Lambdas without captures
// fit the plain function pointer, which lets the table be constexpr.
struct Question {
  Review246 about;
  Wording question, explanation, confirm;
  void (*act)(QzMorvGame& game);
};
constexpr Question questions[] = {
    {Review246::Left,
     {"Balkezes kiosztás alkalmazása?", "Apply the left-handed layout?"},
     moves,
     apply,
     [](QzMorvGame& game) { game.hud->ApplyControlPreset(true); }},
    {Review246::Right,
     {"Jobbkezes kiosztás alkalmazása?", "Apply the right-handed layout?"},
     moves,
     apply,
     [](QzMorvGame& game) { game.hud->ApplyControlPreset(false); }},
    {Review246::Reset,
     {"Alap gombelrendezés visszaállítása?", "Reset your HUD layout?"},
     {"Az egyéni gombpozíciók, méretek és halványítás helyére az alapértékek kerülnek. A gyorshelyek "
      "tartalma megmarad.",
      "This replaces custom positions, sizes and fades with defaults. Quick-slot contents are kept."},
     apply,
     [](QzMorvGame& game) { game.hud->layout.Reset(); }},
    {Review246::Character,
     {"Visszatérsz a karakterválasztóhoz?", "Return to character selection?"},
     leaves,
     goOn,
     [](QzMorvGame& game) { game.platform->account->ChangeCharacter(); }},
    {Review246::Logout,
     {"Kijelentkezel a játékból?", "Sign out of the game?"},
     leaves,
     goOn,
     [](QzMorvGame& game) { game.LeaveLoginSession(); }},
};

}  // namespace

void SettingsDesk::DrawReview(const QzSettingsLayout246& at) {
  // The value must be one of the five in `questions`: None has no entry, and for it the search
  // would give the end, which can't be dereferenced. A new Review246 value needs an entry before
  // desk.Ask is given it.
  const Question& asked = *std::ranges::find(questions, settingsReview246, &Question::about);
  const Rect card = at.Row(12, 247), inside{card.x + 23, card.y, card.width - 46, card.height};
  // The buttons start 79 above the card's foot and are 56 high, which leaves 23 below them, the
  // same as at the sides.
  const Rect answers{inside.x, card.Bottom() - 79, inside.width, 56};
  Text246(at.Tabs, LL("MEGERŐSÍTÉS", "CONFIRMATION"), 16, Parchment246, true);
  Card246(card);
  Text246({inside.x, card.y + 15, inside.width, 55}, LL(asked.question), 26, Bright246, true);
  Text246({inside.x, card.y + 76, inside.width, 67}, LL(asked.explanation), 18, Soft246);
  // Both buttons are called before either result is used, so a pass with a press still draws the
  // two.
  const bool cancelled = Choice246(QzSettingsLayout246::Cell(0, 2, answers), LL("Mégse", "Cancel")),
             confirmed = Choice246(QzSettingsLayout246::Cell(1, 2, answers), LL(asked.confirm), true);
  // The question is closed before its action runs, so the action finds none open. `asked` refers
  // to the constant table and stays valid after the reset.
  if (cancelled || confirmed) settingsReview246 = Review246::None;
  if (confirmed) asked.act(game);
}
