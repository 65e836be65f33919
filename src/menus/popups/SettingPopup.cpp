#include "menus/popups/SettingPopup.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/util/TextValidate.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DeleteDataPopup.h"
#include "online/accounts/ServerWait.h"
#include "online/accounts/SocialLoginPopup.h"
#include "online/accounts/SocialLogoutPopup.h"
#include "online/api/CustomerSupportHandler.h"
#include "online/api/GiftCodeHandler.h"
#include "online/api/OnlineManager.h"
#include "startup/GameManager.h"

FIELDS_OF(SettingPopup, ButtonSound, ButtonMusic, ButtonVibration, ButtonColorblind, ButtonNightMode, nightModeRow, ButtonLoginSocial,
          ButtonLogoutSocial, ButtonDelete, ButtonHelp, InputGiftCode, ButtonPasteGiftCode, ButtonRedeem, inforText, TextInfoServerUser)

static constexpr float ROW = 142;  // height of a setting

// The click comes first, so that it is heard when sound goes off.
template <void (*SET)(bool)>
static void Change(bool on) {
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  SET(on);
}

void SettingPopup::Awake() {
  bool night = GameManager::I->hasShowNight;
  nightModeRow->SetActive(night);
  if (!night) object->SetSize(object->Size() - Vec2(0, ROW));
  ButtonSound->onChanged.Add(&Change<&SoundController::SetIsSoundOn>);
  ButtonMusic->onChanged.Add(&Change<&SoundController::SetIsMusicOn>);
  ButtonVibration->onChanged.Add(&Change<&SoundController::SetIsVibration>);
  ButtonColorblind->onChanged.Add(&Change<&SoundController::SetIsColorblind>);
  ButtonNightMode->onChanged.Add(&Change<&SoundController::SetIsNightMode>);
  ButtonLoginSocial->AddListener(Do(this, [this] { LeadTo(SocialLoginPopup::identifier); }), true);
  ButtonLogoutSocial->AddListener(Do(this, [this] { LeadTo(SocialLogoutPopup::identifier); }), true);
  ButtonDelete->AddListener(Do(this, [this] { LeadTo(DeleteDataPopup::identifier); }), true);
  ButtonHelp->AddListener(Action<>(&CustomerSupportHandler::ShowFAQ), true);
  ButtonPasteGiftCode->AddListener({this, &SettingPopup::Paste});
  ButtonRedeem->AddListener(Do(this, [this] { Redeem(); }));
}

void SettingPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ButtonSound->Set(SoundController::IsSoundOn(), false);
  ButtonMusic->Set(SoundController::IsMusicOn(), false);
  ButtonVibration->Set(SoundController::IsVibration(), false);
  ButtonColorblind->Set(SoundController::IsColorblind(), false);
  ButtonNightMode->Set(SoundController::IsNightMode(), false);
  InputGiftCode->SetText("");
  UpdateAccount();
}
void SettingPopup::OnEnable() { AuthenManager::EventOnUserTypeChanged.Add(this, &SettingPopup::UpdateAccount); }
void SettingPopup::OnDisable() { AuthenManager::EventOnUserTypeChanged.Remove(this, &SettingPopup::UpdateAccount); }

void SettingPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// ---- Account

void SettingPopup::UpdateAccount() {
  const AuthenManager& account = *AuthenManager::I;
  ButtonLoginSocial->SetActive(account.IsUserGuest());
  ButtonLogoutSocial->SetActive(!account.IsUserGuest());
  inforText->SetActive(!OnlineManager::I->IsUserIdEmpty());
  inforText->SetText("ID: " + OnlineManager::I->UserId() + "_" + OnlineManager::I->GetCountryCode());
  bool isTester = account.GetUserTestType() != eUserTestType::None && AuthenManager::HasAuthenUserTest;
  TextInfoServerUser->SetActive(isTester);
  TextInfoServerUser->SetText("Server Release / User " + NameOf(account.GetUserTestType()));
}

void SettingPopup::LeadTo(const char* popup) {
  Action<> back([] { BaseMenu::Show(identifier); });
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [=] { BaseMenu::Show(popup, {back}); })});
}

// ---- Gift codes

void SettingPopup::Paste() { InputGiftCode->SetText(Text::Replace(DeviceInfo::Clipboard(), " ", "")); }

Task<> SettingPopup::Redeem() {
  std::string code = InputGiftCode->Text();
  if (code.empty()) co_return;
  InputGiftCode->SetText("");
  if (!TextValidate::IsInputGiftCodeValid(code)) co_return;
  ServerWait wait;
  GiftCodeHandler::eResult result = co_await GiftCodeHandler::PostApplyGiftCode(code);
  if (BaseMenu::IsShow(BaseChestRewardPopup::identifier)) co_return;  // the gift speaks for itself
  MessageMenu::Show(result == GiftCodeHandler::eResult::Accepted  ? eMessageText::GiftCodeSuccess
                    : result == GiftCodeHandler::eResult::Refused ? eMessageText::GiftCodeFail
                                                                  : eMessageText::ErrorAPI);
}
