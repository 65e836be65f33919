// ClaimedGifts.cpp: sorts claimed gifts into those that the server still has, and those that it has deleted for the player.
#include "online/api/ClaimedGifts.h"

#include <cassert>

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"

FIELDS_OF(ClaimedGifts)

static constexpr const char* GIFT_API = "/api/user/gift";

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
  assert(count <= waiting.size());
  const auto end = waiting.begin() + long(count);
  for (auto id = waiting.begin(); id != end; ++id) {
    if (IsPrize(*id)) deletedPrizes.push_back(*id);
    else deletedMail.push_back(*id);
  }
  waiting.erase(waiting.begin(), end);
  if (deletedPrizes.size() > MOST_PRIZES) deletedPrizes.erase(deletedPrizes.begin(), deletedPrizes.end() - long(MOST_PRIZES));
  SetDataChanged();
}

// ---- Telling the server

Task<bool> ClaimedGifts::TellServer() {
  while (!waiting.empty()) {  // The player may claim more while the server answers.
    co_await Until([this] { return deletion.Done(); });  // A second request would break off the first.
    if (waiting.empty()) break;
    if (!OnlineManager::CanRequestAPI()) co_return false;
    const std::vector<std::string> told = waiting;
    deletion = DeleteOnServer(told);
    const bool isDeleted = co_await deletion;
    if (!isDeleted) co_return false;
    SetDeleted(told.size());
    GameData::I->ClearNotifyGiftBox();
  }
  co_return true;
}

// Afterwards the server doesn't know these gifts any more. So their goods must be safe before: on this device's disk, and in
// the account's copy, which alone brings them to the player's other devices.
Task<bool> ClaimedGifts::DeleteOnServer(std::vector<std::string> giftIds) {
  OnlineManager& online = *OnlineManager::I;
  const std::string player = online.UserId();
  const bool isSaved = co_await SaveGameManager::I->SaveAsync();
  const eBackup copied = co_await AccountCopy::I->PostProfileBackup();
  const bool hasAccount = AuthenManager::I->IsAuthenedSocial() || AuthenManager::I->IsSocialPending();
  const bool areGoodsSafe = isSaved && (copied == eBackup::Same || !hasAccount);
  if (!areGoodsSafe || !online.IsPlayer(player)) co_return false;
  const std::string url = OnlineManager::GetGameURL(GIFT_API), body = Json::Write(GiftBodyData{giftIds});
  std::optional<ServerResponseData> reply = co_await online.Ask<ServerResponseData>("DELETE", url, body);
  co_return reply && reply->IsSuccess();
}

// ---- The record: one list with the deleted prizes, an empty id, and the waiting gifts. Games from before 31 December 2026
// have saved only waiting ones.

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

// Games from before 29 December 2026 kept the waiting gifts with the device.
void ClaimedGifts::OnAllDataLoaded() {
  for (const std::string& id : std::exchange(OnlineManager::I->Data.DeleteGiftIds, {})) Add(id);
}
