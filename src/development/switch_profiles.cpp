/*
 * Keeps named switcher plans in one checksummed file with a backup beside it. Read gives a
 * document together with a token for the file's bytes; Add and Delete make changed copies; Commit
 * writes such a copy only if the token still fits. A commit writes a pending file, puts it in
 * place and reads it back before reporting success. One mutex covers all paths, so reads and
 * commits within the process don't interleave.
 */
#include "development/switch_profiles.h"

#include <algorithm>
#include <filesystem>
#include <mutex>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/encoding.h"
#include "engine/device/files.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

using Document = QzSwitchProfilesV161::Document;
using Found = QzSwitchProfilesV161::Found;
namespace fs = std::filesystem;

constexpr int schema = 1;
const std::string backupEnding = ".bak", damagedEnding = ".damaged", pendingEnding = ".pending-";

// The document travels as text inside the envelope, so the hash covers its exact bytes and can be
// checked before they are parsed.
struct QzSwitchProfileEnvelopeV161 {
  int schema = 0;
  std::string payload;  // a document
  std::string sha256;   // of the payload
};

// It isn't recursive: Commit, which holds it already, must call ReadNow and not Read.
std::mutex gate;  // held for a whole read or commit

struct Decoded {
  std::string error;  // empty: none
  Document document;
};

Decoded Decode(const std::string& bytes) try {
  const auto envelope = IsUtf8(bytes) ? ReadRecord<QzSwitchProfileEnvelopeV161>(bytes) : std::nullopt;
  if (!envelope) return {"corrupt", {}};
  // A newer schema is told apart from damage, because ReadNow treats the two differently.
  if (envelope->schema > schema) return {"version", {}};
  if (envelope->schema != schema || Sha256(envelope->payload) != envelope->sha256) return {"corrupt", {}};
  auto document = ReadRecord<Document>(envelope->payload);
  if (!document || document->schema != schema) return {"version", {}};
  if (!QzSwitchProfilesV161::IsDocument(*document)) return {"corrupt", {}};
  return {"", std::move(*document)};
} catch (const FormatError&) {
  return {"corrupt", {}};
}

// None: it is larger than any of them.
std::optional<std::string> ReadSmall(const std::string& path) {
  // The size is looked at first, so that a huge file is never loaded into memory.
  if (fs::file_size(path) > QzSwitchProfilesV161::MaxBytes) return {};
  return ReadFile(path);
}

Found ReadNow(const std::string& path) {
  // These stand if something throws before they are replaced: not usable, with a storage error.
  Found found{.token = "absent", .error = "storage"};
  try {
    const bool exists = fs::exists(path);
    if (exists) {
      const auto bytes = ReadSmall(path);
      if (!bytes) {
        found.error = "oversize";
        return found;
      }
      // Hashed before decoding, so a damaged file has a token as well and Commit can tell whether
      // it is still the same one.
      found.token = Sha256(*bytes);
      Decoded decoded = Decode(*bytes);
      found.usable = decoded.error.empty();
      found.error = decoded.error;
      found.document = std::move(decoded.document);
      // A file of another version ends the search here; otherwise an older backup would pass for
      // the newest state and the next commit would replace the file.
      if (found.usable || found.error == "version") return found;
    }
    // Reached when the file is damaged or missing. The token remains that of the main file, or
    // "absent", as this is what Commit compares.
    if (fs::exists(path + backupEnding)) {
      const auto bytes = ReadSmall(path + backupEnding);
      Decoded decoded = bytes ? Decode(*bytes) : Decoded{"oversize", {}};
      if (decoded.error.empty()) {
        found.usable = found.recovered = true;
        found.error = "recovered";
        found.document = std::move(decoded.document);
        return found;
      }
    }
    // With no file and no good backup one starts from an empty document. A damaged file without a
    // good backup stays unusable, and Commit refuses it.
    if (!exists) {
      found.usable = true;
      found.error.clear();
      found.document.schema = schema;
    }
  } catch (const std::exception& failure) {
    LogWarning("QZ_SWITCH161_READ_FAILED " + KindOf(failure));
  }
  return found;
}

// What a crash has left of files that were being written.
void RemovePending(const fs::path& path) {
  // Runs under the mutex and before the new pending file is written, so it can't take away the one
  // in use.
  const std::string begins = path.filename().string() + pendingEnding;
  std::error_code kept;  // the next time, then
  for (const auto& entry : fs::directory_iterator(path.parent_path(), kept))
    if (entry.path().filename().string().starts_with(begins)) fs::remove(entry.path(), kept);
}

void Replace(const std::string& path, const std::string& pending, const Found& now) {
  // In the usual case the old file becomes the backup. After a recovery the old file is the
  // damaged one, so it is copied aside and the backup is left alone.
  if (!now.recovered) return ReplaceFile(path, pending, path + backupEnding);
  if (fs::exists(path)) CopyToNewFile(path, path + damagedEnding);
  ReplaceFile(path, pending);  // the backup stays the good one
}

}  // namespace

std::optional<std::string> QzSwitchProfilesV161::Name(std::string_view raw) {
  const std::string_view name = Trim(raw);
  if (name.empty() || !IsUtf8(name) || IsLonger(name, longestName)) return {};
  // Goes by whole characters, not bytes, and refuses invisible ones, such as line breaks or
  // direction marks, that would garble a list of names. UTF-8 was checked above.
  for (std::string_view rest = name; !rest.empty();)
    if (const char32_t character = TakeCharacter(rest); IsControl(character) || IsFormat(character))
      return {};
  return std::string(name);
}

bool QzSwitchProfilesV161::Goals(const SwitchTargets& goals) {
  using Policy = QzSwitchPolicyV160;
  return Policy::IsPlan(goals) && std::ranges::all_of(goals, [](const QzSwitchTarget& goal) {
           // Type and value are either both 0 or both set. Limits of a particular item aren't
           // looked at here; QzSwitchPolicyV160::Plan does that.
           return goal.type >= 0 && goal.type < Policy::mostTypes && goal.value >= 0 &&
                  goal.value <= Policy::greatestValue && (goal.type == 0) == (goal.value == 0);
         });
}

bool QzSwitchProfilesV161::IsDocument(const Document& document) {
  if (document.schema != schema || document.profiles.size() > MaxProfiles) return false;
  std::vector<bool> used(MaxProfiles);
  return std::ranges::all_of(document.profiles, [&](const QzNamedSwitchProfileV161& profile) {
    // The range must be checked before the id serves as an index into `used`, which finds
    // duplicates.
    if (profile.id < 0 || profile.id >= static_cast<int>(MaxProfiles)) return false;
    if (used[static_cast<size_t>(profile.id)]) return false;
    used[static_cast<size_t>(profile.id)] = true;
    // A stored name must already be trimmed: " a" fails, since Name gives "a". Two profiles may
    // share a name; only ids are unique.
    return Name(profile.name) == profile.name && Goals(profile.goals);
  });
}

std::optional<Document> QzSwitchProfilesV161::Add(const Document& document, std::string_view raw,
                                                  const SwitchTargets& goals) {
  const auto name = Name(raw);
  if (!IsDocument(document) || document.profiles.size() >= MaxProfiles || !name || !Goals(goals)) return {};
  // Takes the lowest free id: with 0, 1 and 3 in use it is 2. Fewer than MaxProfiles are in use,
  // so the search ends within the range.
  int id = 0;
  const auto used = [&] {
    return std::ranges::any_of(document.profiles, [&](const auto& profile) { return profile.id == id; });
  };
  while (used()) ++id;
  Document changed = document;
  changed.profiles.push_back({id, *name, goals});
  return changed;
}

std::optional<Document> QzSwitchProfilesV161::Delete(const Document& document, int id) {
  if (!IsDocument(document)) return {};
  Document changed = document;
  // An unknown id gives none rather than an unchanged copy.
  if (std::erase_if(changed.profiles, [&](const auto& profile) { return profile.id == id; }) == 0) return {};
  return changed;
}

Found QzSwitchProfilesV161::Read(const std::string& path) {
  const std::lock_guard lock(gate);
  return ReadNow(path);
}

std::optional<Found> QzSwitchProfilesV161::Commit(const std::string& path, const Found& observed,
                                                  const Document& document) {
  if (!observed.usable || !IsDocument(document)) return {};
  const std::lock_guard lock(gate);
  const std::string pending = path + pendingEnding + RandomId();
  std::optional<Found> accepted;
  try {
    const Found now = ReadNow(path);
    // Compared under the mutex, just before writing. If the file has changed since it was
    // observed, nothing is written and the caller has to read again.
    if (!now.usable || now.token != observed.token) return {};
    const std::string payload = WriteRecord(document),
                      bytes = WriteRecord(QzSwitchProfileEnvelopeV161{schema, payload, Sha256(payload)});
    // ReadNow would reject a larger file as oversize, so it must not be written in the first
    // place.
    if (bytes.size() > MaxBytes) return {};
    // Made absolute, because a bare file name has no parent folder to create or to search.
    fs::create_directories(fs::absolute(path).parent_path());
    RemovePending(fs::absolute(path));
    WriteNewFile(pending, bytes);
    Replace(path, pending, now);
    accepted = ReadNow(path);
    // A result that came from the backup means that the new file itself didn't decode, which
    // counts as not saved.
    if (!accepted->usable || accepted->recovered || WriteRecord(accepted->document) != payload)
      accepted.reset();
  } catch (const std::exception& failure) {
    LogWarning("QZ_SWITCH161_NOT_SAVED " + KindOf(failure));
  }
  std::error_code gone;
  // Clears the pending file if a step after its writing failed; that there is none is no error.
  fs::remove(pending, gone);
  return accepted;
}
