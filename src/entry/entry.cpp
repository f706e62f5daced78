/*
 * Brings the sign-in and the character screens together under one room. Poll runs the fields, the
 * sign-in, the characters and the channels in that order; PcEntryGUI then draws the characters if
 * they show, else the sign-in, else the boot display's loading screen. Both kinds of screen share
 * the background and LoginNotice, which shows the last message and lets the player page through it
 * when it is too long.
 */
#include "entry/entry.h"

#include "core/boot_display.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "entry/channels.h"
#include "entry/character_creation.h"
#include "entry/character_deletion.h"
#include "entry/characters.h"
#include "entry/harbor_login.h"
#include "entry/keyboard_card.h"
#include "entry/login_fields.h"
#include "entry/rules_pages.h"
#include "entry/selection_layout.h"
#include "entry/sign_in.h"
#include "game/game.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr LinearColor noticeGround{0.028f, 0.035f, 0.039f, 0.98f}, noticeMark{0.83f, 0.61f, 0.3f};
constexpr LinearColor ground{0.012f, 0.018f, 0.025f, 1};  // where there is no picture

// The greater the depth, the less of the background picture shows through.
constexpr LinearColor Shade(float depth) { return {0.005f, 0.012f, 0.02f, depth}; }

}  // namespace

// signIn is built from *fields and *channels, so both must stay declared before it in the class:
// members are built in the order of declaration, whatever this list says.
Entry::Entry(QzMorvGame& game)
    : Room(game),
      fields(std::make_unique<LoginFields>(game)),
      channels(std::make_unique<Channels>(game)),
      signIn(std::make_unique<SignIn>(game, *fields, *channels)),
      rules(std::make_unique<RulesPages>(game)),
      characters(std::make_unique<Characters>(game)),
      harbor(std::make_unique<HarborLogin>(game)) {}
Entry::~Entry() = default;

void Entry::ReadPreferences() { fields->account = game.GetEngine().preferences.GetText("QzLoginAccount"); }

// The end of a world drops only a character being made; the end of the session drops the selection
// and the previews too.
void Entry::ForgetWorld() { characters->creation->ResetCreationUI(); }
void Entry::ForgetSession() { characters->Leave(); }

void Entry::Rest() {
  fields->Conceal();
  characters->deletion->ResetDeleteReview();
}

void Entry::Resume() { signIn->Resume(); }

void Entry::Poll() {
  // fields->Poll() stands first so that it runs on phones as well, where only its result is
  // ignored.
  if (fields->Poll() && !game.GetEngine().input.mobile) harbor->Enter();  // that was the Return key
  signIn->Poll();
  characters->Poll();
  channels->Poll();
}

bool Entry::Typing() const { return fields->Editing(); }
void Entry::EndTyping() { fields->Commit(); }

// The characters aren't touched here; ForgetSession sees to them.
void Entry::Leave() {
  signIn->Forget();
  fields->Close();
  rules->Leave();
}

bool Entry::SigningIn() const {
  // While a sign-in is pending or the game loads, neither screen applies and PcEntryGUI falls back
  // to the loading screen.
  return QzSnapshotPolicy::SignsIn(game.Stage()) && !signIn->Pending() && !game.Loading();
}

void Entry::PcEntryGUI() {
  // Asked once, so that the whole pass draws the same screen.
  const bool choosing = characters->Shown();
  if (!choosing && !SigningIn()) return game.bootDisplay->PcEntryLoadingV139();
  const gui::Keep keep;
  gui::deliberate = true;  // a screen may come while one still taps at the last one
  const Rect full = FullCanvas();
  // Laid down first, since the picture may be missing.
  gui::Fill(full, ground);
  if (Texture* picture = EntryImage("background"))
    gui::Picture(QzPcSelectionLayoutV141::Background(full), picture);
  choosing ? DrawCharacters() : DrawSignIn();
}

void Entry::DrawSignIn() {
  const Rect safe = SafeCanvas();
  gui::Fill(FullCanvas(), Shade(0.2f));
  harbor->HarborHeader248();
  rules->showing237() ? rules->DrawRules237() : harbor->HarborLogin248();
  LoginNotice({safe.Center().x - 440, safe.Bottom() - 64, 880, 50});
}

void Entry::DrawCharacters() {
  ScreenKeyboard* keyboard = characters->Keyboard();
  {
    const gui::Keep keep;
    // With a keyboard active, the screen below takes no presses; a repaint pass leaves
    // gui::enabled as it was.
    gui::enabled = gui::enabled && (!keyboard || gui::Repainting());  // its card lies over all else
    gui::Fill(FullCanvas(), Shade(characters->creation->Open() ? 0.2f : 0.22f));
    characters->Draw();
    LoginNotice(characters->Notice());
    characters->DrawOver();
  }
  // Outside the scope above, so that the card itself can be pressed.
  if (keyboard && EntryKeyboardCardV139(*keyboard)) keyboard->Close(ScreenKeyboard::Status::Done);
}

// The last word to the player, else why the session has ended.
std::string_view Entry::Notice() const {
  // A message in the interface outranks the rest. Without one, only the stage "error" gives a
  // text: the state's message, or the session's last error if that is empty.
  if (!game.ui->messageText.empty()) return ServerText(game.ui->messageText);
  if (game.Stage() != "error") return {};
  return ServerText(game.state->message.empty() ? game.session->LastError() : game.state->message);
}

void Entry::LoginNotice(const Rect& r) {
  const std::string_view text = Notice();
  if (text.empty()) return;
  // Another text starts at its beginning; the same one keeps its place from frame to frame.
  if (loginNoticeKey != text) {
    loginNoticeKey = text;
    loginNoticeScroll = {};
  }
  gui::Fill(r, noticeGround);
  gui::Fill({r.x, r.y, 3, r.height}, noticeMark);
  const Style& style = Caption(17, Anchor::UpperLeft);
  Rect view{r.x + 14, r.y + 10, r.width - 28, r.height - 20};
  // Measured at full width first. If the button is needed it takes 52 units, and the height is
  // measured again below, since narrower text may wrap into more lines. In the sign-in's notice of
  // 880 by 50 the view is 852 by 30, or 800 by 30 with the button.
  const bool scrolls = gui::HeightOf(text, style, view.width - 20) > view.height + 1;
  if (scrolls) view.width -= 52;
  const float height = std::max(view.height, gui::HeightOf(text, style, view.width - 20));
  if (!scrolls) view.height = height;  // a unit more at most
  // Before the view, so that a press moves the text in the same pass.
  if (scrolls)
    ScrollNotice({r.Right() - 58, r.Bottom() - 54, 44, 44}, height - view.height, 0.8f * view.height);
  const gui::ScrollView scrolled(view, loginNoticeScroll, {view.width - 20, height});
  gui::Label({0, 0, view.width - 20, height}, text, style);
}

// Downwards, and from the end back to the beginning.
void Entry::ScrollNotice(const Rect& button, float end, float step) {
  // With an end at 60 and steps of 24, presses lead from 0 to 24, 48, 60 and back to 0. The last
  // unit doesn't count as more, which keeps rounding from asking for another press.
  const bool more = loginNoticeScroll.y < end - 1;
  if (EntryButton(button, more ? "↓" : "↑"))
    loginNoticeScroll.y = more ? std::min(loginNoticeScroll.y + step, end) : 0;
}
