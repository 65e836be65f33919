// NewsPopups.cpp: what the popups show, and when each of them greets the player.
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
#include "online/api/GiftBox.h"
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
// The game ends, so that the store can replace it.
void NewVersionPopup::OnYes() {
  if (HandleRating::LinkToStore()) Engine::Quit();
}

// The player gives the permission in the settings of the device.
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
  const auto type = Parse<ePrimitiveRewardType>(info->reward.type);
  const auto addType = Parse<ePrimitiveRewardAddType>(info->reward.addType);
  const bool hasReward = type && addType;
  rewardItem->SetActive(hasReward);
  if (hasReward) rewardItem->SetUI(*type, *addType, info->reward.amount);
  if (!info->iconName.empty())
    NetPicture::Show(iconApp,
                     OnlineConfig::GetFolderURL(eOnlineFolderKey::CROSS_PROMOTION) + Encoding::ForUrl(info->iconName) + ".png");
}

void NewVersionInstallPopup::HandleSafeChoice() {
  if (!info || info->hasBtnClose) Close();
}

// Preferences
static constexpr const char* OTHER_GAME_SHOWN = "OtherGameShown";  // the day on which another game was last presented
static constexpr const char* OTHER_GAME_TAKEN = "OtherGameTaken";  // the title of the game that the player last looked at

void NewVersionInstallPopup::OnYes() {
  // The link comes from the server, so only safe addresses are opened.
  if (info && info->appLink.starts_with("https://")) DeviceInfo::OpenAddress(info->appLink);
  if (info) Preferences::SetText(OTHER_GAME_TAKEN, info->title);
  Close();
}

// ---- When they greet

// Once a day, until the player has looked at the game.
static Routine CRNewGameInstall() {
  std::shared_ptr<NewVersionAppInfo> game = GameRemoteConfig::I->new_game_install();
  if (!game || game->title.empty() || game->title == Preferences::GetText(OTHER_GAME_TAKEN)) co_return;
  if (Preferences::GetInt(OTHER_GAME_SHOWN) == TimeOnline::Today()) co_return;
  MenuParams parameters = {game};
  co_await Home::CRWaitToShowPopup(NewVersionInstallPopup::identifier, parameters);
  Preferences::SetInt(OTHER_GAME_SHOWN, TimeOnline::Today());
}

static bool IsVersionPromptDue() {
  constexpr int64_t DAY = TimeOnline::allSecondsInADay;
  const int64_t last = GameData::I->timeShowNewVersionPopup();
  const bool wasNeverAnswered = last < 0;
  return wasNeverAnswered || TimeOnline::WallClock() / DAY != last / DAY;
}
Task<> NewVersionPopup::Ask() {
  if (!IsVersionPromptDue()) co_return;
  GameData::I->SettimeShowNewVersionPopup(TimeOnline::WallClock());
  const bool isAnswered = co_await BaseMenu::ShowAndWait(identifier);
  if (!isAnswered) GameData::I->SettimeShowNewVersionPopup(-1);
}

// The game was updated: asks the server for the gift that comes with it. It arrives in the player's mailbox.
static Task<> FetchUpdateGift() {
  bool hasArrived = co_await OnlineManager::I->PostCheatUpgradeVersion();
  if (hasArrived) hasArrived = co_await OnlineManager::I->UpdateGiftData();
  const bool isTakenAlready = hasArrived && !GiftBox::I->HasUpdateGift();
  if (isTakenAlready) GameData::I->SetisClaimGiftUpdateVersion(false);
}

static Routine CRUpdateVersion() {
  constexpr int NO_UPDATE = 1, NEWER_VERSION = 2;  // values of ServerStatusChecker::update
  const int update = ServerStatusChecker::update();
  if (GameData::I->isClaimGiftUpdateVersion() && !GiftBox::I->HasUpdateGift()) FetchUpdateGift();
  const bool hasGift = GameData::I->isClaimGiftUpdateVersion() && GiftBox::I->HasUpdateGift();
  // The mailbox opens together with the teams. Before that the gift waits there, and this popup waits with it.
  if (hasGift && TeamManager::IsUnlockTeam()) {
    co_await Home::CRWaitToShowPopup("Popup/NewUpdatePopup");
    GameData::I->SetisClaimGiftUpdateVersion(false);
  } else if (update == NEWER_VERSION && IsVersionPromptDue()) {
    co_await Home::CRWaitUntilFree();
    co_await NewVersionPopup::Ask();
  } else if (update == NEWER_VERSION || (update != NO_UPDATE && !GameRemoteConfig::I->forceUpdate())) {
    OnlineManager::I->TryUpdateGiftDataWithTimeConstraint();
  }
}

// Once, to players who have come so far. At the first of these levels the chests of level 20 greet instead.
static Routine CRFollowUs() {
  constexpr int FIRST_LEVEL = 20, LAST_LEVEL = 22;
  if (std::string_view(GlobalConstants::WebFacebookPage).empty()) co_return;
  const int wonLevels = GameData::I->MaxLevelPlayed();
  if (!GameData::I->isShowFollowUs() || wonLevels < FIRST_LEVEL || wonLevels > LAST_LEVEL) co_return;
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
