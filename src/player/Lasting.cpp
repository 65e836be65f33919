/*
 * Works out ends from a beginning and a length, and remembers first looks for clocks that stand
 * before a beginning. The End functions go through TimeSince, which asks the saved firstLooks only
 * in that case. Extend is the one that changes the caller's end, length and former stretches;
 * looking writes nothing but a first look.
 */
#include "player/Lasting.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/FreeAgain.h"

// First looks from before a beginning, by that, from the latest one to the earliest. Each holds for the times after it.
struct LastingSave : ISaveData {
  FIELDS(LastingSave)
  static constexpr size_t MOST = 7, MOST_BEGINNINGS = 40;
  Map<int64_t, std::vector<int64_t>> looks;

  int64_t FirstLook(int64_t beginning, int64_t now) {
    if (const std::vector<int64_t>* noted = looks.Find(beginning)) {
      // The list falls, so the first entry not after now is the nearest one. With 500 and 400
      // noted, a look at 450 gets 400; one at 300 finds none and is appended, which keeps the
      // order.
      auto look = std::ranges::find_if(*noted, [now](int64_t each) { return each <= now; });
      if (look != noted->end()) return *look;
    }
    // Without a settled time the look counts for this call only and is not noted.
    if (FreeAgain::IsTimeSettled()) Note(beginning, now);
    return now;
  }

  void Note(int64_t beginning, int64_t now) {
    std::vector<int64_t>& noted = looks[beginning];
    // Drops the earliest look to make room for one that is earlier still.
    if (noted.size() == MOST) noted.pop_back();
    noted.push_back(now);
    if (looks.Count() > MOST_BEGINNINGS)  // the earliest one, which his clocks have passed, but never the one that has just come
      looks.Remove(std::min_element(looks.begin(), looks.end() - 1)->first);
    SetDataChanged();
  }

  std::string GetData() override { return Json::Write(*this); }
  void SetData(const std::string& data) override { looks = Json::ReadNew<LastingSave>(data).looks; }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("Lasting", this); }
};
FIELDS_OF(LastingSave, looks)
FIELDS_OF(Lasting::Stretch, end, length)
static LastingSave firstLooks;

void Lasting::RegisterSaveData() { firstLooks.RegisterSaveData(); }

int64_t Lasting::TimeSince(int64_t beginning, int64_t now) {
  // With a beginning of 1000 and a first look at 400, the time is 1000 at that look and 1100 when
  // the clock shows 500.
  return now >= beginning ? now : beginning + now - firstLooks.FirstLook(beginning, now);
}

int64_t Lasting::End(int64_t end, int64_t length, int64_t now) {
  // Before the beginning this comes to first look plus length: for an end of 1600, a length of 600
  // and a first look at 400, it is 1000.
  return length <= 0 ? end : now + end - TimeSince(end - length, now);
}

// 0 loses against every real end in the comparisons below.
static int64_t NotedEnd(const Lasting::Stretch& former, int64_t now) { return now >= former.end - former.length ? former.end : 0; }

int64_t Lasting::End(int64_t end, int64_t length, const Former& former, int64_t now) {
  int64_t latest = End(end, length, now);
  for (const Stretch& each : former) latest = std::max(latest, NotedEnd(each, now));
  return latest;
}

void Lasting::Extend(int64_t& end, int64_t& length, Former& former, int64_t seconds, int64_t now) {
  constexpr size_t MOST = 7;
  for (Stretch& each : former) {
    // A former stretch that runs longer than the current one changes places with it, so that the
    // new time is added behind the latest end.
    if (NotedEnd(each, now) <= std::max(now, End(end, length, now))) continue;
    std::swap(each.end, end);
    std::swap(each.length, length);
  }
  if (End(end, length, now) <= now) {
    // Must come before end is overwritten. An end of 0 means that nothing has been won yet.
    if (end > 0) former.push_back({end, length});
    if (former.size() > MOST) former.erase(former.begin());
    end = now;
  }
  // Moves the beginning to now: end 1000 and length 600 at 700 leave 300, and 200 more give end
  // 1200 and length 500.
  if (length <= 0 || now >= end - length) length = end - now;  // else it keeps its beginning, as noted by another clock
  end += seconds;
  length += seconds;
}
