/*
 * Draws the help window and the HUD button that opens it, anew in each frame from what Helper
 * holds, and turns presses directly into calls of Helper, its transport or HelpGuidance. Row hands
 * the window to the panel system as callbacks, and HelpGUI272 then draws the header, conversation,
 * side column, input and status from one layout. While a handoff is under review, those parts are
 * disabled and the review lies over them. The state kept here is only for display: scroll
 * positions, the page of cases and the measured heights of the lines, which stay valid until
 * Helper reports other lines or the width changes.
 */
#include "support/helper_panel.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "social/chat_editor.h"
#include "support/guide_book.h"
#include "support/guide_npcs.h"
#include "support/help_guidance.h"
#include "support/helper.h"
#include "support/support.h"
#include "ui/above_keyboard.h"
#include "ui/kit.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view badge = "help272";
constexpr int mostCases = 5, bodySize = 18, smallSize = 13;
// A case takes 52: a button of 45 and a gap of 7. The 99 below the list hold the page arrows, 38
// high, and the refresh button, which starts 52 above the bottom.
constexpr float caseHeight = 52, belowCases = 99;
// lineRoom is what a line needs besides its text: 30 above it for the speaker and 13 below.
constexpr float barRoom = 24, lineRoom = 43, betweenLines = 10;
constexpr Color playerColor{0.64f, 0.9f, 0.83f};
constexpr LinearColor shade{0, 0, 0, 0.7f};

std::string_view Title() { return LL("Segíthetek?", "Can I help?"); }

const Style& HelpText272(bool player) {
  static const auto make = [](const Color& color) {
    Style style = Caption(bodySize, Anchor::UpperLeft);
    style.SetText(color);
    return style;
  };
  // Built once and returned by reference. The two styles differ only in colour, so a height
  // measured with one holds for the other.
  static const Style body = Caption(bodySize, Anchor::UpperLeft), own = make(playerColor);
  return player ? own : body;
}

std::string_view Speaker(const HelpLine272& line) {
  switch (line.from) {
    case HelpLine272::From::Helper:
      return LL("AUTOMATIKUS JÁTÉKSEGÉD", "AUTOMATED GAME HELPER");
    case HelpLine272::From::Staff:
      return LL("Ügyintéző", "Staff");
    // Leaves the switch for the return below, which also gives the function a result for any other
    // value.
    case HelpLine272::From::Player:
      break;
  }
  return LL("TE", "YOU");
}

bool Button(const Rect& rect, std::string_view text, bool allowed = true) {
  const gui::Keep keep;
  // Joined with the present value, so a button can be disabled further but never enabled inside a
  // part that HelpGUI272 has disabled. keep puts the former value back on return.
  gui::enabled = gui::enabled && allowed;
  return UiButtonV158(rect, text);
}

}  // namespace

QzHelpLayout272::QzHelpLayout272(const Rect& safe) {
  const float width = std::min(safe.width - 24, 1200.0f), height = std::min(safe.height - 20, 700.0f);
  const float x = safe.Center().x - width / 2, y = safe.Center().y - height / 2;
  // The 54 are the margins: 18 on the left, 16 between the columns and 20 on the right. A safe
  // area of 1280 by 720 gives a window of 1200 by 700; 0.235 of the width would be 282, so the
  // side is held at 280 and 866 remain for the body.
  const float side = std::clamp(0.235f * width, 210.0f, 280.0f), body = width - side - 54;
  Frame = {x, y, width, height};
  Header = {x + 18, y + 10, width - 36, 61};
  // Counted from the window's height, the body ends 165 above the bottom, and the input begins 153
  // above it. A lower window therefore shortens the conversation and the side column, while input
  // and buttons keep their height.
  Body = {x + 18, y + 83, body, height - 248};
  Side = {x + 34 + body, y + 83, side, height - 101};
  Input = {x + 18, y + height - 153, body, 74};
  Buttons = {x + 18, y + height - 69, body, 43};
}

HelperPanel::HelperPanel(QzMorvGame& game, Helper& helper, HelpGuidance& guidance)
    : game(game), helper(helper), guidance(guidance) {}

PanelRow HelperPanel::Row() {
  // The callbacks hold this, so the panel has to outlive the row. For back, exchange closes an
  // open review and reports whether there was one, so the first step back leaves the review and
  // not the window.
  return {.names = {Helper::panel},
          .draw = [this] { HelpGUI272(); },
          .ownWindow = true,
          .bounds = [this] { return Layout().Frame; },
          .gone = [this] { Leave(); },
          .back = [this] { return std::exchange(helper.helpReview272, false); }};
}

void HelperPanel::Leave() {
  helper.CloseHelpKeyboard272();
  game.support->npcs->ReleasePreview();
}

// Above the phone's keyboard, so that players see what they write.
QzHelpLayout272 HelperPanel::Layout() const {
  Rect safe = SafeCanvas();
  // Only the lower edge moves. With a safe area from 20 to 700 and a keyboard whose top is at 400,
  // the height becomes 380, the window 360 and the conversation 112.
  safe.height = std::min(safe.Bottom(), KeyboardTop()) - safe.y;
  return QzHelpLayout272(safe);
}

// ---- The button that leads here

void HelperPanel::HelpBadge272() {
  const bool dead = game.state && game.state->main && game.state->main->dead;
  // Shown only to a living player in the game with no overlay holding them. An open panel hides it
  // too, except while the HUD is being arranged, when it must be visible to be placed.
  if (game.Stage() != "playing" || dead || game.ui->overlays.HoldPlayer() ||
      (!game.panel.empty() && !game.hud->Arranging()))
    return;
  const Rect r = game.hud->HudRect(badge);
  const HudTint tint = game.hud->PaintHud(badge, r);
  const std::string caption =
      std::string(LL("?  Segíthetek?", "?  Can I help?")) + (helper.helpUnread272 ? "  •" : "");
  if (!UiButtonV158(r, caption)) return;
  helper.helpUnread272 = false;
  OpenPanel(Helper::panel);
}

// ---- The window

void HelperPanel::HelpGUI272() {
  // Not final: HelpTick272 goes on trying while the panel is open, and the normal window returns
  // once the records load.
  if (helper.Failed()) return DrawFailure();
  // The window can also be opened without the badge, so the mark is cleared here as well.
  helper.helpUnread272 = false;
  const QzHelpLayout272 at = Layout();
  MobileFrame(at.Frame, {});
  {
    // keep ends with this block. DrawReview has to stay outside it, or its own buttons would be
    // disabled too.
    const gui::Keep keep;
    gui::enabled = gui::enabled && !helper.helpReview272;
    DrawHeader(at.Header);
    HelpMessages272(at.Body);
    HelpSide272(at.Side);
    DrawInput(at);
    DrawStatus({at.Body.x, at.Buttons.Bottom() + 4, at.Body.width, 44});
  }
  if (helper.helpReview272) DrawReview(at.Frame);
}

void HelperPanel::DrawFailure() const {
  MobileFrame(Layout().Frame, Helper::panel);
  Text(
      {282, 170, 742, 200},
      LL("A segéd tudásanyaga nem tölthető be. A játékmenet ettől független; nem állítjuk, hogy a kérdésedet "
         "elküldtük.",
         "The helper knowledge could not load. Gameplay is independent; your question has not been "
         "submitted."),
      bodySize);
  if (UiButtonV158({282, 420, 300, 45}, LL("Vissza", "Back"))) TryCloseJourneyPanel();
}

void HelperPanel::DrawHeader(const Rect& h) {
  gui::Label({h.x, h.y, h.width - 245, 32}, Title(), Theme().title);
  gui::Label({h.x, h.y + 34, h.width - 245, 24},
             LL("Ellenőrzött tudástár · helyi automatikus válasz · külön ügyintézői átadás",
                "Verified knowledge · local automated replies · separate staff handoff"),
             Caption(smallSize, Anchor::MiddleLeft));
  if (Button({h.Right() - 241, h.y, 118, 42},
             helper.helpCases272 ? LL("Beszélgetés", "Helper chat") : LL("Ügyeim", "My cases"),
             helper.Settled()))
    helper.ShowCases(!helper.helpCases272);
  // Both buttons are drawn before either result is tested. Called inside the condition, the second
  // would be skipped by || in the frame where the first is pressed.
  const bool folded = Button({h.Right() - 112, h.y, 48, 42}, "_"),
             closed = Button({h.Right() - 56, h.y, 48, 42}, "×");
  if (folded || closed) TryCloseJourneyPanel();
}

// Texts are measured once, because conversations can be long.
void HelperPanel::MeasureLines(float width) {
  // The number of lines is compared as well, because Lines() can switch to the other list without
  // LinesChanged moving, and a stale heights would then be indexed for the wrong lines.
  if (measured == helper.LinesChanged() && measuredWidth == width && heights.size() == helper.Lines().size())
    return;
  measured = helper.LinesChanged();
  measuredWidth = width;
  heights.clear();
  // Measured at the width that HelpMessages272 draws with; another width would break the text
  // differently and cut it off. The 5 are spare room.
  for (const HelpLine272& line : helper.Lines())
    heights.push_back(gui::HeightOf(line.body, HelpText272(false), width) + 5);
}

void HelperPanel::HelpMessages272(const Rect& viewport) {
  const std::vector<HelpLine272>& lines = helper.Lines();
  // The 28 are the margins of 14 on either side of the text within its frame.
  const float width = viewport.width - barRoom - 28;
  // Read before MeasureLines, which brings measured up to date and would hide the change.
  const bool changed = measured != helper.LinesChanged();
  MeasureLines(width);
  if (changed && !heights.empty()) {
    // Starts at minus one gap, because there is one gap fewer than lines. Heights of 25 and 47
    // give -10 + 78 + 100 = 168, so a viewport of 112 scrolls to 56. A conversation that fits
    // stays at 0. A new width alone doesn't scroll, so the reader keeps their place.
    float end = -betweenLines;
    for (const float height : heights) end += height + lineRoom + betweenLines;
    conversation.scroll.y = std::max(0.0f, end - viewport.height);
  }
  conversation.Draw(
      viewport,
      {.count = heights.size(),
       .heightOf = [this](size_t i) { return heights[i] + lineRoom; },
       .gap = betweenLines},
      [&](size_t i, const Rect& r) {
        const HelpLine272& line = lines[i];
        const bool own = line.from == HelpLine272::From::Player;
        SkinSmallFrame(r);
        gui::Label({r.x + 14, r.y + 3, width, 25}, Speaker(line), Caption(smallSize, Anchor::MiddleLeft));
        gui::Label({r.x + 14, r.y + 30, width, heights[i]}, line.body, HelpText272(own));
      });
}

void HelperPanel::DrawInput(const QzHelpLayout272& at) {
  if (ChatInput(at.Input, helper.Draft(), LL("Ide írd a kérdésedet…", "Type your question here…"),
                helper.Writing()))
    helper.Write();
  const Rect& b = at.Buttons;
  // Needs the dialogue as well as an idle desk, since a question sent from here may go to either.
  const bool free = !helper.Busy() && helper.Ready();
  if (Button({b.x, b.y, 0.235f * b.width, b.height}, LL("Küldés", "Send"), free)) helper.HelpSend272();
  const Rect staff{b.x + 0.25f * b.width, b.y, 0.43f * b.width, b.height};
  QzHelpTransport272* transport = helper.Transport();
  // While a message's arrival is uncertain, the button repeats that same submission. Opening a
  // review here could lead to a second message with the same question.
  if (transport && transport->Uncertain()) {
    if (Button(staff, LL("Ugyanazt újrapróbálom", "Retry same submission"), free)) transport->Retry();
  } else if (Button(staff, LL("Ügyintézőt kérek", "Request staff"), free)) {
    // The review shows a new text, so it starts at the top and not where the last one was left.
    helpReviewScroll272 = {};
    helper.HelpReview272();
  }
  if (Button({b.x + 0.7f * b.width, b.y, 0.3f * b.width, b.height}, LL("Új kérdés", "New question"),
             helper.MayStartOver()))
    helper.StartOver();
}

void HelperPanel::DrawStatus(const Rect& rect) {
  const QzHelpTransport272* transport = helper.Transport();
  gui::Label(rect,
             transport && !transport->Status().empty()
                 ? std::string_view(transport->Status())
                 : LL("A helyi kérdés nem küld üzenetet ügyintézőnek. Jelszót és belépési kódot ne írj ide.",
                      "Local questions do not contact staff. Never enter passwords or login codes here."),
             Caption(smallSize, Anchor::UpperLeft));
}

void HelperPanel::DrawReview(const Rect& frame) {
  QzHelpTransport272* transport = helper.Transport();
  if (!transport) return;
  // Half of 680 by 392, which centres the box on the window, and so keeps it above the keyboard as
  // well.
  const Vec2 o = frame.Center() - Vec2(340, 196);
  Fill(FullCanvas(), shade);
  MobileFrame({o.x, o.y, 680, 392}, LL("Kérdés átadása ügyintézőnek", "Hand your question to staff"));
  gui::Label(
      {o.x + 20, o.y + 55, 640, 72},
      LL("Csak ezt a kérdést és az azonosításhoz szükséges szerveres igazolást küldjük a saját ügyintézői "
         "rendszernek. Jelszót nem kérünk.",
         "Only this question and the server's session proof are sent to the game's support system. No "
         "password is requested."),
      Caption(16, Anchor::UpperLeft));
  // Made plain for display only; HandOver sends the review text as Helper holds it.
  Description207({o.x + 20, o.y + 133, 640, 126}, QzTextPolicy::Plain(helper.ReviewBody()),
                 helpReviewScroll272, bodySize);
  // Written straight into the transport, so the choice is in place before the handoff is confirmed
  // and is kept after Cancel.
  transport->EmailNotify = UiToggle({o.x + 22, o.y + 281, 636, 32},
                                    LL("Email-értesítést is kérek a fiókom regisztrált címére",
                                       "Also email my account's registered address"),
                                    transport->EmailNotify);
  if (UiButtonV158({o.x + 20, o.y + 328, 220, 43}, LL("Mégse", "Cancel"))) helper.helpReview272 = false;
  // When the transport doesn't accept the text, HandOver leaves helpReview272 set, so the box
  // stays open with the text.
  if (Button({o.x + 286, o.y + 328, 374, 43}, LL("Átadás megerősítése", "Confirm handoff"), !helper.Busy()))
    helper.HandOver();
}

// ---- What could be done next

void HelperPanel::HelpSide272(const Rect& s) {
  SkinSmallFrame(s);
  gui::Label(
      {s.x + 12, s.y + 10, s.width - 24, 32},
      helper.helpCases272 ? LL("MENTETT ÜGYEIM", "MY SAVED CASES") : LL("KÖVETKEZŐ LÉPÉS", "NEXT STEP"),
      Caption(16, Anchor::MiddleLeft));
  const Rect inner{s.x + 12, s.y + 52, s.width - 24, s.height - 52};
  const auto& reply = helper.Reply();
  // The order decides: the cases hide any reply, choices come before a source, and the samples
  // fill the column when there is no reply or it offers neither.
  if (helper.helpCases272)
    DrawCases(inner);
  else if (reply && !reply->choices.empty())
    DrawChoices(inner);
  else if (reply && reply->source)
    DrawSource(inner);
  else
    DrawSamples(inner);
}

void HelperPanel::DrawCases(const Rect& r) {
  // Room for one case and the controls is 52 + 99 = 151; with less, the rows would run into the
  // buttons.
  if (r.height < caseHeight + belowCases) return;  // above a high keyboard
  static const std::vector<QzHelpTicket272> none;
  QzHelpTransport272* transport = helper.Transport();
  // A reference to the transport's own list. none is static so that the reference stays valid when
  // there is no transport.
  const std::vector<QzHelpTicket272>& tickets = transport ? transport->Tickets() : none;
  // A height of 207 leaves 108 for rows and gives 2 cases, 400 would give 5, and more height adds
  // no more than mostCases.
  cases.onPage = std::clamp(static_cast<int>((r.height - belowCases) / caseHeight), 1, mostCases);

  // The choice is only noted in the loop and acted on at the end, because tickets refers to the
  // transport's list, which must not change while it is drawn. 0 stands for no choice.
  int64_t chosen = 0;
  const auto [first, end] = cases.Of(tickets.size());
  for (size_t i = first; i < end; ++i) {
    const QzHelpTicket272& ticket = tickets[i];
    const Rect row{r.x, r.y + caseHeight * static_cast<float>(i - first), r.width, 45};
    if (Button(row, '#' + std::to_string(ticket.id) + " · " + QzTextPolicy::Plain(ticket.status),
               !helper.Busy()))
      chosen = ticket.id;
  }
  if (tickets.empty())
    gui::Label({r.x, r.y, r.width, 110},
               LL("Nyomd meg a Frissítést. Az ügylista csak a szerver által igazolt saját ügyeidet mutatja.",
                  "Press Refresh. Only your server-authorised cases are shown."),
               Caption(bodySize, Anchor::UpperLeft));
  if (const int pages = cases.Count(tickets.size()); pages > 1) {
    // Gives the pager the same Button as the rest of the window and draws nothing for the page
    // number.
    static constexpr Pager::Look arrowsOnly{Button, [](const Rect&, std::string_view, int) {}};
    const float half = r.width / 2, y = r.Bottom() - belowCases;
    Pager{.previous = {r.x, y, half - 4, 38},
          .between = {},
          .next = {r.x + half + 4, y, half - 4, 38},
          .look = arrowsOnly}
        .Draw(cases.page, pages);
  }
  if (Button({r.x, r.Bottom() - 52, r.width, 40}, LL("Ügylista frissítése", "Refresh cases"), !helper.Busy()))
    helper.RefreshCases();
  // Any number but 0 was read from a ticket, and tickets come only from a transport, so the
  // pointer is not null here.
  if (chosen != 0) transport->Select(chosen);
}

void HelperPanel::DrawChoices(const Rect& r) {
  // A copy, because HelpChoose272 replaces the reply at once, and the loop would go on over a
  // vector that no longer exists.
  const std::vector<HelpRecord> choices = helper.Reply()->choices;
  for (size_t i = 0; i < choices.size(); ++i)
    if (Button({r.x, r.y + 68 * static_cast<float>(i), r.width, 60}, choices[i]->title))
      helper.HelpChoose272(i);
}

void HelperPanel::DrawSource(const Rect& r) {
  const HelpRecord source = helper.Reply()->source;
  // DrawNpc uses the NPC without testing it, so this check has to come first. The 116 keep the
  // figure 14 above the button, which starts 102 from the bottom; at least 80 remain for
  // scrolling.
  if (guidance.HelpNpc272(*source)) DrawNpc({r.x, r.y, r.width, std::max(80.0f, r.height - 116)});
  const bool settings = source->action == "settings";
  gui::Label({r.x, r.Bottom() - 52, r.width, 44},
             LL("Forrás: ellenőrzött játékútmutató", "Source: verified game guide"),
             Caption(smallSize, Anchor::MiddleLeft));
  if (!Button({r.x, r.Bottom() - 102, r.width, 42}, settings
                                                        ? LL("Mutasd a beállítást", "Show setting")
                                                        : LL("Mutasd az útmutatót", "Open related guide")))
    return;
  // The action can lead away from this window, so the keyboard is closed before it.
  helper.CloseHelpKeyboard272();
  guidance.HelpSourceAction272(*source);
}

void HelperPanel::DrawNpc(const Rect& viewport) {
  const QzHelpRecord272& record = *helper.Reply()->source;
  const QzGuideNpc& npc = *guidance.HelpNpc272(record);
  const bool several = record.npcs.size() > 1;
  const float width = viewport.width - 23;
  // Positions from here on count from the top of the scrolled content, not of the window. The
  // content is 354 high with the button for the next NPC, which ends at 335, and 312 without it,
  // where the last button ends at 290.
  const gui::ScrollView view(viewport, helpSideScroll272, {viewport.width - 19, several ? 354.0f : 312.0f});
  game.support->npcs->DrawFigure(npc, {0, 0, width, 115});
  gui::Label({0, 119, width, 42}, InEnglish() ? npc.nameEn : npc.nameHu,
             Caption(bodySize, Anchor::MiddleLeft));
  gui::Label({0, 166, width, 77}, guidance.HelpNpcLocation272(npc), Caption(14, Anchor::UpperLeft));
  game.support->npcs->GuideNpcButton267(npc, {0, 248, width, 42}, InEnglish());
  // Comes last, since npc was looked up before the change and is used by everything above.
  if (several && Button({0, 300, width, 35}, LL("Másik NPC ›", "Next NPC ›"))) guidance.NextNpc();
}

void HelperPanel::DrawSamples(const Rect& r) {
  const std::string_view samples[] = {LL("Hol fejlődjek?", "Where should I level?"),
                                      LL("Hol van Kloé?", "Where is Kloé?"),
                                      LL("Hogyan állítsam a kamerát?", "How do I adjust the camera?")};
  float y = r.y;
  for (const std::string_view sample : samples) {
    // Takes the same way as a typed question and is answered in a later tick. Answer clears the
    // draft only if it equals the question, so what the player was writing stays.
    if (Button({r.x, y, r.width, 61}, sample)) helper.HelpAsk272(std::string(sample));
    y += 70;
  }
}
