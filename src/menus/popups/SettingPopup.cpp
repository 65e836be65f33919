#include "menus/popups/SettingPopup.h"

#include "config/GlobalConstants.h"
#include "engine/core/DateTime.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "engine/ui/InputField.h"
#include "framework/core/Developer.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/ButtonToggle.h"
#include "framework/ui/StaysAt.h"
#include "framework/util/HandleRating.h"
#include "gameplay/session/RemoteLevelDownloadManager.h"
#include "gameplay/session/RollixController.h"
#include "menus/main/MessageMenu.h"
#include "menus/main/TextValidate.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/ChoicePopups.h"
#include "menus/popups/Notices.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/WebLinks.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DeleteDataPopup.h"
#include "online/accounts/ServerWait.h"
#include "online/accounts/SocialLoginPopup.h"
#include "online/accounts/SocialLogoutPopup.h"
#include "online/api/CustomerSupportHandler.h"
#include "online/api/GiftCodeHandler.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

FIELDS_OF(SettingPopup, holderMask, masked, btnDisableTut, buttonTut, ButtonLanguage, ButtonRate, ButtonContact, ButtonCheatRule,
          levelPackText, CheatRule, CheatShowLevelPackRule, ButtonSound, ButtonMusic, ButtonVibration, ButtonColorblind,
          ButtonNightMode, nightModeRow, ButtonLoginSocial, ButtonLogoutSocial, ButtonDelete, ButtonHelp, InputGiftCode,
          ButtonPasteGiftCode, ButtonRedeem, inforText, TextInfoServerUser)

static constexpr float ROW = 112, BUTTONS = 138, LINKS = 70;  // heights of a setting, of two buttons and of the links
static constexpr const char* TEST_MODE = "IsTestMode";

// The click comes first, so that it is heard when sound goes off.
template <bool (*IS)(), void (*SET)(bool), Ref<ButtonToggle> SettingPopup::* TOGGLE>
void SettingPopup::OnToggle() {
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  SET(!IS());
  (this->*TOGGLE)->SetState(IS());
  CheckCheatRules((this->*TOGGLE)->object->name);
}

void SettingPopup::Awake() {
  const bool hasNight = GameManager::I->hasShowNight, hasMail = !std::string_view(GlobalConstants::MailContact).empty();
  nightModeRow->SetActive(hasNight);
  ButtonContact->SetActive(hasMail);
  ButtonRate->SetActive(HandleRating::HasStore());
  float missing = (hasNight ? 0 : ROW) + (hasMail || HandleRating::HasStore() ? 0 : BUTTONS) + (WebLinks::HasAny() ? 0 : LINKS);
  object->SetSize(object->Size() - Vec2(0, missing));
  ButtonSound->OnClick.Add(
      this, &SettingPopup::OnToggle<&SoundController::IsSoundOn, &SoundController::SetIsSoundOn, &SettingPopup::ButtonSound>);
  ButtonMusic->OnClick.Add(
      this, &SettingPopup::OnToggle<&SoundController::IsMusicOn, &SoundController::SetIsMusicOn, &SettingPopup::ButtonMusic>);
  ButtonVibration->OnClick.Add(
      this,
      &SettingPopup::OnToggle<&SoundController::IsVibration, &SoundController::SetIsVibration, &SettingPopup::ButtonVibration>);
  ButtonColorblind->OnClick.Add(
      this,
      &SettingPopup::OnToggle<&SoundController::IsColorblind, &SoundController::SetIsColorblind, &SettingPopup::ButtonColorblind>);
  ButtonNightMode->OnClick.Add(
      this,
      &SettingPopup::OnToggle<&SoundController::IsNightMode, &SoundController::SetIsNightMode, &SettingPopup::ButtonNightMode>);
  ButtonColorblind->OnClick.Add(&SettingPopup::TellOfColourHelp);
  ButtonLoginSocial->AddListener(Do(this, [this] { LeadTo(SocialLoginPopup::identifier); }), true);
  ButtonLogoutSocial->AddListener(Do(this, [this] { LeadTo(SocialLogoutPopup::identifier); }), true);
  ButtonDelete->AddListener(Do(this, [this] { LeadTo(DeleteDataPopup::identifier); }), true);
  ButtonHelp->AddListener(Action<>(&CustomerSupportHandler::ShowFAQ), true);
  ButtonLanguage->AddListener(Do(this, [this] { LeadTo(ChooseLanguagePopup::identifier); }), true);
  ButtonRate->AddListener(Do(this, [this] { LeadTo(RateUsPopup::identifier); }), true);
  ButtonContact->AddListener(Do(this, [this] { LeadTo(FeedBackPopup::identifier); }), true);
  btnDisableTut->AddListener(Do(this, [this] { holderMask->SetActive(false); }));
  buttonTut->AddListener(Do(this, [this] {
    holderMask->SetActive(false);
    ButtonNightMode->Click();
  }));
  ButtonCheatRule->AddListener(Do(this, [this] { CheckCheatRules(ButtonCheatRule->object->name); }));
  ButtonPasteGiftCode->AddListener({this, &SettingPopup::Paste});
  ButtonRedeem->AddListener(Do(this, [this] { Redeem(); }));
  InputGiftCode->onSubmit.Add(this, &SettingPopup::Redeem);
}

void SettingPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ButtonSound->SetState(SoundController::IsSoundOn());
  ButtonMusic->SetState(SoundController::IsMusicOn());
  ButtonVibration->SetState(SoundController::IsVibration());
  ButtonColorblind->SetState(SoundController::IsColorblind());
  ButtonNightMode->SetState(SoundController::IsNightMode());
  InputGiftCode->SetText("");
  const std::string& pack = RemoteLevelDownloadManager::I->NormalLevelPackName;
  levelPackText->SetText(RollixController::I->IsLoadRemoteLevel && !pack.empty() && pack != "0" ? pack : "Normal");
  UpdateAccount();
  ShowNightHint();
}
void SettingPopup::OnEnable() { Listen(AuthenManager::EventOnUserTypeChanged, &SettingPopup::UpdateAccount); }

Task<> SettingPopup::ShowNightHint() {
  int hour = DateTime::Now().Hour();
  bool isDark = hour < 6 || hour >= 18;
  bool shows = isDark && GameManager::I->hasShowNight && !SoundController::IsNightMode() && GameData::I->isShowTutNightMode();
  holderMask->SetActive(false);
  if (!shows) co_return;
  GameData::I->SetisShowTutNightMode(false);
  co_await Seconds(0.4f);  // the popup has grown to its size
  holderMask->SetActive(true);
  StaysAt::Set(masked, nightModeRow);
}

void SettingPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// It marks the balls in the pictures of quests and festivals.
void SettingPopup::TellOfColourHelp() {
  if (SoundController::IsColorblind()) TextFlyPopup::Show({.term = "ColourHelpOn_Name"});
}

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

// Whoever copies one from a letter takes blanks and a line break along.
static std::string WithoutSpace(const std::string& text) {
  std::string code;
  for (char32_t each : Text::Characters(text))
    if (!Text::IsSpace(each)) Text::Append(code, each);
  return code;
}

void SettingPopup::Paste() { InputGiftCode->SetText(WithoutSpace(DeviceInfo::Clipboard())); }

Task<> SettingPopup::Redeem() {
  std::string code = WithoutSpace(InputGiftCode->Text());
  if (code.empty()) co_return;
  InputGiftCode->SetText("");
  if (!TextValidate::IsInputGiftCodeValid(code)) co_return;
  ServerWait wait(ServerWait::MayLeave);
  GiftCodeHandler::eResult result = co_await GiftCodeHandler::PostApplyGiftCode(code, &wait);
  if (result == GiftCodeHandler::eResult::NoAnswer && InputGiftCode->Text().empty())
    InputGiftCode->SetText(code);  // for another try
  if (wait.IsLeft() || BaseMenu::IsShow(BaseChestRewardPopup::identifier)) co_return;  // the gift speaks for itself
  MessageMenu::Show(result == GiftCodeHandler::eResult::Accepted  ? eMessageText::GiftCodeSuccess
                    : result == GiftCodeHandler::eResult::Refused ? eMessageText::GiftCodeFail
                                                                  : eMessageText::ErrorAPI);
}

// ---- Taps that only testers know

bool SettingPopup::IsTestMode() {
  return (Developer::On || AuthenManager::HasAuthenUserTest) && Preferences::GetInt(TEST_MODE) == 1;
}

// True when the last one was tapped.
static bool GoesOn(const std::vector<std::string>& rule, size_t& index, const std::string& tapped, bool& known) {
  if (index >= rule.size() || rule[index] != tapped) return false;
  known = true;
  if (++index < rule.size()) return false;
  index = 0;
  return true;
}

// False when neither list goes on so.
bool SettingPopup::FollowCheatRules(const std::string& tapped) {
  bool known = false;
  if (GoesOn(CheatRule, cheatBetaIndex, tapped, known)) SwitchTestMode();
  if (GoesOn(CheatShowLevelPackRule, cheatLevelPackIndex, tapped, known)) levelPackText->SetActive(true);
  return known;
}

void SettingPopup::CheckCheatRules(const std::string& tapped) {
  if (FollowCheatRules(tapped)) return;
  cheatBetaIndex = cheatLevelPackIndex = 0;
  FollowCheatRules(tapped);  // a wrong tap may be the first one of a new try
}

Task<> SettingPopup::SwitchTestMode() {
  int isOn = 1 - Preferences::GetInt(TEST_MODE);
  Preferences::SetInt(TEST_MODE, isOn);
  BaseMenu::Hide(identifier);
  // The button that would bring a moved clock back goes with the mode.
  bool signsInAnew = !isOn && OnlineManager::I->CheatAddHour() != 0;
  if (signsInAnew) OnlineManager::I->SetCheatAddHour(0);
  if (AuthenManager::I->GetUserTestType() != eUserTestType::Beta) {
    bool registered = co_await AuthenManager::I->PostRegisterTest();
    signsInAnew |= registered;
  }
  if (signsInAnew) AuthenManager::I->RestartAuthentication();
}
