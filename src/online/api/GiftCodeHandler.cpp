// GiftCodeHandler.cpp: sends a gift code from its text field to the server, and opens what it brings.
#include "online/api/GiftCodeHandler.h"

#include "config/players/PlayerDevice.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/main/TextValidate.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/api/GiftBox.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "services/server/OnlineConfig.h"

// ---- The server

static constexpr const char* POST_APPLY_GIFTCODE_API = "/giftcode/apply";

// Gifts of codes name the game itself as their sender. Some other mail does so, too: from players who were deleted since, cards
// that come back from a team that is gone, and prizes of the team league. OpenGift therefore opens these as well.
static bool IsFromCode(const OnlineGiftInfo& gift) { return gift.GetInfo("sender") == DeviceInfo::AppName(); }

enum class eOpened {
  Yes,    // or the player has left the wait, and finds the gift in the mailbox
  Later,  // The mail can't be fetched now.
  None,   // The mail holds no such gift: the player has had it.
};

// Fetches the mail, and opens the gift of the code.
static Task<eOpened> OpenGift(const ServerWait* wait) {
  // The first answer may be one to an earlier question, and not contain the gift yet.
  constexpr int MOST_LOOKS = 2;
  bool isFetched = false;
  for (int looks = 0; looks < MOST_LOOKS; looks++) {
    isFetched = co_await OnlineManager::I->UpdateGiftData();
    if (std::ranges::any_of(OnlineManager::I->GiftInbox(), &IsFromCode)) break;
  }
  const std::vector<OnlineGiftInfo> inbox = OnlineManager::I->GiftInbox();
  const bool isGiftThere = std::ranges::any_of(inbox, &IsFromCode);
  if (!isGiftThere) co_return isFetched ? eOpened::None : eOpened::Later;
  if (wait && wait->IsLeft()) co_return eOpened::Yes;
  for (const OnlineGiftInfo& gift : inbox)
    if (IsFromCode(gift)) GiftBox::I->Claim({gift.giftId});
  co_return eOpened::Yes;
}

Task<GiftCodeHandler::eResult> GiftCodeHandler::PostApplyGiftCode(std::string code, const ServerWait* wait) {
  if (!OnlineManager::CanRequestAPI()) co_return eResult::NoAnswer;
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::GIFTCODE_DOMAIN) + POST_APPLY_GIFTCODE_API;
  std::string body = Json::Write(GiftCodeBodyData{code, "", DeviceInfo::AppVersion(), PlayerDevice::GetUDID()});
  UWROptions options = UWROptions::Account();
  UWRReply answer = co_await UWRManager::I->Send("POST", url, body, options);
  if (!answer) co_return eResult::NoAnswer;
  auto reply = ReadReply<GiftCodeData>(answer.text);
  if (reply) reply->CheckServerStatus();
  // A code that was used before may still have its gift in the mail, since the answer to it may have been lost.
  const bool isAccepted = reply && (reply->IsSuccess() || reply->IsAlreadyExist());
  if (!isAccepted) co_return eResult::Refused;
  const bool isForTesters = reply->data.IsTestUser();
  if (isForTesters) {
    std::optional<TestUserValueInfo> tester = reply->data.GetUserTestInfo();
    if (!tester) co_return eResult::Refused;
    AuthenManager::I->ApplyUserTestInfo(eUserTestType(tester->mode), tester->id);
  }
  const eOpened opened = co_await OpenGift(wait);
  if (opened == eOpened::None && !isForTesters) co_return eResult::HadBefore;
  // Players who have no mailbox yet would never find the gift. The same code opens it another time.
  const bool canWait = TeamManager::IsUnlockTeam();
  co_return opened != eOpened::Later || canWait ? eResult::Accepted : eResult::NoAnswer;
}

// ---- The text field

// A code that was copied from a letter may have blanks and a line break around it.
static std::string WithoutSpace(const std::string& text) {
  std::string code;
  for (char32_t each : Text::Characters(text))
    if (!Text::IsSpace(each)) Text::Append(code, each);
  return code;
}

void GiftCodeHandler::Paste(InputField* field) { field->SetText(WithoutSpace(DeviceInfo::Clipboard())); }

Task<> GiftCodeHandler::Redeem(Ref<InputField> field) {
  const std::string code = WithoutSpace(field->Text());
  if (code.empty()) co_return;
  if (!TextValidate::IsInputGiftCodeValid(code)) co_return;
  ServerWait wait(ServerWait::MayLeave);
  using enum eResult;
  const eResult result = co_await PostApplyGiftCode(code, &wait);
  if (!field) co_return;
  // Any other code stays, so that the player can mend it or try again.
  const bool isUsed = result == Accepted || result == HadBefore;
  if (isUsed && WithoutSpace(field->Text()) == code) field->SetText("");
  const bool isGiftShown = BaseMenu::IsShow(BaseChestRewardPopup::identifier);
  if (wait.IsLeft() || isGiftShown) co_return;
  if (result == Accepted) MessageMenu::Show(eMessageText::GiftCodeSuccess);
  else if (result == HadBefore) MessageMenu::Show(eMessageText::GiftCodeHad);
  else if (result == Refused) MessageMenu::Show(eMessageText::GiftCodeFail);
  else MessageMenu::Show(eMessageText::ErrorAPI);
}
