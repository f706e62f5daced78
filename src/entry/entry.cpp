#include "entry/entry.h"

#include "core/boot_display.h"
#include "core/game.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "entry/character_creation.h"
#include "entry/character_deletion.h"
#include "entry/characters.h"
#include "entry/selection_layout.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {
constexpr LinearColor noticeGround{0.028f, 0.035f, 0.039f, 0.98f}, noticeMark{0.83f, 0.61f, 0.3f};
}

Entry::Entry(QzMorvGame& game) : Room(game), characters(std::make_unique<Characters>(game)) {}
Entry::~Entry() = default;

void Entry::ForgetWorld() { characters->creation->ResetCreationUI(); }
void Entry::Rest() { characters->deletion->ResetDeleteReview(); }
void Entry::Poll() { characters->Poll(); }

void Entry::ReadPreferences() { account = game.GetEngine().preferences.GetText("QzLoginAccount"); }

void Entry::PcEntryGUI() {
  if (characters->Shown()) return DrawCharacters();
  game.bootDisplay->PcEntryLoadingV139();
  const std::string_view stage = game.Stage(), text = ServerText(game.ui->messageText);
  const Rect safe = SafeCanvas();
  if (!text.empty() && (stage == "idle" || stage == "error"))
    LoginNotice({safe.Center().x - 440, safe.Bottom() - 64, 880, 50}, text);
}

void Entry::DrawCharacters() {
  const Rect full = FullCanvas();
  if (Texture* art = EntryImage("background"))
    gui::Picture(QzPcSelectionLayoutV141::Background(full), art);
  else
    Fill(full, {0.012f, 0.018f, 0.025f, 1});
  Fill(full, {0.005f, 0.012f, 0.02f, characters->creation->Open() ? 0.2f : 0.22f});
  characters->DrawHeader();
  characters->Draw();
  const std::string_view text = ServerText(game.ui->messageText);
  if (!text.empty()) LoginNotice(characters->Notice(), text);
  characters->DrawOver();
}

void Entry::LoginNotice(const Rect& r, std::string_view text) const {
  gui::Fill(r, noticeGround);
  gui::Fill({r.x, r.y, 3, r.height}, noticeMark);
  gui::Label({r.x + 14, r.y + 5, r.width - 28, r.height - 10}, text, Caption(15, Anchor::MiddleLeft));
}
