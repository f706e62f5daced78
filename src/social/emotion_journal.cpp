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

constexpr ListAndDetails at({282, 256, 742, 313}, 358, 14);
constexpr double playPause = 0.65;  // s, between two gestures

}  // namespace

PanelRow EmotionJournal::Row() {
  return {.names = {"Érzelmek"},
          .draw = [this] { EmotionJournalGUI(); },
          .opened = [this](std::string_view) { binds = false; },
          .back = [this] { return std::exchange(binds, false); }};
}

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

bool EmotionJournal::Allowed(const QzEmotion& emotion) const {
  return !game.offline && !game.state->main->dead && (!emotion.targetRequired || Partner(emotion)) &&
         game.GetEngine().clock.Now() >= nextEmotionJournalAction;
}

void EmotionJournal::EmotionJournalGUI() {
  SystemHeading(
      LL("Érzelmek · a karaktered mozdulatai", "Emotions · your character's gestures"),
      LL("Egyéni mozdulatok, és olyanok, amelyekhez társ kell.", "Some are for you alone, others take two."),
      "character");
  constexpr std::pair<std::string_view, std::string_view> filters[] = {
      {"Összes", "All"}, {"Egyéni", "Solo"}, {"Páros", "Paired"}};
  for (int i = 0; i < 3; ++i)
    if (SystemTab({282 + 249.0f * static_cast<float>(i), 210, 244, 40},
                  LL(filters[i].first, filters[i].second), i == filter)) {
      filter = Filter(i);
      list = {};
      binds = false;
    }
  const std::vector<const QzEmotion*> offered = Offered();
  const auto chosen = list.Draw(
      at.list, {.count = offered.size(), .height = 45, .idOf = [&](size_t i) { return offered[i]->id; }},
      {.empty = LL("Ilyen mozdulatod nincs.", "You have no such gesture."),
       .known = game.emotions != nullptr},
      [&](size_t i, const Rect& r, bool isChosen) {
        SystemSection(r, isChosen);
        game.hud->emotionArt.Draw(std::to_string(offered[i]->id), {r.x + 8, r.y + 4, 37, 37},
                                  gui::Fit::Inside);
        Text({r.x + 56, r.y + 1, r.width - 64, r.height - 2}, QzTextPolicy::Plain(offered[i]->name), 17);
        const bool pressed = UiHitAreaV158(r);
        if (pressed) binds = false;
        return pressed;
      });
  SystemSection(at.details);
  if (chosen)
    binds ? DrawBinding(*offered[*chosen]) : DrawActions(*offered[*chosen]);
  else if (!game.emotions)
    Text({674, 268, 330, 230},
         LL("Az érzelemlista még nem érkezett meg. A munkamenet adatai alapján automatikusan frissül.",
            "The list of emotions has not arrived yet. It appears by itself."),
         17, Anchor::UpperLeft);
  CharacterTabsGUI();
}

void EmotionJournal::DrawActions(const QzEmotion& emotion) {
  Classic("slot", {674, 266, 64, 64});
  game.hud->emotionArt.Draw(std::to_string(emotion.id), {680, 272, 52, 52}, gui::Fit::Inside);
  Text({752, 260, 252, 75}, QzTextPolicy::Plain(emotion.name), 20);
  const Actor* partner = Partner(emotion);
  const std::string_view hint =
      emotion.targetRequired
          ? LL("Ehhez társ szükséges. Zárd be a lapot, jelöld ki a közelben álló játékost, majd térj vissza.",
               "This takes two. Close the window, tap on a player near you, then come back.")
          : LL("Egyéni érzelem. Nem kell hozzá célpont. A mozdulatot a szerver engedélyezi.",
               "A solo emotion. It needs no target. The server allows it.");
  Text({674, 340, 330, 90},
       partner ? Phrase(LL("Páros érzelem. Kiválasztott társ: {}", "A paired emotion. Your partner: {}"),
                        QzTextPolicy::Plain(partner->state.name))
               : std::string(hint),
       16, Anchor::UpperLeft);
  if (PagedButton({674, 446, 330, 48}, LL("Érzelem lejátszása", "Perform the emotion"), Allowed(emotion)))
    return Perform(emotion);
  if (PagedButton({674, 506, 330, 48}, LL("Gyorshelyhez rendelés ›", "Assign to a quick slot ›"),
                  !game.offline)) {
    binds = true;
    slot.Begin();
  }
}

void EmotionJournal::Perform(const QzEmotion& emotion) {
  const Actor* partner = Partner(emotion);
  nextEmotionJournalAction = game.GetEngine().clock.Now() + playPause;
  SetMessage(game.session->PerformEmotion(emotion.id, partner ? LowBits(partner->state.id) : 0)
                 ? LL("Érzelem elküldve.", "Emotion sent.")
                 : LL("Az érzelem most nem játszható le.", "The emotion can't be performed now."));
}

void EmotionJournal::DrawBinding(const QzEmotion& emotion) {
  Text({674, 260, 330, 46},
       LL("Válassz gyorshelyet. A korábbi hozzárendelést lecseréli.",
          "Choose a quick slot. What it holds now is replaced."),
       16);
  const QzQuickSlot content{.type = QuickSlotType::emotion, .position = emotion.id};
  if (const auto pressed = slot.Draw({674, 310});
      pressed && game.items->quickSlots.BindQuick(content, *pressed))
    binds = false;
  if (PagedButton({674, 514, 330, 46}, LL("‹ Vissza az érzelemhez", "‹ Back to the emotion"), true))
    binds = false;
}
