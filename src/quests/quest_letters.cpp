/*
 * Shows the quest letters in a paged panel and announces new ones with a banner. ReadDocuments
 * hands the current letters to the inbox, and Act asks the inbox which letter's banner shows now.
 * Banner and panel keep only a letter's index and look it up again in the current document, so a
 * letter that has gone meanwhile simply isn't found. Opening one goes through the session; if that
 * succeeds, the conversation is told to expect a talk and the panel closes.
 */
#include "quests/quest_letters.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "game/settings.h"
#include "hud/hud.h"
#include "quests/conversation.h"
#include "quests/journals.h"
#include "quests/quest_labels.h"
#include "session/letters_document.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

// These names are the keys by which panels are opened and found, so they stay the same in both
// languages.
constexpr std::string_view panel = "Küldetések", guide = "Tudástár";
constexpr std::string_view celebration = "Felszerelésváltás";  // nothing lies over what has become better
constexpr LinearColor ground{0.035f, 0.075f, 0.095f, 0.94f}, mark{1, 0.77f, 0.33f};

std::vector<int64_t> Ids(const std::vector<QzLetter>& letters) {
  std::vector<int64_t> ids;
  for (const QzLetter& letter : letters) ids.push_back(letter.index);
  return ids;
}

}  // namespace

// Turning the setting on also silences what is already waiting, not just what comes later.
void QuestLetters::ReadPreferences() {
  quiet = settings::questQuiet.Read(game.GetEngine().preferences);
  if (quiet) inbox.Quiet();
}

// announced is a copy from the last Act. Left as it was, its index could match an unrelated letter
// of the next world until Act runs again.
void QuestLetters::ForgetWorld() {
  inbox.Reset();
  announced = -1;
  list.Restart();
}

void QuestLetters::ReadDocuments() {
  if (game.letters && game.state->main) inbox.Observe(*game.letters, quiet);
}

void QuestLetters::Act() { announced = inbox.Present(game.GetEngine().clock.Now(), Covered235()); }

bool QuestLetters::Covered235() const {
  // The order matters: main is read only if the world shows.
  return !game.WorldShows() || game.state->main->dead || !game.panel.empty() || Modal() ||
         game.GetEngine().input.VisibleKeyboard();
}

std::vector<QzLetter> QuestLetters::Told() const {
  if (!game.letters || !game.letters->letters) return {};
  std::vector<QzLetter> letters = *game.letters->letters;
  // Only an entry with index 0 and no title is left out. Index 0 with a title is a real letter,
  // which is why "none" is -1 elsewhere.
  std::erase_if(letters, [](const QzLetter& letter) { return letter.index == 0 && letter.title.empty(); });
  return letters;
}

// ---- The banner

std::optional<QzLetter> QuestLetters::Announced() const {
  if (announced < 0) return {};
  const std::vector<QzLetter> letters = Told();
  const QzLetter* found = FindIn(letters, announced, &QzLetter::index);
  // Returned as a copy, since found points into the local vector.
  return found ? std::optional(*found) : std::nullopt;
}

OverlayRow QuestLetters::Banner() {
  return {
      .place = Overlay::Notice,
      .there =
          [this] { return Announced().has_value() && game.panel != celebration && !game.hud->Arranging(); },
      .covers = [this](Vec2 point) { return BannerRect235().Contains(point); },
      .draw = [this] { QuestBanner235(); }};
}

// The width is 31% of the safe area but at most 340: 1000 gives 310, 1280 gives 340. If the target
// plate or the notice is in the way, the banner moves to 8 below it; the notice is compared with
// the place already moved to.
Rect QuestLetters::BannerRect235() const {
  const Rect safe = SafeCanvas();
  const float width = std::min(0.31f * safe.width, 340.0f);
  Rect r{safe.Center().x - width / 2, safe.y + 102, width, 53};
  for (const Rect& other : {game.hud->targetPlate, game.hud->notice})
    if (other.Overlaps(r)) r.y = other.Bottom() + 8;
  return r;
}

void QuestLetters::QuestBanner235() {
  // Announced() isn't tested here, so this may run only after the row's there condition held in
  // the same state.
  const QzLetter letter = *Announced();
  const Rect r = BannerRect235();
  Fill(r, ground);
  Fill({r.x, r.y, 3, r.height}, mark);
  Text({r.x + 13, r.y + 3, r.width - 52, 18}, LL("ÚJ KÜLDETÉS", "NEW QUEST"), 12);
  const std::string label(labels.QuestLabel(letter.title));
  Text({r.x + 13, r.y + 20, r.width - 55, 29}, LoginEllipsis(label, Theme().label, r.width - 58), 17);
  // The tap area stops 44 before the right edge and the × starts 43 before it, so one tap can't
  // both open and dismiss.
  if (UiHitAreaV158({r.x, r.y, r.width - 44, r.height}, label)) {
    inbox.Quiet();
    OpenPanel(panel);
    // The list gets the current indexes along with the chosen one, so that the panel opens on the
    // letter from the banner.
    list.Choose(Ids(Told()), letter.index);
  }
  if (PagedButton({r.Right() - 43, r.y + 3, 40, 46}, "×", true)) inbox.Quiet();
}

// ---- The panel

PanelRow QuestLetters::Panel() {
  return {.names = {panel},
          .draw = [this] { QuestLettersPagedGUI(); },
          .swipe = [this](Vec2) { return list.Swiped(Told().size()); }};
}

void QuestLetters::QuestLettersPagedGUI() {
  SystemHeading(
      LL("KÜLDETÉSNAPLÓ", "QUEST JOURNAL"),
      LL("Válassz feladatot, majd nyisd meg a részleteit.", "Choose a quest, then open it for details."),
      "whisper");
  SystemTab({282, 214, 242, 44}, LL("Aktív küldetések", "Active quests"), true);
  if (SystemTab({532, 214, 242, 44}, LL("Kalóz krónika", "Pirate Chronicle"), false))
    return OpenPanel(JournalPanel(Journal::Gift));
  if (SystemTab({782, 214, 242, 44}, LL("Útmutató", "Knowledge guide"), false)) return OpenPanel(guide);
  SystemFooter(LL("A kijelölés nem válaszol a küldetésre, és nem vesz át jutalmat.",
                  "Selecting a letter does not answer the quest or claim a reward."));

  // Fetched once, so that row i means the same letter for the indexes, the titles and the details.
  // What the list returns is a position in this vector, not a letter's index.
  const std::vector<QzLetter> letters = Told();
  const auto chosen = list.Draw(Ids(letters), [&](size_t i, const Rect& row, bool isChosen) {
    return SystemTab(row, labels.QuestLabel(letters[i].title), isChosen);
  });
  SystemSection(QzSystemWindowLayout::Right);
  if (chosen) return DrawLetter(letters[*chosen]);
  Text({624, 294, 380, 142},
       LL("Jelenleg nincs aktív küldetésleveled. A fejlődési útmutatót bármikor megnyithatod.",
          "There are no active quest letters. The progression guide is always available."),
       17, Anchor::UpperLeft);
}

// Its button belongs to the letter, so a press doesn't end on another one's.
void QuestLetters::DrawLetter(const QzLetter& letter) {
  const gui::Item item(QzSystemWindowLayout::Right, letter.index);
  Classic("whisper", {20, 19, 36, 36});
  Text({20, 72, 380, 100}, labels.QuestLabel(letter.title), 23, Anchor::UpperLeft);
  Text({20, 187, 380, 91},
       LL("A részletes feladatot, a haladást és a jutalmat a küldetés megnyitásakor a szerver küldi el.",
          "The server provides the full objective, progress and reward when you open the quest."),
       15, Anchor::UpperLeft);
  if (PagedButton({20, 300, 378, 44}, LL("Küldetés megnyitása", "Open quest"), !game.offline))
    OpenQuest(letter.index);
}

// The index goes out with the revision of the document it came from, as it means something only
// there. If the session refuses, the panel stays open and no talk is expected. game.letters is set
// here, because letters to draw come from Told, which is empty without it.
void QuestLetters::OpenQuest(int letter) {
  if (!game.session->OpenQuest(game.letters->revision, letter))
    return SetMessage(LL("A küldetéslista megváltozott. Várd meg a frissítést.",
                         "The quest list changed. Wait for the updated list."));
  talk.ExpectTalk();
  TryCloseJourneyPanel();
}
