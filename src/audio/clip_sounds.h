#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class ClipPlayer;

// What the clips of figures sound like: each sound at a moment of its clip.

struct ClipSoundCue {
  float time = 0;  // s into the clip
  std::string path;
  bool character = false;  // a voice, which isn't to be heard again at once
};
struct ClipSoundProfile {
  int kind = 0, id = 0;  // whose clip it is
  std::string clip;
  bool loop = false;
  std::vector<ClipSoundCue> cues;  // by time
};

// The profiles of one document, found by whose clip it is.
class ClipSoundTable {
 public:
  // What a document has to fulfil. Else a FormatError says what is wrong.
  struct Rules {
    std::string name, twice;  // how its texts begin; the one for what it names twice
    int schema;
    size_t mostProfiles, mostCues;
    float latestCue;     // s
    bool loops = false;  // all of them do
    bool (*profile)(const ClipSoundProfile& profile);
    bool (*path)(std::string_view path);
  };
  ClipSoundTable(const std::string& document, const Rules& rules);

  // Those of another table are added, or take the place of one without sounds.
  void Add(ClipSoundTable&& more, const Rules& rules);

  const ClipSoundProfile* TryFind(int kind, int id, std::string_view clip) const;
  size_t Count() const { return count; }

 private:
  using Clips = std::map<std::string, ClipSoundProfile, std::less<>>;
  std::unordered_map<int64_t, Clips> profiles;  // by kind and id
  size_t count = 0;
};

// Follows the clips of actors, and tells which sounds each has passed since the frame before.
class ClipSoundCursors {
 public:
  // What is `late` isn't heard any more, and after a `gap` nothing is made up for. Both s.
  struct Limits {
    double late, gap;
  };
  explicit ClipSoundCursors(const Limits& limits) : limits(limits) {}

  // In order; the last four at most.
  std::vector<const ClipSoundCue*> Collect(int64_t actor, const ClipSoundProfile* profile,
                                           const ClipPlayer& playback);
  void EndFrame();  // who wasn't asked for begins anew
  void Reset() { cursors.clear(); }

 private:
  struct Cursor {
    const ClipSoundProfile* profile = nullptr;
    int revision = 0;           // of the playback
    double total = 0, now = 0;  // s: into the clip with all its rounds, and by the clock
    bool asked = true;          // in this frame
  };
  const Limits limits;
  std::unordered_map<int64_t, Cursor> cursors;
};

// Keeps a sound from being heard again at once.
class SoundFrequency {
 public:
  bool Accept(const std::string& path, double now);
  void Reset() { recent.clear(); }

 private:
  std::unordered_map<std::string, double> recent;  // s; when it was heard last
};
