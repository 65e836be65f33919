// SettingPopup.cpp: the switches, the player's account, gift codes, and the taps with which testers switch on their tools.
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

static constexpr const char* TEST_MODE = "IsTestMode";  // preference

// Flips a switch. Its sound comes first, so that it is heard when the player switches sounds off.
template <bool (*IS)(), void (*SET)(bool), Ref<ButtonToggle> SettingPopup::* TOGGLE>
void SettingPopup::OnToggle() {
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  SET(!IS());
  (this->*TOGGLE)->SetState(IS());
  CheckCheatRules((this->*TOGGLE)->object->name);
}

void SettingPopup::Awake() {
  nightModeRow->SetActive(GameManager::I->hasShowNight);
  ButtonContact->SetActive(!std::string_view(GlobalConstants::MailContact).empty());
  ButtonRate->SetActive(HandleRating::HasStore());
  FitHeight();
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
  ButtonLoginSocial->AddSilentListener(Do(this, [this] { LeadTo(SocialLoginPopup::identifier); }));
  ButtonLogoutSocial->AddSilentListener(Do(this, [this] { LeadTo(SocialLogoutPopup::identifier); }));
  ButtonDelete->AddSilentListener(Do(this, [this] { LeadTo(DeleteDataPopup::identifier); }));
  ButtonHelp->AddSilentListener(Action<>(&CustomerSupportHandler::ShowFAQ));
  ButtonLanguage->AddSilentListener(Do(this, [this] { LeadTo(ChooseLanguagePopup::identifier); }));
  ButtonRate->AddSilentListener(Do(this, [this] { LeadTo(RateUsPopup::identifier); }));
  ButtonContact->AddSilentListener(Do(this, [this] { LeadTo(FeedBackPopup::identifier); }));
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

// The popup is lower by the rows that are hidden.
void SettingPopup::FitHeight() {
  constexpr float HEIGHT_OF_SWITCH = 112, HEIGHT_OF_BUTTONS = 138, HEIGHT_OF_LINKS = 70;
  const bool hasButtons = ButtonContact->object->ActiveSelf() || ButtonRate->object->ActiveSelf();
  float hiddenHeight = 0;
  if (!nightModeRow->ActiveSelf()) hiddenHeight += HEIGHT_OF_SWITCH;
  if (!hasButtons) hiddenHeight += HEIGHT_OF_BUTTONS;
  if (!WebLinks::HasAny()) hiddenHeight += HEIGHT_OF_LINKS;
  object->SetSize(object->Size() - Vec2(0, hiddenHeight));
}

void SettingPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ButtonSound->SetState(SoundController::IsSoundOn());
  ButtonMusic->SetState(SoundController::IsMusicOn());
  ButtonVibration->SetState(SoundController::IsVibration());
  ButtonColorblind->SetState(SoundController::IsColorblind());
  ButtonNightMode->SetState(SoundController::IsNightMode());
  InputGiftCode->SetText("");
  const std::string& remotePack = RemoteLevelDownloadManager::I->NormalLevelPackName;
  const bool isRemotePackPlayed = RollixController::I->IsLoadRemoteLevel && !remotePack.empty() && remotePack != "0";
  levelPackText->SetText(isRemotePackPlayed ? remotePack : "Normal");
  UpdateAccount();
  ShowNightHint();
}
void SettingPopup::OnEnable() { Listen(AuthenManager::EventOnUserTypeChanged, &SettingPopup::UpdateAccount); }

Task<> SettingPopup::ShowNightHint() {
  constexpr int MORNING = 6, EVENING = 18;  // hours
  constexpr float SECONDS_UNTIL_POPUP_HAS_GROWN = 0.4f;
  const int hour = DateTime::Now().Hour();
  const bool isDark = hour < MORNING || hour >= EVENING;
  const bool canSwitchOn = GameManager::I->hasShowNight && !SoundController::IsNightMode();
  const bool isDue = isDark && canSwitchOn && GameData::I->isShowTutNightMode();
  holderMask->SetActive(false);
  if (!isDue) co_return;
  GameData::I->SetisShowTutNightMode(false);
  co_await Seconds(SECONDS_UNTIL_POPUP_HAS_GROWN);
  holderMask->SetActive(true);
  StaysAt::Set(masked, nightModeRow);
}

void SettingPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// In a level the player may see no difference at once, since the help marks balls in the pictures of quests and festivals.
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
  bool isTester = account.GetUserTestType() != eUserTestType::None && AuthenManager::HasAuthenUserTest();
  TextInfoServerUser->SetActive(isTester);
  TextInfoServerUser->SetText("Server Release / User " + NameOf(account.GetUserTestType()));
}

void SettingPopup::LeadTo(const char* popup) {
  Action<> back([] { BaseMenu::Show(identifier); });
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [=] { BaseMenu::Show(popup, {back}); })});
}

// ---- Gift codes

// A code that was copied from a letter may have blanks and a line break around it.
static std::string WithoutSpace(const std::string& text) {
  std::string code;
  for (char32_t each : Text::Characters(text))
    if (!Text::IsSpace(each)) Text::Append(code, each);
  return code;
}

void SettingPopup::Paste() { InputGiftCode->SetText(WithoutSpace(DeviceInfo::Clipboard())); }

Task<> SettingPopup::Redeem() {
  const std::string code = WithoutSpace(InputGiftCode->Text());
  if (code.empty()) co_return;
  InputGiftCode->SetText("");
  if (!TextValidate::IsInputGiftCodeValid(code)) co_return;
  ServerWait wait(ServerWait::MayLeave);
  using enum GiftCodeHandler::eResult;
  const GiftCodeHandler::eResult result = co_await GiftCodeHandler::PostApplyGiftCode(code, &wait);
  const bool canTryAgain = result == NoAnswer && InputGiftCode->Text().empty();
  if (canTryAgain) InputGiftCode->SetText(code);
  const bool isGiftShown = BaseMenu::IsShow(BaseChestRewardPopup::identifier);
  if (wait.IsLeft() || isGiftShown) co_return;
  if (result == Accepted) MessageMenu::Show(eMessageText::GiftCodeSuccess);
  else if (result == Refused) MessageMenu::Show(eMessageText::GiftCodeFail);
  else MessageMenu::Show(eMessageText::ErrorAPI);
}

// ---- Taps that only testers know

bool SettingPopup::IsTestMode() {
  return (Developer::On || AuthenManager::HasAuthenUserTest()) && Preferences::GetInt(TEST_MODE) == 1;
}

// What a tap means for a list of taps.
enum class eTap { Wrong, Next, Last };
static eTap CountTap(const std::vector<std::string>& list, size_t& countSoFar, const std::string& tapped) {
  const bool isNext = countSoFar < list.size() && list[countSoFar] == tapped;
  if (!isNext) return eTap::Wrong;
  countSoFar++;
  if (countSoFar < list.size()) return eTap::Next;
  countSoFar = 0;
  return eTap::Last;
}

bool SettingPopup::FollowCheatRules(const std::string& tapped) {
  const eTap forTestMode = CountTap(CheatRule, cheatBetaIndex, tapped);
  const eTap forLevelPack = CountTap(CheatShowLevelPackRule, cheatLevelPackIndex, tapped);
  if (forTestMode == eTap::Last) SwitchTestMode();
  if (forLevelPack == eTap::Last) levelPackText->SetActive(true);
  return forTestMode != eTap::Wrong || forLevelPack != eTap::Wrong;
}

void SettingPopup::CheckCheatRules(const std::string& tapped) {
  if (FollowCheatRules(tapped)) return;
  cheatBetaIndex = cheatLevelPackIndex = 0;
  FollowCheatRules(tapped);  // The wrong tap may be the first one of a new try.
}

Task<> SettingPopup::SwitchTestMode() {
  const bool isOn = Preferences::GetInt(TEST_MODE) == 0;
  Preferences::SetInt(TEST_MODE, isOn ? 1 : 0);
  BaseMenu::Hide(identifier);
  // Testers can move the clock. Without the tester mode they couldn't move it back, so that happens here.
  const bool mustResetClock = !isOn && OnlineManager::I->CheatAddHour() != 0;
  if (mustResetClock) OnlineManager::I->SetCheatAddHour(0);
  bool hasRegistered = false;
  if (AuthenManager::I->GetUserTestType() != eUserTestType::Beta) hasRegistered = co_await AuthenManager::I->PostRegisterTest();
  if (mustResetClock || hasRegistered) AuthenManager::I->RestartAuthentication();
}
