#include "online/api/ClaimedGifts.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(ClaimedGifts)

// "teamchest-20261116-2", while what mates have sent has a number that never comes again.
static bool IsPrize(const std::string& id) { return id.find('-') != id.npos; }

bool ClaimedGifts::Has(const std::string& id) const { return std::ranges::count(ids, id) || std::ranges::count(deletedMail, id); }
void ClaimedGifts::Add(const std::string& id) {
  if (!Has(id)) ids.push_back(id);
  SetDataChanged();
}

std::vector<std::string> ClaimedGifts::Waiting() const { return {ids.begin() + long(deleted), ids.end()}; }
void ClaimedGifts::SetDeleted(size_t count) {
  auto first = ids.begin() + long(deleted), end = first + long(count), mail = std::stable_partition(first, end, &IsPrize);
  deleted += size_t(mail - first);
  deletedMail.insert(deletedMail.end(), mail, end);
  ids.erase(mail, end);
  if (deleted > MOST) {
    ids.erase(ids.begin(), ids.begin() + long(deleted - MOST));
    deleted = MOST;
  }
  SetDataChanged();
}

// An empty one ends the deleted ones. Older games have saved none of those.
void ClaimedGifts::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ClaimedGifts", this); }
std::string ClaimedGifts::GetData() {
  std::vector<std::string> all = ids;
  all.insert(all.begin() + long(deleted), "");
  return Json::Write(all);
}
void ClaimedGifts::SetData(const std::string& data) {
  ids = Json::ReadNew<std::vector<std::string>>(data);
  auto end = std::ranges::find(ids, "");
  deleted = end == ids.end() ? 0 : size_t(end - ids.begin());
  if (end != ids.end()) ids.erase(end);
}

// Older games kept them with the device.
void ClaimedGifts::OnAllDataLoaded() {
  for (const std::string& id : std::exchange(OnlineManager::I->Data.DeleteGiftIds, {})) Add(id);
}
