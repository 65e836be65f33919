#include "online/api/GiftCodeHandler.h"

#include "config/GlobalTexts.h"
#include "engine/core/DeviceInfo.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/transport/OnlineConfig.h"

static constexpr const char* POST_APPLY_GIFTCODE_API = "/giftcode/apply";

// What a code gives comes as a gift of ours. It is opened at once; when it can't be fetched now, it waits in the mailbox.
static Task<> TakeGift(const ServerWait* wait) {
  auto isOurs = [](const OnlineGiftInfo& gift) { return gift.GetInfo("sender") == DeviceInfo::AppName(); };
  // The first answer may be that to an older question, from before the code.
  for (int looks = 0; looks < 2; looks++) {
    co_await OnlineManager::I->UpdateGiftData();
    if (std::ranges::any_of(OnlineManager::I->GiftInbox(), isOurs)) break;
  }
  if (wait && wait->IsLeft()) co_return;
  std::vector<OnlineGiftInfo> inbox = OnlineManager::I->GiftInbox();
  for (const OnlineGiftInfo& gift : inbox)
    if (isOurs(gift)) OnlineManager::I->ClaimGifts({gift.giftId});
}

// A code that was used before counts as accepted: its answer may have been lost.
Task<GiftCodeHandler::eResult> GiftCodeHandler::PostApplyGiftCode(std::string code, const ServerWait* wait) {
  if (!OnlineManager::CanRequestAPI()) co_return eResult::NoAnswer;
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::GIFTCODE_DOMAIN) + POST_APPLY_GIFTCODE_API;
  std::string body = Json::Write(GiftCodeBodyData{code, "", DeviceInfo::AppVersion(), GlobalTexts::GetUDID()});
  UWROptions options = UWROptions::Account();
  UWRReply answer = co_await UWRManager::I->Send("POST", url, body, options);
  if (!answer) co_return eResult::NoAnswer;
  auto reply = ReadReply<GiftCodeData>(answer.text);
  if (reply) reply->CheckServerStatus();
  if (!reply || (!reply->IsSuccess() && !reply->IsAlreadyExist())) co_return eResult::Refused;
  if (reply->data.IsTestUser()) {
    std::optional<TestUserValueInfo> tester = reply->data.GetUserTestInfo();
    if (!tester) co_return eResult::Refused;
    AuthenManager::I->ApplyUserTestInfo(eUserTestType(tester->mode), tester->id);
  }
  co_await TakeGift(wait);
  co_return eResult::Accepted;
}
