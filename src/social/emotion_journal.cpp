/*
 * Shows the gestures the server offers in a filtered list on the left, and on the right either the
 * actions for the chosen one or the choice of a quick slot for it. The value of binds switches
 * between these two views: 0 shows the actions, an emotion's id shows the slots. Each pass draws
 * the filters and the list first, since the list decides what the right side is about. Performing
 * and binding go out through the session and the quick slots, and a short pause separates two
 * gestures.
 */
#include "social/emotion_journal.h"

#include "actors/actor.h"
#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/emotions_document.h"
#include "session/session.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

using Slots = QzQuickSlotPolicy;

constexpr double playPause = 0.65;  // s, between two gestures

}  // namespace

PanelRow EmotionJournal::Row() {
  // Swiping counts the filtered emotions, the same ones that the list draws.
  return {.names = {"Érzelmek"},
          .draw = [this] { EmotionJournalGUI(); },
          .swipe = [this](Vec2) { return list.Swiped(Offered().size()); }};
}

// The list starts over because another filter offers other emotions, and a binding begun before is
// dropped.
void EmotionJournal::Show(Filter wanted) {
  filter = wanted;
  list.Restart();
  binds = 0;
}

// The pointers lie in the game's current emotions, so they are fetched for each use and not kept.
std::vector<const QzEmotion*> EmotionJournal::Offered() const {
  std::vector<const QzEmotion*> offered;
  if (!game.emotions) return offered;
  for (const QzEmotion& emotion : game.emotions->items)
    if (emotion.id > 0 && (filter == All || emotion.targetRequired == (filter == Paired)))
      offered.push_back(&emotion);
  return offered;
}

const Actor* EmotionJournal::Partner(const QzEmotion& emotion) const {
  return emotion.targetRequired ? game.control->selection.SocialActorV166() : nullptr;
}

// A paired emotion also needs somebody selected at this moment, so the button can go dead while
// the page is open.
bool EmotionJournal::Allowed(const QzEmotion& emotion) const {
  return !game.offline && !game.state->main->dead && (!emotion.targetRequired || Partner(emotion)) &&
         game.GetEngine().clock.Now() >= nextEmotionJournalAction;
}

void EmotionJournal::EmotionJournalGUI() {
  Text({282, 151, 742, 34}, LL("Érzelmek · a karaktered mozdulatai", "Emotions · your character's gestures"),
       20);
  DrawFilters();
  const QzEmotion* chosen = DrawList();
  SkinSmallFrame({654, 229, 370, 340});
  if (!chosen) {
    Text({674, 250, 330, 230},
         LL("Az érzelemlista még nem érkezett meg. A munkamenet adatai alapján automatikusan frissül.",
            "The list of emotions has not arrived yet. It appears by itself."),
         17, Anchor::UpperLeft);
  } else {
    Classic("slot", {674, 248, 64, 64});
    game.hud->emotionArt.Draw(std::to_string(chosen->id), {680, 254, 52, 52}, gui::Fit::Inside);
    Text({752, 242, 252, 75}, QzTextPolicy::Plain(chosen->name), 20);
    // Choosing another emotion leaves the slot view, or a slot would be picked for one that is no
    // longer shown.
    if (binds != chosen->id) binds = 0;
    binds ? DrawBinding(*chosen) : DrawActions(*chosen);
  }
  CharacterTabsGUI();
}

void EmotionJournal::DrawFilters() {
  constexpr std::pair<std::string_view, std::string_view> filters[] = {
      {"Összes", "All"}, {"Egyéni", "Solo"}, {"Páros", "Paired"}};
  for (int i = 0; i < 3; ++i) {
    const std::string name(LL(filters[i].first, filters[i].second));
    // The filter that is on can be pressed too, which restarts its list.
    if (PagedButton({282 + 249.0f * static_cast<float>(i), 190, 244, 34}, i == filter ? "✓ " + name : name,
                    true))
      Show(Filter(i));
  }
}

const QzEmotion* EmotionJournal::DrawList() {
  const std::vector<const QzEmotion*> offered = Offered();
  // The list works with ids and gives back an index, which fits offered because both are filled in
  // the same order.
  std::vector<int64_t> ids;
  for (const QzEmotion* emotion : offered) ids.push_back(emotion->id);
  const auto chosen = list.Draw(ids, [&](size_t i, const Rect& r, bool isChosen) {
    SystemSection(r, isChosen);
    Classic("slot", {r.x + 6, r.y + 4, 37, 37});
    game.hud->emotionArt.Draw(std::to_string(offered[i]->id), {r.x + 8, r.y + 6, 33, 33}, gui::Fit::Inside);
    Text({r.x + 53, r.y + 1, 292, 44}, QzTextPolicy::Plain(offered[i]->name), 16);
    // The end of a swipe over a row must not choose it.
    const bool pressed = !PanelGestureBlocksClick() && UiHitAreaV158(r, offered[i]->name);
    // Tapping the emotion that is already chosen also leads back from the slots to its actions.
    if (pressed) binds = 0;
    return pressed;
  });
  return chosen ? offered[*chosen] : nullptr;
}

void EmotionJournal::DrawActions(const QzEmotion& emotion) {
  const Actor* partner = Partner(emotion);
  const std::string_view hint =
      emotion.targetRequired
          ? LL("Ehhez társ szükséges. Zárd be a lapot, jelöld ki a közelben álló játékost, majd térj vissza.",
               "This takes two. Close the window, tap on a player near you, then come back.")
          : LL("Egyéni érzelem. Nem kell hozzá célpont. A mozdulatot a szerver engedélyezi.",
               "A solo emotion. It needs no target. The server allows it.");
  Text({674, 327, 330, 87},
       partner ? Phrase(LL("Páros érzelem. Kiválasztott társ: {}", "A paired emotion. Your partner: {}"),
                        QzTextPolicy::Plain(partner->state.name))
               : std::string(hint),
       15, Anchor::UpperLeft);
  const gui::Keep keep;
  // The slot view's buttons lie close to these, so a tap that belongs to one of them must not
  // press one here.
  gui::enabled = gui::enabled && !reading.TappedOn();
  if (PagedButton({674, 424, 330, 44}, LL("Érzelem lejátszása", "Perform the emotion"), Allowed(emotion)))
    return Perform(emotion);
  if (PagedButton({674, 480, 330, 44}, LL("Gyorshelyhez rendelés ›", "Assign to a quick slot ›"),
                  !game.offline)) {
    // From the next pass on the slots are drawn, beginning with the quick page that is in use.
    binds = emotion.id;
    bindPage = game.items->quickSlots.quickPage;
  }
}

void EmotionJournal::Perform(const QzEmotion& emotion) {
  const Actor* partner = Partner(emotion);
  // Set before the session answers, so a refused gesture costs the pause as well.
  nextEmotionJournalAction = game.GetEngine().clock.Now() + playPause;
  // The server gets 0 as the partner of a solo emotion.
  SetMessage(game.session->PerformEmotion(emotion.id, partner ? LowBits(partner->state.id) : 0)
                 ? LL("Érzelem elküldve.", "Emotion sent.")
                 : LL("Az érzelem most nem játszható le.", "The emotion can't be performed now."));
}

void EmotionJournal::DrawBinding(const QzEmotion& emotion) {
  Text({674, 320, 330, 44},
       LL("Válassz gyorshelyet. A korábbi hozzárendelést lecseréli.",
          "Choose a quick slot. What it holds now is replaced."),
       14);
  // Adding pages - 1 steps back without going below zero: from page 0 it leads to the last one.
  if (PagedButton({674, 373, 62, 40}, "‹", true)) bindPage = (bindPage + Slots::pages - 1) % Slots::pages;
  const std::string_view page = Slots::pageNames[bindPage];
  Text({744, 373, 187, 40}, Phrase(LL("{} gyorslap", "Quick page {}"), page), 16, Anchor::MiddleCenter);
  if (PagedButton({942, 373, 62, 40}, "›", true)) bindPage = (bindPage + 1) % Slots::pages;
  reading.Look(true);
  for (int place = 0; place < Slots::places; ++place) {
    // Four slots to a row: place 5 is the second of the lower row, at x 758 and y 468.
    const Rect r{674 + 84 * static_cast<float>(place % 4), place < 4 ? 419.0f : 468.0f, 78, 44};
    const QzQuickSlot content{.type = QuickSlotType::emotion, .position = emotion.id};
    // Slots are numbered through all pages, hence the page times the places on it. If the binding
    // is refused, binds stays and the player can pick another.
    if (reading.Button(r, Phrase("{} / {}", page, place + 1), !game.offline && reading.Done()) &&
        game.items->quickSlots.BindQuick(content, bindPage * Slots::places + place))
      binds = 0;
  }
  if (PagedButton({674, 521, 330, 44}, LL("‹ Vissza az érzelemhez", "‹ Back to the emotion"), true))
    binds = 0;
}
