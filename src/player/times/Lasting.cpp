// Lasting.cpp: remembers which clock has shown a time before a beginning, and works out the ends from that.
#include "player/times/Lasting.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/times/FreeAgain.h"

// A look is a time before a beginning, at which somebody asked when the thing ends. The map holds the looks of each
// beginning, from the latest to the earliest. A clock that stands behind a look counts from there; one that stands before
// all of them makes a new one.
struct LastingSave : ISaveData {
  FIELDS(LastingSave)
  static constexpr size_t MOST_LOOKS = 7, MOST_BEGINNINGS = 40;
  Map<int64_t, std::vector<int64_t>> looks;

  int64_t FindOrNoteLook(int64_t beginning, int64_t now) {
    if (const std::vector<int64_t>* noted = looks.Find(beginning)) {
      auto look = std::ranges::find_if(*noted, [now](int64_t each) { return each <= now; });
      if (look != noted->end()) return *look;
    }
    if (FreeAgain::IsTimeSettled()) Note(beginning, now);
    return now;
  }

  void Note(int64_t beginning, int64_t now) {
    std::vector<int64_t>& noted = looks[beginning];
    if (noted.size() == MOST_LOOKS) noted.pop_back();
    noted.push_back(now);
    if (looks.Count() > MOST_BEGINNINGS) {
      // The earliest beginning goes, since the player's clocks have most likely passed it.
      // The newest entry, which is the last, stays.
      const auto earliest = std::min_element(looks.begin(), looks.end() - 1);
      looks.Remove(earliest->first);
    }
    SetDataChanged();
  }

  std::string GetData() override { return Json::Write(*this); }
  void SetData(const std::string& data) override { looks = Json::ReadNew<LastingSave>(data).looks; }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("Lasting", this); }
};
FIELDS_OF(LastingSave, looks)
FIELDS_OF(Lasting::Stretch, end, length)
static LastingSave lastingSave;

void Lasting::RegisterSaveData() { lastingSave.RegisterSaveData(); }

int64_t Lasting::TimeSince(int64_t beginning, int64_t now) {
  if (now >= beginning) return now;
  const int64_t secondsSinceLook = now - lastingSave.FindOrNoteLook(beginning, now);
  return beginning + secondsSinceLook;
}

int64_t Lasting::End(int64_t end, int64_t length, int64_t now) {
  if (length <= 0) return end;
  const int64_t remainingSeconds = end - TimeSince(end - length, now);
  return now + remainingSeconds;
}

// The end of a former stretch. It is 0 if the clock stands before its beginning: then
// the stretch waits until the clock gets there.
static int64_t EndOfFormer(const Lasting::Stretch& former, int64_t now) {
  const int64_t beginning = former.end - former.length;
  return now >= beginning ? former.end : 0;
}

int64_t Lasting::End(int64_t end, int64_t length, const Former& former, int64_t now) {
  int64_t latest = End(end, length, now);
  for (const Stretch& each : former) latest = std::max(latest, EndOfFormer(each, now));
  return latest;
}

void Lasting::Extend(int64_t& end, int64_t& length, Former& former, int64_t seconds, int64_t now) {
  constexpr size_t MOST_FORMER_STRETCHES = 7;

  // If a former stretch lasts longer than the present one, the two change places, and the longer one is extended.
  for (Stretch& each : former) {
    const bool isLonger = EndOfFormer(each, now) > std::max(now, End(end, length, now));
    if (!isLonger) continue;
    std::swap(each.end, end);
    std::swap(each.length, length);
  }

  const bool isOver = End(end, length, now) <= now;
  if (isOver) {
    if (end > 0) former.push_back({end, length});
    if (former.size() > MOST_FORMER_STRETCHES) former.erase(former.begin());
    end = now;
  }

  // The length counts from now on. But if the clock stands before the noted beginning, that beginning stays.
  const bool isClockBeforeBeginning = length > 0 && now < end - length;
  if (!isClockBeforeBeginning) length = end - now;
  end += seconds;
  length += seconds;
}
