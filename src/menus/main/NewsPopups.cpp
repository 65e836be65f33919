#include "menus/main/NewsPopups.h"

#include "config/GlobalConstants.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/NetPicture.h"
#include "framework/ui/BaseMenu.h"
#include "framework/util/HandleRating.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/widgets/RewardItemBase.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerStatusChecker.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"

FIELDS_OF(NewsPopup)
FIELDS_OF(NewVersionPopup, yes)
FIELDS_OF(AllowTrackingPopup)
FIELDS_OF(FollowUsPopup)
FIELDS_OF(NewVersionInstallPopup, btnClose, textContent, textAppName, textAppDescription, iconApp, stars, rewardItem)
METHODS_OF(NewsPopup, OnYes, Close)

void NewsPopup::Close() { BaseMenu::Hide(UIIdentifier, {.onComplete = callback}); }

void NewVersionPopup::Init(const MenuParams& initParams) {
  NewsPopup::Init(initParams);
  yes->SetActive(HandleRating::HasStore());
}
// The store takes over.
void NewVersionPopup::OnYes() {
  if (HandleRating::LinkToStore()) Engine::Quit();
}

// The choice is made in the settings of the device.
void AllowTrackingPopup::OnYes() { Engine::Quit(); }

void FollowUsPopup::OnYes() { DeviceInfo::OpenAddress(GlobalConstants::WebFacebookPage); }

// ---- Another game

void NewVersionInstallPopup::Init(const MenuParams& initParams) {
  info = initParams.Get<std::shared_ptr<NewVersionAppInfo>>(0);
  callback = initParams.Get<Action<>>(1);
  if (!info) return;
  btnClose->SetActive(info->hasBtnClose);
  textContent->SetText(Text::Replace(Terms::Get("NewGame_Name"), GlobalConstants::X, info->title));
  textAppName->SetText(info->appName);
  textAppDescription->SetText(info->description);
  for (size_t i = 0; i < stars.size(); i++) stars[i]->SetActive(int(i) < info->star);
  auto type = Parse<ePrimitiveRewardType>(info->reward.type);
  auto addType = Parse<ePrimitiveRewardAddType>(info->reward.addType);
  rewardItem->SetActive(type && addType);
  if (type && addType) rewardItem->SetUI(*type, *addType, info->reward.amount);
  if (!info->iconName.empty())
    NetPicture::Show(iconApp,
                     OnlineConfig::GetFolderURL(eOnlineFolderKey::CROSS_PROMOTION) + Encoding::ForUrl(info->iconName) + ".png");
}

void NewVersionInstallPopup::HandleSafeChoice() {
  if (!info || info->hasBtnClose) Close();
}

static constexpr const char *OTHER_GAME_SHOWN = "OtherGameShown", *OTHER_GAME_TAKEN = "OtherGameTaken";  // a day; a title

// What comes from outside leads to safe addresses only.
void NewVersionInstallPopup::OnYes() {
  if (info && info->appLink.starts_with("https://")) DeviceInfo::OpenAddress(info->appLink);
  if (info) Preferences::SetText(OTHER_GAME_TAKEN, info->title);
  Close();
}

// ---- When they show

// Once a day, and never again to who has looked at it.
static Routine CRNewGameInstall() {
  std::shared_ptr<NewVersionAppInfo> game = GameRemoteConfig::I->new_game_install();
  if (!game || game->title.empty() || game->title == Preferences::GetText(OTHER_GAME_TAKEN)) co_return;
  if (Preferences::GetInt(OTHER_GAME_SHOWN) == TimeOnline::Today()) co_return;
  MenuParams parameters = {game};
  co_await Home::CRWaitToShowPopup(NewVersionInstallPopup::identifier, parameters);
  Preferences::SetInt(OTHER_GAME_SHOWN, TimeOnline::Today());
}

static bool IsVersionPromptDue() {
  int64_t last = GameData::I->timeShowNewVersionPopup();
  return last < 0 || TimeOnline::WallClock() / TimeOnline::allSecondsInADay != last / TimeOnline::allSecondsInADay;
}
Task<> NewVersionPopup::Ask() {
  if (!IsVersionPromptDue()) co_return;
  GameData::I->SettimeShowNewVersionPopup(TimeOnline::WallClock());
  bool isAnswered = co_await BaseMenu::ShowAndWait(identifier);
  if (!isAnswered) GameData::I->SettimeShowNewVersionPopup(-1);
}

// Where the mailbox can't be opened yet, the gift waits there, and the thanks wait with it.
static Task<> FetchUpdateGift() {
  bool given = co_await OnlineManager::I->PostCheatUpgradeVersion();
  if (given) given = co_await OnlineManager::I->UpdateGiftData();
  if (given && !OnlineManager::I->HasUpdateGift()) GameData::I->SetisClaimGiftUpdateVersion(false);  // he has had it
}

static Routine CRUpdateVersion() {
  constexpr int NONE = 1, NEWER = 2;
  if (GameData::I->isClaimGiftUpdateVersion() && !OnlineManager::I->HasUpdateGift()) FetchUpdateGift();
  if (GameData::I->isClaimGiftUpdateVersion() && OnlineManager::I->HasUpdateGift() && TeamManager::IsUnlockTeam()) {
    co_await Home::CRWaitToShowPopup("Popup/NewUpdatePopup");
    GameData::I->SetisClaimGiftUpdateVersion(false);
  } else if (ServerStatusChecker::update == NEWER && IsVersionPromptDue()) {
    co_await Home::CRWaitUntilFree();
    co_await NewVersionPopup::Ask();
  } else if (ServerStatusChecker::update == NEWER || (ServerStatusChecker::update != NONE && !GameRemoteConfig::I->forceUpdate())) {
    OnlineManager::I->TryUpdateGiftDataWithTimeConstraint();
  }
}

// Once, to those who have come a long way, when nothing else greets them: the chests of level 20 go before.
static Routine CRFollowUs() {
  constexpr int FIRST_LEVEL = 20, LAST_LEVEL = 22;
  if (std::string_view(GlobalConstants::WebFacebookPage).empty()) co_return;
  int level = GameData::I->MaxLevelPlayed();
  if (!GameData::I->isShowFollowUs() || level < FIRST_LEVEL || level > LAST_LEVEL) co_return;
  co_await Home::CRWaitToShowPopup(FollowUsPopup::identifier);
  GameData::I->SetisShowFollowUs(false);
}

static Routine CRAllowTracking() {
  if (!GameData::I->CanShowAllowTracking()) co_return;
  co_await Home::CRWaitToShowPopup(AllowTrackingPopup::identifier);
  GameData::I->AddDayAllowTracking();
}

void SetNewsSteps() {
  Home::SetStep(eHomeStep::AllowTracking, {.run = &CRAllowTracking});
  Home::SetStep(eHomeStep::FollowUs, {.run = &CRFollowUs, .kind = eHomeKind::Leisure});
  Home::SetStep(eHomeStep::NewGameInstall, {.run = &CRNewGameInstall});
  Home::SetStep(eHomeStep::UpdateVersion, {.run = &CRUpdateVersion});
}
