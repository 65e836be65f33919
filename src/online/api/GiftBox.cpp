// GiftBox.cpp: reads the player's gifts from the server, and gives what is in them.
#include "online/api/GiftBox.h"

#include "cards/CollectionManager.h"
#include "config/rewards/GivenRewards.h"
#include "engine/core/Text.h"
#include "menus/home/IconNotifyManager.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/accounts/FirstTouch.h"
#include "online/api/ClaimedGifts.h"
#include "online/api/OnlineManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"

static constexpr const char* GIFTS_API = "/api/user/gift";
static constexpr const char* POST_CHEAT_UPGRADATE_VERSION_API = "/usercheat";
static constexpr double updateGiftDataInterval = 300;  // seconds between two looks at the server
static constexpr double RETRY_INTERVAL = 10;           // the same after a look without an answer

struct UpdateVersionConfig {
  FIELDS(UpdateVersionConfig)
  std::string name;
};
FIELDS_OF(UpdateVersionConfig, name)
FIELDS_OF(GiftBox)

// The record with both lists.
static OnlineManager::OnlineDataSave& Saved() { return OnlineManager::I->Data; }

// ---- Reading

Task<bool> GiftBox::Refresh() {
  lastRefresh = Clock::SinceStart();
  const int refresh = ++refreshes;
  co_await ClaimedGifts::I->TellServer();  // first, so that the server's answer doesn't list what was claimed already
  if (refresh != refreshes) co_return false;

  std::optional<OnlineGiftData> reply = co_await OnlineManager::I->Fetch<OnlineGiftData>(OnlineManager::GetGameURL(GIFTS_API));
  if (refresh != refreshes) co_return false;
  if (reply) TakeAnswer(*reply);
  else lastRefresh = Clock::SinceStart() - updateGiftDataInterval + RETRY_INTERVAL;
  co_return reply.has_value();
}

Task<bool> GiftBox::RefreshIfOld() {
  if (Clock::SinceStart() - lastRefresh <= updateGiftDataInterval) co_return true;
  const bool hasAnswer = co_await Refresh();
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

// True if the player has claimed all mail that this game can give. The mailbox doesn't show what only a newer one can.
static bool IsAllClaimed(const std::vector<OnlineGiftInfo>& inbox) {
  return std::ranges::none_of(inbox, &OnlineGiftInfo::CanBeGiven);
}

// Shows the gifts that the server has now, except those that were claimed already.
void GiftBox::TakeAnswer(const OnlineGiftData& reply) {
  auto isClaimed = [](const OnlineGiftInfo& gift) { return ClaimedGifts::I->Has(gift.giftId); };
  Saved().GiftRankings = reply.GetGiftRankingsSortList();
  std::erase_if(Saved().GiftRankings, isClaimed);
  std::vector<OnlineGiftInfo> inbox = reply.GetGiftInbox();
  std::erase_if(inbox, isClaimed);

  // If the answer to such a request was lost, this device hasn't taken the cards from the player yet.
  for (const OnlineGiftInfo& gift : inbox) {
    const std::optional<int64_t> requestedAt = TimeOfRequest(gift);
    if (requestedAt) ChatManager::I->BookCards(*requestedAt, gift.GetCards("given"));
  }
  std::erase_if(inbox, IsOfOtherProgress);

  auto isNew = [](const OnlineGiftInfo& gift) {
    const bool isKnown = std::ranges::count(Saved().GiftInbox, gift.giftId, &OnlineGiftInfo::giftId) > 0;
    return !isKnown && gift.CanBeGiven();
  };
  if (IsAllClaimed(inbox)) SetHasNewMail(false);  // The player has claimed the rest on another device.
  else if (std::ranges::any_of(inbox, isNew)) SetHasNewMail(true);
  Saved().GiftInbox = inbox;
  OnlineManager::I->SetDataChanged();
  OnlineManager::OnGiftInboxChanged(inbox);
}

void GiftBox::SetHasNewMail(bool has) {
  if (Saved().hasNewGiftInbox == has) return;
  Saved().hasNewGiftInbox = has;
  OnlineManager::I->SetDataChanged();
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::INBOX);
}

// ---- Claiming

// The lists are those of the device. If it has taken over the progress of another device since the server's last answer, they
// may still hold gifts that were claimed there, or that belong to another progress.
std::optional<OnlineGiftInfo> GiftBox::Take(const std::string& giftId) {
  for (std::vector<OnlineGiftInfo>* gifts : {&Saved().GiftRankings, &Saved().GiftInbox}) {
    const auto found = std::ranges::find(*gifts, giftId, &OnlineGiftInfo::giftId);
    if (found == gifts->end() || !found->CanBeGiven()) continue;
    const OnlineGiftInfo gift = *found;
    gifts->erase(found);
    OnlineManager::I->SetDataChanged();
    if (ClaimedGifts::I->Has(giftId) || IsOfOtherProgress(gift)) return std::nullopt;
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

void GiftBox::Claim(const std::vector<std::string>& giftIds) { Claim(giftIds, {.locationType = eTLocationType::progression}); }

void GiftBox::Claim(const std::vector<std::string>& giftIds, const ChestReward& show) {
  FirstTouch::I->End();  // The player has asked for these goods, perhaps before a pause.
  GivenRewards given = GivenRewards::Of({});
  bool isAnyClaimed = false;
  for (const std::string& id : giftIds) {
    const bool isMail = std::ranges::count(Saved().GiftInbox, id, &OnlineGiftInfo::giftId) > 0;
    const std::optional<OnlineGiftInfo> gift = Take(id);
    if (!gift) continue;
    eTEarnLocation reason = show.claimReason;
    if (reason == eTEarnLocation::None) reason = isMail ? eTEarnLocation::mailbox : eTEarnLocation::ranking;
    ExportResourceManager::Detail detail({.reason = reason == eTEarnLocation::mailbox ? StatisticsNameOf(*gift) : ""});
    given.Add(GivenRewards::Give(gift->GetPrimitiveRewardList(), show.locationType, reason));
    for (int card : gift->GetCards()) CollectionManager::I->IncreaseCardQuantity(card);
    isAnyClaimed = true;
  }
  if (!isAnyClaimed) return show.onEnd();

  if (IsAllClaimed(Saved().GiftInbox)) SetHasNewMail(false);
  if (given.IsEmpty()) show.onEnd();
  else BaseChestRewardPopup::ShowGiven(given, show);
  OnlineManager::I->Save();
  ClaimedGifts::I->TellServer();
  OnlineManager::OnGiftInboxChanged(Saved().GiftInbox);
}

// ---- For an update

bool GiftBox::HasUpdateGift() const {
  return std::ranges::any_of(Saved().GiftRankings,
                             [](const auto& gift) { return gift.GetGiftType() == eOnlineGiftType::UpdateVersion; });
}

// The server gives this gift once for each version of the saved game.
Task<bool> GiftBox::AskForUpdateGift() {
  const std::string name = Text::Format("version_update_gift_{0}", GameData::SAVE_GAME_VERSION);
  const std::string url = OnlineManager::GetGameURL(POST_CHEAT_UPGRADATE_VERSION_API),
                    body = Json::Write(UpdateVersionConfig{name});
  std::optional<ServerResponseData> reply = co_await OnlineManager::I->Ask<ServerResponseData>("POST", url, body);
  co_return reply && reply->IsSuccess();
}
