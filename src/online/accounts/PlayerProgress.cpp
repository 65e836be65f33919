// PlayerProgress.cpp: packs the player's progress, and puts a packed one in place.
#include "online/accounts/PlayerProgress.h"

#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/files/Compression.h"
#include "engine/files/PreferencesCopy.h"
#include "framework/core/PlayerPreference.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "player/levels/LevelUnlockData.h"

// Turns the progress into one text and back: Json, then gzip, then Base64, behind a format number
// and a space. Unpack undoes these steps in reverse, and a step that fails leaves nothing for the
// next. PutInPlace then writes events, records and preferences, in that order.
FIELDS_OF(PlayerProgress, records, preferences, events)

// This number stands before the packed text. Raise it when older games can't take over a progress any more.
static constexpr int FORMAT = 1;
static constexpr size_t MOST_BYTES = 16 * 1024 * 1024;  // of an unpacked progress

PlayerProgress PlayerProgress::Now() {
  // Must run before SavedRecords::OfPlayer() reads the records, or the copy would lack what this
  // saves.
  LevelUnlockData::I->Save();
  PlayerProgress now{SavedRecords::OfPlayer(), Preferences::Copy(PlayerPreference::Names()), {}};
  for (const BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) {
    std::string id = DynamicEventInfo::IdTimeModeToNormalId(event->CurrentEventId());
    if (id.empty()) continue;
    if (auto stored = StoredEvent::Copy(event->EventType(), id)) now.events.push_back(*stored);
  }
  return now;
}

std::string PlayerProgress::Pack() const {
  return std::to_string(FORMAT) + " " + Encoding::ToBase64(Gzip::Pack(Json::Write(*this)));
}

bool PlayerProgress::IsOfNewerGame(const std::string& text) {
  // "2 abc" gives 2 > 1, so true. A text that doesn't begin with a number counts as 0, thus as not
  // newer.
  return Text::ToInt(text.substr(0, text.find(' '))).value_or(0) > FORMAT;
}

std::optional<PlayerProgress> PlayerProgress::Unpack(const std::string& text) {
  if (text.empty() || IsOfNewerGame(text)) return std::nullopt;
  // Without a space, npos + 1 wraps round to 0, and the whole text is decoded.
  std::optional<std::string> packed = Encoding::FromBase64(std::string_view(text).substr(text.find(' ') + 1));
  std::optional<std::string> plain = packed ? Gzip::Unpack(*packed, MOST_BYTES) : std::nullopt;
  std::optional<PlayerProgress> progress;
  if (plain) Guarded("the player's progress", [&] { progress = Json::ReadNew<PlayerProgress>(*plain); });
  return progress;
}

bool PlayerProgress::PutInPlace() const {
  // The first failure ends it, so the preferences are replaced only after both others are in
  // place.
  if (!StoredEvent::PutBack(events) || !SavedRecords::PutInPlace(records)) return false;
  Preferences::Replace(PlayerPreference::Names(), preferences);
  return true;
}
