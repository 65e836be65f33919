#include "online/api/OnlineManager.h"

#include "collection/managers/CollectionManager.h"
#include "config/GivenRewards.h"
#include "engine/core/Text.h"
#include "framework/core/SaveGameManager.h"
#include "menus/main/IconNotifyManager.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/FirstTouch.h"
#include "online/api/ClaimedGifts.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "social/chat/service/ChatManager.h"

static constexpr const char* GIFT_API = "/api/user/gift";
static constexpr const char* POST_CHEAT_UPGRADATE_VERSION_API = "/usercheat";
static constexpr double updateGiftDataInterval = 300, RETRY_GIFT_DATA = 10;  // seconds

struct UpdateVersionConfig {
  FIELDS(UpdateVersionConfig)
  std::string name;
};
FIELDS_OF(UpdateVersionConfig, name)

// ---- Reading

// Claimed gifts are told to the server first, so that its list is right.
Task<bool> OnlineManager::UpdateGiftData() {
  lastUpdateGiftData = Clock::SinceStart();
  int update = ++giftUpdates;
  co_await CheckDeleteGiftServer();
  if (update != giftUpdates) co_return false;

  std::optional<OnlineGiftData> reply;
  if (CanRequestAPI()) reply = co_await Ask<OnlineGiftData>("GET", GetGameURL(GIFT_API));
  if (update != giftUpdates) co_return false;
  bool known = reply && reply->IsSuccess();
  if (known) TakeGifts(&*reply);
  else lastUpdateGiftData = Clock::SinceStart() - updateGiftDataInterval + RETRY_GIFT_DATA;  // what is known stays
  co_return known;
}

Task<bool> OnlineManager::TryUpdateGiftDataWithTimeConstraint() {
  if (Clock::SinceStart() - lastUpdateGiftData <= updateGiftDataInterval) co_return true;
  bool known = co_await UpdateGiftData();
  co_return known;
}

// Cards come back only to the progress that has given them.
static bool IsOfOtherProgress(const OnlineGiftInfo& gift) {
  auto givenAt = Text::ToInt(gift.GetInfo("givenAt"));
  return !gift.GetCards().empty() && givenAt && !ChatManager::I->HasPaid(*givenAt);
}

// The mailbox shows what the server has now; gifts for ranking places wait here too.
void OnlineManager::TakeGifts(const OnlineGiftData* reply) {
  auto deleted = [](const OnlineGiftInfo& gift) { return ClaimedGifts::I->Has(gift.giftId); };
  Data.GiftRankings = reply->GetGiftRankingsSortList();
  std::erase_if(Data.GiftRankings, deleted);
  std::vector<OnlineGiftInfo> inbox = reply->GetGiftInbox();
  std::erase_if(inbox, deleted);
  // A request whose answer was lost.
  for (const OnlineGiftInfo& gift : inbox)
    if (auto givenAt = Text::ToInt(gift.GetInfo("givenAt"))) ChatManager::I->BookCards(*givenAt, gift.GetCards("given"));
  std::erase_if(inbox, IsOfOtherProgress);
  for (const OnlineGiftInfo& gift : inbox)
    if (std::ranges::find(Data.GiftInbox, gift.giftId, &OnlineGiftInfo::giftId) == Data.GiftInbox.end()) SetHasNewGiftInbox(true);
  if (inbox.empty()) SetHasNewGiftInbox(false);  // he has opened it on another device
  Data.GiftInbox = inbox;
  SetDataChanged();
  OnGiftInboxChanged(inbox);
}

void OnlineManager::SetHasNewGiftInbox(bool has) {
  if (Data.hasNewGiftInbox == has) return;
  Change(Data.hasNewGiftInbox, has);
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::INBOX);
}

// ---- Claimed gifts

void OnlineManager::AddToDeleteGift(const std::string& giftId) {
  for (auto* gifts : {&Data.GiftRankings, &Data.GiftInbox}) {
    auto gift = std::ranges::find(*gifts, giftId, &OnlineGiftInfo::giftId);
    if (gift == gifts->end()) continue;
    std::string id = giftId;  // it may be that of the gift itself
    gifts->erase(gift);
    AddToDeleteGiftTeamChest(id);
    return;
  }
}

void OnlineManager::ClaimGifts(const std::vector<std::string>& giftIds) {
  ClaimGifts(giftIds, {.locationType = eTLocationType::progression});
}

// In the sheet of what players earn each kind of mail has its own line.
static std::string MailOf(const OnlineGiftInfo& gift) {
  switch (gift.GetGiftType()) {
    case eOnlineGiftType::TeamHelp: return "mailbox_team_help";
    case eOnlineGiftType::TeamMemberGiftSet: return "mailbox_team_help_pack";
    case eOnlineGiftType::TeamMemberShareIAP: return "mailbox_team_offer";
    case eOnlineGiftType::TeamMemberShareMissionPass: return "mailbox_mission_pass";
    case eOnlineGiftType::UpdateVersion: return "mailbox_update_version";
    default: return "";
  }
}

void OnlineManager::ClaimGifts(const std::vector<std::string>& giftIds, ChestReward show) {
  FirstTouch::I->End();  // he may have asked for them before he left the game for a while
  GivenRewards given = GivenRewards::Of({});
  bool anything = false;
  for (const std::string& giftId : std::vector<std::string>(giftIds)) {  // perhaps those of the lists themselves
    for (const auto* gifts : {&Data.GiftRankings, &Data.GiftInbox}) {
      auto found = std::ranges::find(*gifts, giftId, &OnlineGiftInfo::giftId);
      if (found == gifts->end()) continue;
      if (ClaimedGifts::I->Has(giftId) || IsOfOtherProgress(*found)) continue;  // he may have changed it since the mail came
      OnlineGiftInfo gift = *found;
      if (show.claimReason == eTEarnLocation::None)
        show.claimReason = gifts == &Data.GiftInbox ? eTEarnLocation::mailbox : eTEarnLocation::ranking;
      AddToDeleteGift(giftId);
      ExportResourceManager::Detail mail({.reason = show.claimReason == eTEarnLocation::mailbox ? MailOf(gift) : ""});
      given.Add(GivenRewards::Give(gift.GetPrimitiveRewardList(), show.locationType, show.claimReason));
      for (int card : gift.GetCards()) CollectionManager::I->IncreaseCardQuantity(card);
      anything = true;
      break;
    }
  }
  if (!anything) return show.onEnd();
  if (Data.GiftInbox.empty()) SetHasNewGiftInbox(false);
  if (given.IsEmpty()) show.onEnd();
  else BaseChestRewardPopup::ShowGiven(given, show);
  Save();
  CheckDeleteGiftServer();
  OnGiftInboxChanged(Data.GiftInbox);
}

void OnlineManager::AddToDeleteGiftTeamChest(const std::string& giftId) { ClaimedGifts::I->Add(giftId); }

Task<bool> OnlineManager::CheckDeleteGiftServer() {
  ClaimedGifts& claimed = *ClaimedGifts::I;
  while (!claimed.Waiting().empty()) {  // he may claim more meanwhile
    co_await Until([this] { return !isDeletingGifts; });  // a second one would break off the first
    GiftBodyData sent{claimed.Waiting()};
    if (sent.giftIds.empty()) break;
    if (!CanRequestAPI()) co_return false;
    std::string player = UserId();
    isDeletingGifts = true;
    // The server forgets these gifts now: so their goods must be on this device's disk, and in the account's copy, which alone brings them
    // to another device.
    bool isSaved = co_await SaveGameManager::I->SaveAsync();
    eBackup copied = co_await PostProfileBackup();
    bool hasCopy = AuthenManager::I->IsAuthenedSocial() || AuthenManager::I->IsSocialPending();
    std::optional<ServerResponseData> reply;
    if (isSaved && (copied == eBackup::Same || !hasCopy) && player == UserId())
      reply = co_await Ask<ServerResponseData>("DELETE", GetGameURL(GIFT_API), Json::Write(sent));
    isDeletingGifts = false;
    if (!reply || !reply->IsSuccess()) co_return false;
    claimed.SetDeleted(sent.giftIds.size());
    GameData::I->ClearNotifyGiftBox();
  }
  co_return true;
}

// ---- For an update

bool OnlineManager::HasUpdateGift() const {
  return std::ranges::any_of(Data.GiftRankings,
                             [](const auto& gift) { return gift.GetGiftType() == eOnlineGiftType::UpdateVersion; });
}

// The server gives it once for each version of the save.
Task<bool> OnlineManager::PostCheatUpgradeVersion() {
  if (!CanRequestAPI()) co_return false;
  std::string body = Json::Write(UpdateVersionConfig{Text::Format("version_update_gift_{0}", GameData::SAVE_GAME_VERSION)});
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("POST", GetGameURL(POST_CHEAT_UPGRADATE_VERSION_API),
                                                                             body);
  co_return reply && reply->IsSuccess();
}
