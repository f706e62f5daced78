/*
 * Keeps one thread for each peer of the chat document's whispers, with an unread count and the
 * serial of the newest message. Observe takes in each document and moves `seen` forward, so a
 * whisper that later documents repeat counts once. The serials in `last` decide both the order of
 * Peers and which thread gives way when a new one needs room.
 */
#include "session/whisper_inbox.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "session/chat_document.h"

namespace {
constexpr size_t mostThreads = 32, longestName = 24;
constexpr int mostUnread = 256;

bool Same(std::string_view a, std::string_view b) { return LowerCase(a) == LowerCase(b); }
}  // namespace

const QzWhisperInbox::Thread* QzWhisperInbox::Find(std::string_view peer) const {
  return FindIf(threads, [&](const Thread& t) { return Same(t.name, peer); });
}

// The one that has been silent for longest makes room.
QzWhisperInbox::Thread& QzWhisperInbox::With(const std::string& peer) {
  if (const Thread* known = Find(peer)) return threads[static_cast<size_t>(known - threads.data())];
  if (threads.size() >= mostThreads) threads.erase(std::ranges::min_element(threads, {}, &Thread::last));
  return threads.emplace_back(Thread{.name = peer});
}

bool QzWhisperInbox::Observe(const QzChat& chat, std::string_view shown) {
  if (chat.sessionId != session) {
    Reset();
    session = chat.sessionId;
  }
  std::vector<const QzWhisper*> fresh;
  for (const QzWhisper& whisper : chat.whispers)
    if (whisper.serial > seen) fresh.push_back(&whisper);
  // The check for doubles needs equal serials side by side, and `seen` must end at the highest
  // one.
  std::ranges::stable_sort(fresh, {}, &QzWhisper::serial);
  bool came = false;
  for (const QzWhisper* whisper : fresh) {
    if (whisper->serial == seen) continue;  // it is listed twice
    seen = whisper->serial;
    // `seen` has moved on already, so a whisper with an unusable name is passed over for good.
    if (whisper->peer.empty() || Utf16Length(whisper->peer) > longestName) continue;
    Thread& thread = With(whisper->peer);
    thread.last = whisper->serial;
    // An outgoing whisper moves its thread up through `last` but adds nothing unread.
    if (whisper->direction != "incoming" || Same(whisper->peer, shown)) continue;
    thread.unread = std::min(thread.unread + 1, mostUnread);
    lastIncoming = whisper->peer;
    came = true;
  }
  Read(shown);
  return came;
}

void QzWhisperInbox::Read(std::string_view peer) {
  for (Thread& thread : threads)
    if (Same(thread.name, peer)) thread.unread = 0;
}

void QzWhisperInbox::Ensure(const std::string& peer) {
  // With a `last` of 0 the empty thread would be the first to make room for another; with `seen`
  // it counts as recent.
  if (!Find(peer)) With(peer).last = seen;
}

void QzWhisperInbox::Close(std::string_view peer) {
  std::erase_if(threads, [peer](const Thread& thread) { return Same(thread.name, peer); });
}

std::vector<std::string> QzWhisperInbox::Peers() const {
  std::vector<Thread> sorted = threads;
  std::ranges::stable_sort(sorted, std::greater(), &Thread::last);
  std::vector<std::string> peers;
  for (Thread& thread : sorted) peers.push_back(std::move(thread.name));
  return peers;
}

std::string QzWhisperInbox::FirstUnread() const {
  for (std::string& name : Peers())
    if (Count(name) > 0) return std::move(name);
  return {};
}

int QzWhisperInbox::Count(std::string_view peer) const {
  const Thread* thread = Find(peer);
  return thread ? thread->unread : 0;
}
