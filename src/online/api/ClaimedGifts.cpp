// ClaimedGifts.cpp: sorts claimed gifts into those that the server still has, and those that it has deleted.
#include "online/api/ClaimedGifts.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(ClaimedGifts)

// The id of a prize is made of words, such as "teamchest-20261116-2". That of mail from team mates is a number.
static bool IsPrize(const std::string& id) { return id.find('-') != id.npos; }

bool ClaimedGifts::Has(const std::string& id) const {
  return std::ranges::count(deletedPrizes, id) || std::ranges::count(waiting, id) || std::ranges::count(deletedMail, id);
}

void ClaimedGifts::Add(const std::string& id) {
  if (!Has(id)) waiting.push_back(id);
  SetDataChanged();
}

std::vector<std::string> ClaimedGifts::Waiting() const { return waiting; }

void ClaimedGifts::SetDeleted(size_t count) {
  const auto end = waiting.begin() + long(count);
  for (auto id = waiting.begin(); id != end; ++id) {
    if (IsPrize(*id)) deletedPrizes.push_back(*id);
    else deletedMail.push_back(*id);
  }
  waiting.erase(waiting.begin(), end);
  if (deletedPrizes.size() > MOST_PRIZES) deletedPrizes.erase(deletedPrizes.begin(), deletedPrizes.end() - long(MOST_PRIZES));
  SetDataChanged();
}

// ---- The record: one list with the deleted prizes, an empty id, and the waiting gifts. Older games have saved only waiting ones.

void ClaimedGifts::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ClaimedGifts", this); }

std::string ClaimedGifts::GetData() {
  std::vector<std::string> all = deletedPrizes;
  all.push_back("");
  all.insert(all.end(), waiting.begin(), waiting.end());
  return Json::Write(all);
}

void ClaimedGifts::SetData(const std::string& data) {
  const auto all = Json::ReadNew<std::vector<std::string>>(data);
  const auto separator = std::ranges::find(all, "");
  const bool isOfOlderGame = separator == all.end();
  deletedPrizes.assign(all.begin(), isOfOlderGame ? all.begin() : separator);
  waiting.assign(isOfOlderGame ? all.begin() : separator + 1, all.end());
}

// Older games kept the waiting gifts with the device.
void ClaimedGifts::OnAllDataLoaded() {
  for (const std::string& id : OnlineManager::I->TakeGiftsOfOlderGames()) Add(id);
}
