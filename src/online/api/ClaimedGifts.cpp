#include "online/api/ClaimedGifts.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(ClaimedGifts)

bool ClaimedGifts::Has(const std::string& id) const { return std::ranges::count(ids, id) > 0; }
void ClaimedGifts::Add(const std::string& id) {
  if (!Has(id)) ids.push_back(id);
  SetDataChanged();
}
void ClaimedGifts::Remove(const std::string& id) {
  std::erase(ids, id);
  SetDataChanged();
}

void ClaimedGifts::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ClaimedGifts", this); }
std::string ClaimedGifts::GetData() { return Json::Write(ids); }
void ClaimedGifts::SetData(const std::string& data) { ids = Json::ReadNew<std::vector<std::string>>(data); }

// Older games kept them with the device.
void ClaimedGifts::OnAllDataLoaded() {
  for (const std::string& id : std::exchange(OnlineManager::I->Data.DeleteGiftIds, {})) Add(id);
}
