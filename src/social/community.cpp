/*
 * Keeps what one window of player lists needs: the open circle, the search text, the online filter
 * and the chosen key, and derives the rows, status lines and empty-list texts from them. Rows come
 * from the server's latest systems and are rebuilt only when one of these inputs or the matching
 * revision changes. The rows are bare pointers, so the systems they were made from are held beside
 * them. The staff circle is the one that also asks the server for news, through Poll once a frame.
 */
#include "social/community.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double refreshPause = 1;  // s

// The order decides: a running query hides an earlier failure, and a failure hides an earlier
// observation.
std::string_view StaffIsMissing(const QzCommunity226& told) {
  if (told.pending) return LL("Az aktív GM-ek lekérése…", "Checking which GMs are online…");
  if (told.failed)
    return LL("A szerver nem válaszolt. A Frissítéssel újra lekérheted a listát.",
              "The server did not respond. Use Refresh to try again.");
  if (told.supportObserved) return LL("Jelenleg nincs elérhető GM.", "No GMs are online right now.");
  return LL("Kapcsolódás a támogatáshoz…", "Connecting to support…");
}

// The list of characters told so, before the world did.
bool ChosenWithoutGuild(const QzWorldSnapshot& state) {
  // A character that isn't in the list gives false, so missing knowledge never passes for having
  // no guild.
  const auto* own = FindIn(state.characters, state.main->playerId, &QzCharacterSlot::id);
  return own && own->guild.empty();
}

}  // namespace

// Opening the circle that already shows keeps its search and choice, but lets Poll refresh at
// once.
void Community::JumpTab238(Circle next) {
  communityRefreshAt226 = 0;
  if (next == circle) return;
  Forget();
  // Has to follow Forget, which goes back to the friends.
  circle = next;
}

void Community::Forget() {
  circle = Circle::Friends;
  onlineOnly = false;
  searched.clear();
  chosen = -1;
  communityRefreshAt226 = 0;
  shown.reset();
  source = nullptr;
  rows.clear();
}

// Refresh moves the due time on by refreshPause, so the staff are asked for at most once a second.
void Community::Poll() {
  if (circle == Circle::Staff && game.GetEngine().clock.Now() >= communityRefreshAt226 && CanRefresh())
    Refresh();
}

bool Community::CanRefresh() const { return game.systems && game.systems->community226->canRefresh; }

void Community::Refresh() {
  communityRefreshAt226 = game.GetEngine().clock.Now() + refreshPause;
  game.session->SystemAction("community_refresh226", {LowBits(game.state->worldEpoch)});
}

// ---- Who is listed

// Made again only when something has changed.
const People& Community::Rows() {
  if (!game.systems) return rows;
  const bool own = circle == Circle::Friends || circle == Circle::Blocked;
  // Friends and blocked players count their changes apart from the other circles, so news of the
  // guild doesn't rebuild them.
  const int revision = own ? game.systems->social224->revision : game.systems->community226->revision;
  Shown now{circle, revision, searched, onlineOnly};
  if (now == shown) return rows;
  shown = std::move(now);
  // Changes together with the rows: letting the old systems go while rows still point into them
  // would leave those pointers dangling.
  source = game.systems;
  rows = QzSocialPolicy224::Rows(*source, circle, searched, onlineOnly);
  return rows;
}

// Looks the key up anew each time, so a choice survives a rebuild and gives null once a filter or
// the server drops that row.
const QzFriend224* Community::Chosen() {
  const People& all = Rows();
  const auto* found = FindIn(all, chosen, &QzFriend224::key);
  return found ? *found : nullptr;
}

bool Community::CanContact(const QzFriend224& somebody) const {
  return QzCommunityPolicy226::CanContact(*game.systems, circle, somebody);
}

// An online guild member of level 40 reads "Online · Lv 40".
std::string Community::CommunityStatus226(const QzFriend224& somebody) const {
  const std::string online(somebody.online ? LL("Elérhető", "Online") : LL("Nem elérhető", "Offline"));
  if (circle == Circle::Guild) return online + " · Lv " + std::to_string(somebody.level);
  if (circle == Circle::Staff) {
    const std::string status =
        game.systems->community226->stale ? std::string(LL("Frissítésre vár", "Awaiting refresh")) : online;
    // A channel of 0 or less is left out.
    return somebody.channel > 0 ? status + " · CH " + TwoDigits(somebody.channel) : status;
  }
  return !somebody.online && somebody.mobile ? std::string(LL("Mobil állapot", "Mobile status")) : online;
}

// The first reason that fits wins, and a search comes before all others. The online filter is
// reached by friends and blocked players only.
std::string_view Community::Empty238(bool late) const {
  if (!searched.empty()) return LL("Nincs találat erre a névre.", "No names match your search.");
  if (late || !game.systems)
    return LL("A lista még nem érkezett meg. A korábbi neveket megőrizzük.",
              "Waiting for the list. Existing contacts are kept.");
  const QzCommunity226& community = *game.systems->community226;
  if (circle == Circle::Requests) return LL("Nincs függő barátfelkérésed.", "No pending friend requests.");
  if (circle == Circle::Staff) return StaffIsMissing(community);
  if (circle == Circle::Guild) {
    // Belonging to a guild without rows means that no others are known yet. Without a guild id,
    // either source may confirm that there is none.
    if (community.guildId != 0)
      return LL("Másik céhtag még nem látható.", "No other guild members to show yet.");
    return community.guildObserved || ChosenWithoutGuild(*game.state)
               ? LL("Jelenleg nem vagy céhben.", "You are not in a guild.")
               : LL("A céhtagságodról még nem érkezett adat.", "Guild membership has not been reported yet.");
  }
  if (onlineOnly)
    return LL("Most nincs látható online játékos. Válts a Mindenki nézetre.",
              "No online contacts to show. Switch to All.");
  return circle == Circle::Blocked
             ? LL("A tiltólistád üres.", "Your blocked list is empty.")
             : LL("Még nincs megjeleníthető barátod. A játékos nevével küldhetsz felkérést.",
                  "No friends to show yet. Send a request using the player's name.");
}
