// SettingPopup.cpp: what each button of the settings does.
#include "menus/popups/SettingPopup.h"

#include "config/GlobalConstants.h"
#include "engine/core/DateTime.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/ButtonToggle.h"
#include "framework/ui/StaysAt.h"
#include "framework/util/HandleRating.h"
#include "level/config/RemoteLevelDownloadManager.h"
#include "level/session/RollixController.h"
#include "menus/popups/LanguageAndIconPopups.h"
#include "menus/popups/Notices.h"
#include "menus/popups/TesterMode.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/WebLinks.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DeleteDataPopup.h"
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

void SettingPopup::Awake() {
  nightModeRow->SetActive(GameManager::I->hasShowNight);
  ButtonContact->SetActive(!std::string_view(GlobalConstants::MailContact).empty());
  ButtonRate->SetActive(HandleRating::HasStore());
  // Must follow the lines above: it measures by which rows are active.
  FitHeight();
  ListenToSwitches();
  ListenToAccount();
  ListenToHelp();
}

// ---- Switches

void SettingPopup::ListenToSwitches() {
  ButtonSound->OnClick.Add(this, &SettingPopup::FlipSound);
  ButtonMusic->OnClick.Add(this, &SettingPopup::FlipMusic);
  ButtonVibration->OnClick.Add(this, &SettingPopup::FlipVibration);
  ButtonColorblind->OnClick.Add(this, &SettingPopup::FlipColorblind);
  ButtonNightMode->OnClick.Add(this, &SettingPopup::FlipNightMode);
  // Both buttons take the cover away, but only the second one changes a setting.
  btnDisableTut->AddListener(Do(this, [this] { holderMask->SetActive(false); }));
  buttonTut->AddListener(Do(this, [this] {
    holderMask->SetActive(false);
    // Goes through the switch itself, so that this counts as a normal tap with its sound, its
    // saved state and its new picture.
    ButtonNightMode->Click();
  }));
}

void SettingPopup::FlipSound() { Flip(*ButtonSound, SoundController::IsSoundOn(), &SoundController::SetIsSoundOn); }
void SettingPopup::FlipMusic() { Flip(*ButtonMusic, SoundController::IsMusicOn(), &SoundController::SetIsMusicOn); }
void SettingPopup::FlipVibration() { Flip(*ButtonVibration, SoundController::IsVibration(), &SoundController::SetIsVibration); }
void SettingPopup::FlipNightMode() { Flip(*ButtonNightMode, SoundController::IsNightMode(), &SoundController::SetIsNightMode); }
void SettingPopup::FlipColorblind() {
  Flip(*ButtonColorblind, SoundController::IsColorblind(), &SoundController::SetIsColorblind);
  // Comes after Flip, because it reads the new state: switching the help off shows no text.
  TellOfColourHelp();
}

// The sound comes first, so that it is heard when the player switches sounds off.
void SettingPopup::Flip(const ButtonToggle& button, bool isOn, void (*set)(bool)) {
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  set(!isOn);
  // The pictures are read back from SoundController and not flipped here, so they can't drift away
  // from the stored state.
  ShowSwitches();
  // The switches can be part of the testers' codes, which know buttons by the names of their
  // objects.
  CheckCheatRules(button.object->name);
}

void SettingPopup::ShowSwitches() {
  ButtonSound->SetState(SoundController::IsSoundOn());
  ButtonMusic->SetState(SoundController::IsMusicOn());
  ButtonVibration->SetState(SoundController::IsVibration());
  ButtonColorblind->SetState(SoundController::IsColorblind());
  ButtonNightMode->SetState(SoundController::IsNightMode());
}

// In a level the player may see no difference at once, since the help marks balls in the pictures of quests and festivals.
void SettingPopup::TellOfColourHelp() {
  if (SoundController::IsColorblind()) TextFlyPopup::Show({.term = "ColourHelpOn_Name"});
}

// ---- Opening

// The popup is lower by the rows that are hidden.
void SettingPopup::FitHeight() {
  // Heights of the rows in the layout. Without the night mode and the links, for example, the
  // popup gets 112 + 70 = 182 lower.
  constexpr float HEIGHT_OF_SWITCH = 112, HEIGHT_OF_BUTTONS = 138, HEIGHT_OF_LINKS = 70;
  // Contact and rating share one row, so its height is saved only if both buttons are hidden.
  const bool hasButtons = ButtonContact->object->ActiveSelf() || ButtonRate->object->ActiveSelf();
  float hiddenHeight = 0;
  if (!nightModeRow->ActiveSelf()) hiddenHeight += HEIGHT_OF_SWITCH;
  if (!hasButtons) hiddenHeight += HEIGHT_OF_BUTTONS;
  if (!WebLinks::HasAny()) hiddenHeight += HEIGHT_OF_LINKS;
  // Takes the height off the present size, so this may run only once for each popup object; a
  // second call would shrink it again. That is why Awake calls it and Init doesn't.
  object->SetSize(object->Size() - Vec2(0, hiddenHeight));
}

void SettingPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  // The states may have changed since the popup was last open, so each opening reads them again.
  ShowSwitches();
  InputGiftCode->SetText("");
  const std::string& remotePack = RemoteLevelDownloadManager::I->NormalLevelPackName;
  // An empty name and "0" both mean that there is no remote pack. The label then says "Normal",
  // even if the remote flag is set.
  const bool isRemotePackPlayed = RollixController::I->IsLoadRemoteLevel && !remotePack.empty() && remotePack != "0";
  levelPackText->SetText(isRemotePackPlayed ? remotePack : "Normal");
  UpdateAccount();
  ShowNightHint();
}
// The account can change while the settings are open; the buttons and the id then follow at once.
void SettingPopup::OnEnable() { Listen(AuthenManager::EventOnUserTypeChanged, &SettingPopup::UpdateAccount); }

// Shows the hint if it is dark outside, the night mode exists and is off, and the hint is still
// due. Init doesn't wait for this task, so the rest of the popup is ready while the hint is
// pending.
Task<> SettingPopup::ShowNightHint() {
  constexpr int MORNING = 6, EVENING = 18;  // hours
  constexpr float SECONDS_UNTIL_POPUP_HAS_GROWN = 0.4f;
  const int hour = DateTime::Now().Hour();
  // The night spans midnight, hence "or": 18 and 5 o'clock are dark, 6 and 17 are not.
  const bool isDark = hour < MORNING || hour >= EVENING;
  const bool canSwitchOn = GameManager::I->hasShowNight && !SoundController::IsNightMode();
  const bool isDue = isDark && canSwitchOn && GameData::I->isShowTutNightMode();
  // Comes before the check, so that a cover left from an earlier opening never stays over the
  // settings.
  holderMask->SetActive(false);
  if (!isDue) co_return;
  // Cleared before the wait: the hint counts as shown even if the player closes the popup in these
  // 0.4 seconds.
  GameData::I->SetisShowTutNightMode(false);
  co_await Seconds(SECONDS_UNTIL_POPUP_HAS_GROWN);
  holderMask->SetActive(true);
  StaysAt::Set(masked, nightModeRow);
}

void SettingPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// ---- Account, gift codes and help

void SettingPopup::ListenToAccount() {
  // These three go through LeadTo, so the player comes back to the settings afterwards.
  ButtonLoginSocial->AddSilentListener(Do(this, [this] { LeadTo(SocialLoginPopup::identifier); }));
  ButtonLogoutSocial->AddSilentListener(Do(this, [this] { LeadTo(SocialLogoutPopup::identifier); }));
  ButtonDelete->AddSilentListener(Do(this, [this] { LeadTo(DeleteDataPopup::identifier); }));
  ButtonPasteGiftCode->AddListener(Do(this, [this] { GiftCodeHandler::Paste(InputGiftCode); }));
  ButtonRedeem->AddListener({this, &SettingPopup::Redeem});
  // Submitting the field does the same as the button.
  InputGiftCode->onSubmit.Add(this, &SettingPopup::Redeem);
}

void SettingPopup::Redeem() { GiftCodeHandler::Redeem(InputGiftCode); }

void SettingPopup::ListenToHelp() {
  ButtonHelp->AddSilentListener(Action<>(&CustomerSupportHandler::ShowFAQ));
  ButtonLanguage->AddSilentListener(Do(this, [this] { LeadTo(ChooseLanguagePopup::identifier); }));
  ButtonRate->AddSilentListener(Do(this, [this] { LeadTo(RateUsPopup::identifier); }));
  ButtonContact->AddSilentListener(Do(this, [this] { LeadTo(FeedBackPopup::identifier); }));
  // This button has no other task here than to count as a tap in the testers' codes.
  ButtonCheatRule->AddListener(Do(this, [this] { CheckCheatRules(ButtonCheatRule->object->name); }));
}

// Runs at each opening and whenever the type of user changes, so it sets every part anew, also
// those it hides.
void SettingPopup::UpdateAccount() {
  const AuthenManager& account = *AuthenManager::I;
  // Guests can log in and others can log out, so exactly one of the two buttons is visible.
  ButtonLoginSocial->SetActive(account.IsUserGuest());
  ButtonLogoutSocial->SetActive(!account.IsUserGuest());
  inforText->SetActive(!OnlineManager::I->IsUserIdEmpty());
  // With the id 42 and the country code DE this reads "ID: 42_DE".
  inforText->SetText("ID: " + OnlineManager::I->UserId() + "_" + OnlineManager::I->GetCountryCode());
  // Both are needed: a test type alone doesn't show the line.
  bool isTester = account.GetUserTestType() != eUserTestType::None && AuthenManager::HasAuthenUserTest();
  TextInfoServerUser->SetActive(isTester);
  TextInfoServerUser->SetText("Server Release / User " + NameOf(account.GetUserTestType()));
}

void SettingPopup::LeadTo(const char* popup) {
  Action<> back([] { BaseMenu::Show(identifier); });
  // The other popup opens only when the settings have closed, and gets the way back as its first
  // parameter. Only the pointer `popup` is copied into the action, so callers must pass a text
  // that lives on, such as an `identifier`.
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [=] { BaseMenu::Show(popup, {back}); })});
}

// ---- Taps that only testers know

bool SettingPopup::IsTestMode() { return TesterMode::IsOn(); }

// Every tap goes to both codes, and each keeps its own count, so their lists may share buttons.
// The code for the level pack comes first, because the next check usually leaves the method.
void SettingPopup::CheckCheatRules(const std::string& tapped) {
  if (codeForLevelPack.Tap(CheatShowLevelPackRule, tapped) == TapCode::eTap::Last) levelPackText->SetActive(true);
  if (codeForTesterMode.Tap(CheatRule, tapped) != TapCode::eTap::Last) return;
  // Nothing waits for this task: the settings close while it may still be talking to the server.
  TesterMode::Switch();
  BaseMenu::Hide(identifier);
}
