// OnlineManager.Gifts.cpp: what waits for the player on the server: mail, prizes of a season, the gift of an update.
#include "online/api/OnlineManager.h"

#include "collection/managers/CollectionManager.h"
#include "config/GivenRewards.h"
#include "engine/core/Text.h"
#include "framework/core/SaveGameManager.h"
#include "menus/main/IconNotifyManager.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/FirstTouch.h"
#include "online/api/ClaimedGifts.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "social/chat/service/ChatManager.h"

static constexpr const char* GIFT_API = "/api/user/gift";
static constexpr const char* POST_CHEAT_UPGRADATE_VERSION_API = "/usercheat";
static constexpr double updateGiftDataInterval = 300;  // seconds between two looks at the server
static constexpr double RETRY_GIFT_DATA = 10;          // seconds, after a look without an answer

struct UpdateVersionConfig {
  FIELDS(UpdateVersionConfig)
  std::string name;
};
FIELDS_OF(UpdateVersionConfig, name)

// ---- Reading

Task<bool> OnlineManager::UpdateGiftData() {
  lastUpdateGiftData = Clock::SinceStart();
  const int update = ++giftUpdates;
  co_await CheckDeleteGiftServer();  // first, so that the server's answer doesn't list what was claimed already
  if (update != giftUpdates) co_return false;

  std::optional<OnlineGiftData> reply = co_await Fetch<OnlineGiftData>(GetGameURL(GIFT_API));
  if (update != giftUpdates) co_return false;
  if (!reply) {
    lastUpdateGiftData = Clock::SinceStart() - updateGiftDataInterval + RETRY_GIFT_DATA;
    co_return false;
  }
  TakeGifts(*reply);
  co_return true;
}

Task<bool> OnlineManager::TryUpdateGiftDataWithTimeConstraint() {
  if (Clock::SinceStart() - lastUpdateGiftData <= updateGiftDataInterval) co_return true;
  const bool hasAnswer = co_await UpdateGiftData();
  co_return hasAnswer;
}

// When the player gave cards for a request to the team, or none. The gift brings these cards back if the request ended
// without a pack.
static std::optional<int64_t> TimeOfRequest(const OnlineGiftInfo& gift) { return Text::ToInt(gift.GetInfo("givenAt")); }

// Cards come back only to the progress that has given them. The player may have taken over another progress since.
static bool IsOfOtherProgress(const OnlineGiftInfo& gift) {
  const std::optional<int64_t> requestedAt = TimeOfRequest(gift);
  return !gift.GetCards().empty() && requestedAt && !ChatManager::I->HasPaid(*requestedAt);
}

// Shows the gifts that the server has now, except those that were claimed already.
void OnlineManager::TakeGifts(const OnlineGiftData& reply) {
  auto isClaimed = [](const OnlineGiftInfo& gift) { return ClaimedGifts::I->Has(gift.giftId); };
  Data.GiftRankings = reply.GetGiftRankingsSortList();
  std::erase_if(Data.GiftRankings, isClaimed);
  std::vector<OnlineGiftInfo> inbox = reply.GetGiftInbox();
  std::erase_if(inbox, isClaimed);

  // If the answer to such a request was lost, this device hasn't taken the cards from the player yet.
  for (const OnlineGiftInfo& gift : inbox) {
    const std::optional<int64_t> requestedAt = TimeOfRequest(gift);
    if (requestedAt) ChatManager::I->BookCards(*requestedAt, gift.GetCards("given"));
  }
  std::erase_if(inbox, IsOfOtherProgress);

  auto isNew = [this](const OnlineGiftInfo& gift) {
    return std::ranges::count(Data.GiftInbox, gift.giftId, &OnlineGiftInfo::giftId) == 0;
  };
  if (inbox.empty()) SetHasNewGiftInbox(false);  // The player has claimed all on another device.
  else if (std::ranges::any_of(inbox, isNew)) SetHasNewGiftInbox(true);
  Data.GiftInbox = inbox;
  SetDataChanged();
  OnGiftInboxChanged(inbox);
}

void OnlineManager::SetHasNewGiftInbox(bool has) {
  if (Data.hasNewGiftInbox == has) return;
  Change(Data.hasNewGiftInbox, has);
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::INBOX);
}

// ---- Claiming

void OnlineManager::AddToDeleteGift(const std::string& giftId) { TakeGift(giftId); }
void OnlineManager::AddToDeleteGiftTeamChest(const std::string& giftId) { ClaimedGifts::I->Add(giftId); }

// Takes a gift out of the lists, and notes it as claimed. None if there is no such gift (any more), or if its cards belong to
// another progress.
std::optional<OnlineGiftInfo> OnlineManager::TakeGift(std::string giftId) {
  if (ClaimedGifts::I->Has(giftId)) return std::nullopt;
  for (std::vector<OnlineGiftInfo>* gifts : {&Data.GiftRankings, &Data.GiftInbox}) {
    auto found = std::ranges::find(*gifts, giftId, &OnlineGiftInfo::giftId);
    if (found == gifts->end() || IsOfOtherProgress(*found)) continue;
    const OnlineGiftInfo gift = *found;
    gifts->erase(found);
    ClaimedGifts::I->Add(giftId);
    return gift;
  }
  return std::nullopt;
}

// Statistics have a line of their own for each kind of mail.
static std::string StatisticsNameOf(const OnlineGiftInfo& mail) {
  switch (mail.GetGiftType()) {
    case eOnlineGiftType::TeamHelp: return "mailbox_team_help";
    case eOnlineGiftType::TeamMemberGiftSet: return "mailbox_team_help_pack";
    case eOnlineGiftType::TeamMemberShareIAP: return "mailbox_team_offer";
    case eOnlineGiftType::TeamMemberShareMissionPass: return "mailbox_mission_pass";
    case eOnlineGiftType::UpdateVersion: return "mailbox_update_version";
    default: return "";
  }
}

void OnlineManager::ClaimGifts(std::vector<std::string> giftIds) {
  ClaimGifts(std::move(giftIds), {.locationType = eTLocationType::progression});
}

void OnlineManager::ClaimGifts(std::vector<std::string> giftIds, ChestReward show) {
  FirstTouch::I->End();  // The player has asked for these goods, perhaps before a pause.
  GivenRewards given = GivenRewards::Of({});
  bool isAnyClaimed = false;
  for (const std::string& id : giftIds) {
    const bool isMail = std::ranges::count(Data.GiftInbox, id, &OnlineGiftInfo::giftId) > 0;
    const std::optional<OnlineGiftInfo> gift = TakeGift(id);
    if (!gift) continue;
    eTEarnLocation reason = show.claimReason;
    if (reason == eTEarnLocation::None) reason = isMail ? eTEarnLocation::mailbox : eTEarnLocation::ranking;
    ExportResourceManager::Detail detail({.reason = reason == eTEarnLocation::mailbox ? StatisticsNameOf(*gift) : ""});
    given.Add(GivenRewards::Give(gift->GetPrimitiveRewardList(), show.locationType, reason));
    for (int card : gift->GetCards()) CollectionManager::I->IncreaseCardQuantity(card);
    isAnyClaimed = true;
  }
  if (!isAnyClaimed) return show.onEnd();

  if (Data.GiftInbox.empty()) SetHasNewGiftInbox(false);
  if (given.IsEmpty()) show.onEnd();
  else BaseChestRewardPopup::ShowGiven(given, show);
  Save();
  CheckDeleteGiftServer();
  OnGiftInboxChanged(Data.GiftInbox);
}

// ---- Telling the server

Task<bool> OnlineManager::CheckDeleteGiftServer() {
  ClaimedGifts& claimed = *ClaimedGifts::I;
  while (!claimed.Waiting().empty()) {  // The player may claim more while the server answers.
    co_await Until([this] { return !isDeletingGifts; });  // A second request would break off the first.
    std::vector<std::string> giftIds = claimed.Waiting();
    if (giftIds.empty()) break;
    if (!CanRequestAPI()) co_return false;
    isDeletingGifts = true;
    const bool isDeleted = co_await DeleteGiftsOnServer(giftIds);
    isDeletingGifts = false;
    if (!isDeleted) co_return false;
    claimed.SetDeleted(giftIds.size());
    GameData::I->ClearNotifyGiftBox();
  }
  co_return true;
}

// Afterwards the server doesn't know these gifts any more. So their goods must be safe before: on this device's disk, and in
// the account's copy, which alone brings them to the player's other devices.
Task<bool> OnlineManager::DeleteGiftsOnServer(std::vector<std::string> giftIds) {
  const std::string player = UserId();
  const bool isSaved = co_await SaveGameManager::I->SaveAsync();
  const eBackup copied = co_await PostProfileBackup();
  const bool hasAccount = AuthenManager::I->IsAuthenedSocial() || AuthenManager::I->IsSocialPending();
  const bool areGoodsSafe = isSaved && (copied == eBackup::Same || !hasAccount);
  if (!areGoodsSafe || !IsPlayer(player)) co_return false;
  std::string body = Json::Write(GiftBodyData{giftIds});
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("DELETE", GetGameURL(GIFT_API), body);
  co_return reply && reply->IsSuccess();
}

std::vector<std::string> OnlineManager::TakeGiftsOfOlderGames() { return std::exchange(Data.DeleteGiftIds, {}); }

// ---- For an update

bool OnlineManager::HasUpdateGift() const {
  return std::ranges::any_of(Data.GiftRankings,
                             [](const auto& gift) { return gift.GetGiftType() == eOnlineGiftType::UpdateVersion; });
}

// The server gives this gift once for each version of the saved game.
Task<bool> OnlineManager::PostCheatUpgradeVersion() {
  std::string body = Json::Write(UpdateVersionConfig{Text::Format("version_update_gift_{0}", GameData::SAVE_GAME_VERSION)});
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("POST", GetGameURL(POST_CHEAT_UPGRADATE_VERSION_API),
                                                                             body);
  co_return reply && reply->IsSuccess();
}
