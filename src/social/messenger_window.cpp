/*
 * Draws the messenger anew in each GUI pass, with tabs on top, the list of the shown circle on the
 * left and the chosen person on the right, and handles taps in the same calls. Community keeps the
 * shown circle, the search text and the chosen key, Friends sends what changes a list, and one
 * ChatEditor serves both text fields. A change of page goes through JumpTab238, which drops what
 * belonged to the old one. Taps on list rows are only noted while the list is drawn and acted on
 * afterwards.
 */
#include "social/messenger_window.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "social/chat_editor.h"
#include "social/community_art.h"
#include "social/friends.h"
#include "social/messenger_layout.h"
#include "social/social.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

using Wish = Friends::Wish;

constexpr double doubleTap = 0.44;  // s
constexpr int longestSearch = 32;

constexpr LinearColor ground{0.006f, 0.015f, 0.025f, 0.995f}, contactGround{0.016f, 0.029f, 0.042f, 0.99f},
    tabGround{0.019f, 0.034f, 0.048f}, chosenTab{0.091f, 0.067f, 0.042f}, row{0.065f, 0.11f, 0.14f},
    chosenRow{0.12f, 0.165f, 0.16f}, edge{0.56f, 0.37f, 0.16f, 0.8f}, besideIcon{0.38f, 0.26f, 0.13f, 0.7f};
constexpr Color green{0.48f, 0.83f, 0.65f}, status{0.82f, 0.87f, 0.9f};

std::string_view TabName238(Circle circle) {
  switch (circle) {
    case Circle::Friends:
      return LL("Barátok", "Friends");
    case Circle::Blocked:
      return LL("Tiltólista", "Blocked");
    case Circle::Guild:
      return LL("Céh", "Guild");
    case Circle::Staff:
      return LL("Támogatás", "Support");
    case Circle::Requests:
      break;
  }
  // Requests leaves the switch by its break, so this return also gives the function a result for a
  // value that no case names.
  return LL("Felkérések", "Requests");
}

std::string_view Hint(Circle circle) {
  switch (circle) {
    case Circle::Staff:
      return LL("Az online GM-et itt közvetlenül eléred privát üzenetben.",
                "Select an online GM to send a private message.");
    case Circle::Requests:
      return LL("Minden felkérésről külön dönthetsz a bal oldalon.",
                "Accept or decline individual requests on the left.");
    case Circle::Guild:
      return LL("Válassz egy céhtagot a beszélgetéshez.", "Select a guild member to message.");
    default:
      return LL("Érints meg egy nevet a listában, vagy adj hozzá játékost lent.",
                "Select a name in your list or add a player below.");
  }
}

// Players are added to these, and taken off.
bool IsOwnList(Circle circle) { return circle == Circle::Friends || circle == Circle::Blocked; }

// Marks only two opposite corners, top left and bottom right, with strokes 14 wide and 11 high,
// one hairline thick.
void Edge238(const Rect& r) {
  const float hair = Hairline();
  Fill({r.x, r.y, 14, hair}, edge);
  Fill({r.x, r.y, hair, 11}, edge);
  Fill({r.Right() - 14, r.Bottom() - hair, 14, hair}, edge);
  Fill({r.Right() - hair, r.Bottom() - 11, hair, 11}, edge);
}

bool Action238(const Rect& r, std::string_view caption, std::string_view icon, bool can) {
  // The button gets an empty caption because text and icon are laid over it: the icon takes 8 to
  // 36, the text starts at 43. The press is returned only after both are drawn.
  const bool pressed = MallButtonV155(r, {}, can);
  Txt238({r.x + 43, r.y, r.width - 49, r.height}, caption, 16, can ? paper238 : faded238);
  gui::Picture({r.x + 8, r.Center().y - 14, 28, 28}, Tex238(icon), gui::Fit::Inside);
  return pressed;
}

// Brushed metal, lit from above.
std::unique_ptr<Texture> BrushedMetal() {
  constexpr int width = 96, height = 24;
  auto texture = std::make_unique<Texture>(width, height, TextureOptions{.wrap = Wrap::Clamp},
                                           "Messenger brushed midnight");
  const std::span<Color32> pixels = texture->Write();
  for (int i = 0; i < height; ++i)
    for (int j = 0; j < width; ++j) {
      // Both run from 0 to 1, and the last row is the upper edge. The seventh power keeps the
      // light there: halfway up, at row 12, top is about 0.002, in row 23 it is 0.2.
      const float up = static_cast<float>(i) / (height - 1), along = static_cast<float>(j) / (width - 1);
      const float top = 0.2f * std::pow(up, 7.0f);
      // The gleam is brightest at 0.14 of the width and falls off to both sides, reaching 0 at
      // about 0.81. In the lowest row it has 0.3 of its full strength.
      const float gleam = std::max(0.0f, 1 - 1.5f * std::abs(along - 0.14f)) * (0.3f + 0.7f * up);
      pixels[size_t(i * width + j)] =
          ToColor32({0.033f + 0.14f * gleam + 0.07f * top, 0.057f + 0.15f * gleam + 0.065f * top,
                     0.082f + 0.14f * gleam + 0.055f * top});
    }
  texture->ReleasePixels();
  return texture;
}

}  // namespace

MessengerWindow::MessengerWindow(QzMorvGame& game, Friends& friends, ChatEditor& editor)
    : game(game), friends(friends), editor(editor), community(game) {}
// Defined here and not in the header, where Texture is only declared: the unique_ptr needs the
// whole type to delete it.
MessengerWindow::~MessengerWindow() = default;

// The callbacks capture this, so the window has to outlive the row. Bounds are computed at each
// call and follow the safe area. When the panel goes, an unconfirmed review goes with it, so it
// can't be confirmed later out of its context.
PanelRow MessengerWindow::Row() {
  return {.names = {panel},
          .draw = [this] { MessengerGUI238(); },
          .ownWindow = true,
          .bounds = [] { return QzMessenger238::Frame(SafeCanvas()); },
          .opened = [this](std::string_view requested) { Open(requested); },
          .gone = [this] { friends.DropReview(); }};
}

void MessengerWindow::Open(std::string_view requested) {
  // Other names by which the panel can be asked for, each with its page. The panel's own Hungarian
  // name isn't among them, so opening it by that name keeps the page that showed last.
  constexpr std::pair<std::string_view, Circle> pages[] = {
      {"Céh", Circle::Guild},      {"Guild", Circle::Guild},     {"Támogatás", Circle::Staff},
      {"Support", Circle::Staff},  {"Friends", Circle::Friends}, {"Messenger", Circle::Friends},
      {requests, Circle::Requests}};
  for (const auto& [alias, page] : pages)
    if (alias == requested) JumpTab238(page);
}

void MessengerWindow::JumpTab238(Circle next) {
  // Only a real change resets anything: a tap on the tab that already shows keeps the scroll
  // position, the open editor and the review. Clearing tapped keeps a tap on the old page from
  // counting as the first half of a double tap on the new one.
  if (next != community.Shows()) {
    editor.CloseChatEditorV182();
    friends.DropReview();
    tapped = -1;
    list = {};
  }
  community.JumpTab238(next);
}

void MessengerWindow::Poll() {
  if (game.panel == panel) community.Poll();
}

void MessengerWindow::ForgetWorld() {
  community.Forget();
  // A key from the old world must not pair with the first tap in the next one.
  tapped = -1;
}

// ---- The window

void MessengerWindow::Sheen238(const Rect& r) {
  // The texture is made at the first repaint and then kept, so passes that only handle input
  // neither build nor draw it.
  if (!gui::Repainting()) return;
  if (!sheen) sheen = BrushedMetal();
  gui::Picture(r, sheen.get());
}

void MessengerWindow::MessengerGUI238() {
  const Rect safe = SafeCanvas(), f = QzMessenger238::Frame(safe);
  Fill(f, ground);
  Sheen238({f.x, f.y, f.width, 60});
  Fill({f.x + 12, f.y, f.width - 24, 2}, LinearColor::Seen(gold238));
  if (Texture* logo = PcLogoV139()) gui::Picture({f.x + 15, f.y + 7, 48, 48}, logo, gui::Fit::Inside);
  Txt238({f.x + 75, f.y + 4, f.width - 175, 37}, LL("Közösség", "Messenger"), 26, paper238);
  Txt238({f.x + 76, f.y + 38, f.width - 176, 23}, LL("HALVANOR   /   BARÁTLISTA", "HALVANOR   /   CONTACTS"),
         13, gold238);
  // Closing ends the pass here, so the same press can't also reach a tab, a row or a button below.
  if (PcWindowCloseButton(f)) {
    TryCloseJourneyPanel();
    return;
  }
  for (int i = 0; i < QzMessenger238::tabs; ++i) DrawTab238(i, QzMessenger238::Tab(i, safe));
  List238(QzMessenger238::Left(safe));
  Details238(QzMessenger238::Right(safe));
}

void MessengerWindow::DrawTab238(int index, const Rect& r) {
  // The index also picks the tab's place in the layout, so TabOrder must have at least
  // QzMessenger238::tabs entries.
  const Circle tab = QzCommunityPolicy226::TabOrder[index];
  const bool selected = tab == community.Shows();
  Tile238(r, selected ? chosenTab : tabGround);
  if (selected) {
    Edge238(r);
    Fill({r.x, r.Bottom() - 3, r.width, 3}, LinearColor::Seen(gold238));
  }
  DrawCircleIcon(tab, tab == Circle::Requests ? Rect{r.x + 12, r.Center().y - 13, 26, 26}
                                              : Rect{r.x + 9, r.Center().y - 15, 35, 29});
  std::string caption(TabName238(tab));
  // The number is of those that Friends still counts as waiting, not of all in the document. With
  // none the caption stays bare.
  if (tab == Circle::Requests)
    if (const size_t waiting = friends.Invites().size()) caption += Phrase(" ({})", waiting);
  Txt238({r.x + 48, r.y, r.width - 52, r.height}, caption, 17, selected ? gold238 : paper238);
  if (!PanelGestureBlocksClick() && UiHitAreaV158(r, TabName238(tab))) JumpTab238(tab);
}

void MessengerWindow::List238(const Rect& a) {
  Tile238(a, navy238);
  Sheen238({a.x, a.y, a.width, 34});
  Edge238(a);
  Txt238({a.x + 12, a.y + 3, a.width - 24, 29}, UpperCase(TabName238(community.Shows())), 15, gold238);
  // Requests have no search and no online filter, so their list starts at 46 instead of 97, where
  // the filter row would be.
  if (community.Shows() == Circle::Requests)
    return SocialInvites224({a.x + 8, a.y + 46, a.width - 16, a.height - 54});
  // The filters come before the people, so that the rows are asked for after a press here has
  // changed the search or the online filter.
  DrawFilters(a);
  DrawPeople({a.x + 8, a.y + 97, a.width - 16, a.height - 105});
}

void MessengerWindow::DrawFilters(const Rect& a) {
  const float y = a.y + 41;
  // The field ends 4 before the clearing button: 163 is the left margin of 12, the 147 from that
  // button to the right edge and the gap.
  if (Input({a.x + 12, y, a.width - 163, 44}, Field::Search)) Write(Field::Search);
  if (MallButtonV155({a.Right() - 147, y, 44, 44}, "×")) {
    // The editor is closed before the text that it edits is emptied. The list starts anew because
    // its old scroll position belonged to other rows.
    editor.CloseChatEditorV182();
    community.searched.clear();
    list = {};
  }
  // Only these two pages can be narrowed to who is online. On the others the button is still
  // drawn, but disabled.
  const bool filters = community.Shows() == Circle::Friends || community.Shows() == Circle::Guild;
  if (MallButtonV155({a.Right() - 98, y, 88, 44},
                     community.onlineOnly ? "Online ✓"
                     : filters            ? LL("Mindenki", "All")
                                          : LL("Összes", "All"),
                     filters)) {
    community.onlineOnly = !community.onlineOnly;
    list = {};
  }
}

void MessengerWindow::DrawPeople(const Rect& area) {
  const People& people = community.Rows();
  if (people.empty()) return EmptyCard238(area);
  // The row is noted here and handled after Draw, because Tap changes the chosen key that
  // DrawPerson compares and may open a conversation while rows are still being drawn.
  const QzFriend224* pressed = nullptr;
  list.Draw(
      area,
      {.count = people.size(), .height = 56, .gap = 4, .idOf = [&](size_t i) { return people[i]->key; }},
      [&](size_t i, const Rect& r) {
        DrawPerson(*people[i], r);
        if (!PanelGestureBlocksClick() && UiHitAreaV158(r, people[i]->name)) pressed = people[i];
      });
  if (pressed) Tap(*pressed);
}

void MessengerWindow::DrawPerson(const QzFriend224& somebody, const Rect& r) {
  if (!gui::Repainting()) return;
  // Compared by key and not by position, so the mark stays with the person when rows are filtered
  // or change order.
  const bool selected = somebody.key == community.chosen;
  Tile238(r, selected ? chosenRow : row);
  if (selected) Fill({r.x, r.y, 3, r.height}, LinearColor::Seen(gold238));
  Round({r.x + 16, r.y + 24, 8, 8}, LinearColor::Seen(somebody.online ? green : faded238));
  // Plain is applied for display only; Tap passes the name on as it was received.
  Txt238({r.x + 36, r.y + 2, r.width - 53, 29}, QzTextPolicy::Plain(somebody.name), 19, paper238);
  Txt238({r.x + 36, r.y + 29, r.width - 48, 23}, community.CommunityStatus226(somebody), 14, status);
}

// The second tap on the same one opens the conversation.
void MessengerWindow::Tap(const QzFriend224& somebody) {
  const double now = game.GetEngine().clock.Now();
  // Must be worked out before the next lines overwrite the last tap. After a tap at 10.00 s, one
  // on the same row at 10.40 opens the conversation, while one at 10.50 only starts a new pair.
  const bool again = somebody.key == tapped && now < tappedAt + doubleTap;
  community.chosen = tapped = somebody.key;
  tappedAt = now;
  // Somebody who can't be contacted is still chosen, so the details beside the list show them.
  if (again && community.CanContact(somebody)) game.social->whispers.Talk(somebody.name);
}

void MessengerWindow::SocialInvites224(const Rect& area) {
  // The card stands for no document or one without invitations. If the document has some but none
  // of them waits any more, the line of text below is shown instead.
  if (!game.systems || game.systems->social224->invites.empty()) return EmptyCard238(area);
  const Rect inside{area.x + 10, area.y + 10, area.width - 20, area.height - 20};
  const auto waiting = friends.Invites();
  if (waiting.empty())
    return Txt238({inside.x + 16, inside.y + 18, inside.width - 38, 100},
                  LL("Nincs függő barátfelkérés.", "No pending friend requests."), 18, communityHint);
  // Asked once for the whole list, so that the buttons of all rows agree within a pass.
  const bool free = friends.SocialCanSend224();
  // The answer is sent after the drawing, since the list still reads the waiting invitations until
  // then.
  const QzFriendInvite224* answered = nullptr;
  bool yes = false;
  list.Draw(inside,
            {.count = waiting.size(),
             .height = 122,
             .gap = 8,
             .idOf = [&](size_t i) { return int64_t(waiting[i]->serial); }},
            [&](size_t i, const Rect& r) {
              Txt238({r.x + 12, r.y + 4, r.width - 26, 39}, QzTextPolicy::Plain(waiting[i]->name), 20,
                     communityText);
              Txt238({r.x + 12, r.y + 42, r.width - 26, 25},
                     LL("Szeretne a barátai közé felvenni.", "Would like to add you as a friend."), 13,
                     communityHint);
              // With an inside width of 300 each button is 120 wide: accepting takes 12 to 132,
              // declining 142 to 262, and 38 stay free on the right.
              const float width = (inside.width - 60) / 2;
              for (const bool answer : {true, false})
                if (MallButtonV155({r.x + (answer ? 12 : 22 + width), r.y + 75, width, 40},
                                   answer ? LL("Elfogadom", "Accept") : LL("Elutasítom", "Decline"), free)) {
                  answered = waiting[i];
                  yes = answer;
                }
            });
  if (answered) friends.AnswerSocialInvite224(*answered, yes);
}

void MessengerWindow::EmptyCard238(const Rect& v) {
  // The card hangs at 22% of the height within limits: a height of 200 puts it 44 down, 400 would
  // give 88 and is held at 75, and 40 is raised to 12.
  const float x = v.Center().x, y = v.y + std::clamp(v.height * 0.22f, 12.0f, 75.0f);
  Sheen238({x - 27, y, 54, 46});
  Edge238({x - 27, y, 54, 46});
  DrawCircleIcon(community.Shows(), {x - 18, y + 8, 36, 30});
  Fill({x - 91, y + 22, 55, Hairline()}, besideIcon);
  Fill({x + 36, y + 22, 55, Hairline()}, besideIcon);
  // The failure is passed on so that a list which couldn't be read need not be described like one
  // that is really empty.
  Txt238({v.x + 16, y + 55, v.width - 32, 96}, community.Empty238(friends.ReadFailed()), 17, faded238,
         Anchor::UpperCenter);
}

// ---- Beside the list

void MessengerWindow::Details238(const Rect& a) {
  Tile238(a, contactGround);
  Sheen238({a.x, a.y, a.width, 34});
  Edge238(a);
  // Null when nobody is chosen. The heading then names the page and the text below gives its hint,
  // and everything further down has to allow for that.
  const QzFriend224* contact = community.Chosen();
  const Rect r{a.x + 16, a.y + 9, a.width - 57, a.height - 18};
  Txt238({r.x + 4, a.y + 3, r.width - 8, 29}, LL("KAPCSOLAT", "CONTACT"), 15, gold238);
  Txt238({r.x + 4, r.y + 36, r.width - 8, 40},
         contact ? QzTextPolicy::Plain(contact->name) : std::string(TabName238(community.Shows())), 23,
         paper238);
  Txt238({r.x + 4, r.y + 80, r.width - 8, 55},
         contact ? community.CommunityStatus226(*contact) : std::string(Hint(community.Shows())), 16,
         faded238);
  if (community.Shows() == Circle::Requests) return;
  // Without a contact the button is disabled, and the dereference below relies on a disabled
  // button not reporting a press.
  if (Action238({r.x, r.y + 145, r.width, 47},
                community.Shows() == Circle::Staff ? LL("Üzenet a GM-nek", "Message GM")
                                                   : LL("Privát üzenet", "Whisper"),
                "whisper_0", contact && community.CanContact(*contact)))
    return game.social->whispers.Talk(contact->name);
  if (community.Shows() == Circle::Staff) return RefreshButton({r.x, r.y + 202, r.width, 47});
  // The guild's page ends here, since its members are neither added nor removed by this window.
  // What follows deals only with friends and blocked players.
  if (!IsOwnList(community.Shows())) return;
  const bool isFriend = community.Shows() == Circle::Friends;
  // Without a contact this button isn't drawn at all, and the name entry moves up from 256 to 207
  // to take its place.
  if (contact &&
      Action238({r.x, r.y + 200, r.width, 45},
                isFriend ? LL("Barát eltávolítása…", "Remove friend…") : LL("Tiltás feloldása…", "Unblock…"),
                "remove_0", friends.SocialCanSend224()))
    return friends.Remove(*contact, isFriend ? Wish::Unfriend : Wish::Unblock);
  DrawNameEntry({r.x, r.y + (contact ? 256 : 207), r.width, 126});
}

void MessengerWindow::RefreshButton(const Rect& r) {
  // The document may be absent, so it is tested first. The pending flag only selects the caption;
  // whether the button works is decided by CanRefresh.
  const bool asks = game.systems && game.systems->community226->pending;
  if (Action238(
          r, asks ? LL("Lekérés folyamatban…", "Refreshing…") : LL("GM-lista frissítése", "Refresh GM list"),
          "search_btn_0", community.CanRefresh()))
    community.Refresh();
}

void MessengerWindow::DrawNameEntry(const Rect& r) {
  Txt238({r.x + 2, r.y, r.width - 4, 25}, LL("Játékos neve", "Player name"), 15, gold238);
  if (Input({r.x, r.y + 30, r.width, 44}, Field::Name)) Write(Field::Name);
  const bool isFriend = community.Shows() == Circle::Friends;
  // A name of nothing but blanks can't be sent, and the button also rests while the server takes
  // no such request.
  if (!Action238({r.x, r.y + 80, r.width, 46},
                 isFriend ? LL("Barátfelkérés küldése", "Send friend request")
                          : LL("Játékos tiltása…", "Block player…"),
                 isFriend ? "add_friend_0" : "block_0",
                 friends.SocialCanSend224() && !IsBlank(friends.socialName224)))
    return;
  editor.CloseChatEditorV182();
  // The name isn't passed along: Friends takes it from socialName224, the string that the field
  // edits on both pages.
  friends.RequestSocialName224(isFriend ? Wish::Befriend : Wish::Block);
}

// ---- What the player types

bool MessengerWindow::Input(const Rect& r, Field of) {
  // Both tests are needed: the field keeps its value after the editor has closed, and Editing
  // alone doesn't tell which of the two fields is meant.
  const bool typing = editor.Editing() && field == of;
  return of == Field::Search
             ? ChatInput(r, community.searched, LL("Keresés a listában…", "Search the list…"), typing)
             : ChatInput(r, friends.socialName224, LL("Játékos neve…", "Player name…"), typing);
}

void MessengerWindow::Write(Field wanted) {
  const bool search = wanted == Field::Search;
  // The callbacks below use the member string that this refers to, so they stay valid after Write
  // returns, as long as community and friends exist.
  std::string& text = search ? community.searched : friends.socialName224;
  editor.OpenChatEditorV182({.hint = std::string(search ? LL("Barát keresése", "Find a friend")
                                                        : LL("Játékos neve", "Player name")),
                             .longest = search ? longestSearch : int(QzSocialPolicy224::longestName),
                             .name = true,
                             .shows = [this] { return game.panel == panel; },
                             .get = [&text] { return text; },
                             .put = [&text](std::string typed) { text = std::move(typed); }});
  field = wanted;
}
