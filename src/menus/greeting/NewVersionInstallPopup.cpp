#include "menus/greeting/NewVersionInstallPopup.h"

#include <algorithm>

#include "config/GlobalConstants.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/GivenRewards.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/NetPicture.h"
#include "framework/core/SaveGameManager.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/OnlineConfig.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(NewVersionInstallPopup, btnClose, textContent, textAppName, textAppDescription, iconApp, stars, rewardItem)

// Preferences
static constexpr const char* OTHER_GAME_SHOWN = "OtherGameShown";  // the day on which another game was last presented
static constexpr const char* OTHER_GAME_TAKEN = "OtherGameTaken";  // the title of the game that the player last looked at

void NewVersionInstallPopup::Init(const MenuParams& initParams) {
  game = initParams.Get<std::shared_ptr<NewVersionAppInfo>>(0);
  callback = initParams.Get<Action<>>(1);
  if (!game) return;
  btnClose->SetActive(game->hasBtnClose);
  textContent->SetText(Text::Replace(Terms::Get("NewGame_Name"), GlobalConstants::X, game->title));
  textAppName->SetText(game->appName);
  textAppDescription->SetText(game->description);
  for (size_t i = 0; i < stars.size(); i++) stars[i]->SetActive(int(i) < game->star);
  const auto type = Parse<ePrimitiveRewardType>(game->reward.type);
  const auto addType = Parse<ePrimitiveRewardAddType>(game->reward.addType);
  const bool hasReward = type && addType;
  rewardItem->SetActive(hasReward);
  if (hasReward) rewardItem->SetUI(PrimitiveRewardInfo::ConvertToCoin(PrimitiveRewardInfo(*type, game->reward.amount, *addType)));
  if (!game->iconName.empty())
    NetPicture::Show(iconApp,
                     OnlineConfig::GetFolderURL(eOnlineFolderKey::CROSS_PROMOTION) + Encoding::ForUrl(game->iconName) + ".png");
}

void NewVersionInstallPopup::HandleSafeChoice() {
  if (!game || game->hasBtnClose) Close();
}

// The player gets the gift for the tap, since nobody can tell whether the other game is really installed.
void NewVersionInstallPopup::GiveReward() {
  const bool hasReward = rewardItem->object->ActiveSelf();
  if (!hasReward || !GameData::I->TakeGiftForOtherGame(game->title)) return;
  const GivenRewards given = GivenRewards::Give({rewardItem->Info()}, eTLocationType::progression, eTEarnLocation::welcomegift);
  SaveGameManager::I->SaveAsync();
  GlobalRewards::ShowGiven({rewardItem}, given.coins);
}

void NewVersionInstallPopup::OnYes() {
  if (IsClosing()) return;
  if (game) GiveReward();
  // The link comes from the server, so only safe addresses are opened.
  if (game && game->appLink.starts_with("https://")) DeviceInfo::OpenAddress(game->appLink);
  if (game) Preferences::SetText(OTHER_GAME_TAKEN, game->title);
  Close();
}

// ---- When it greets

// The player may have looked at it on another device, too. Then the progress knows that its gift was given.
static bool HasLookedAt(const NewVersionAppInfo& game) {
  const bool hasGift = std::ranges::count(GameData::I->Data.otherGamesRewarded, game.title) > 0;
  return hasGift || game.title == Preferences::GetText(OTHER_GAME_TAKEN);
}

static Routine CRNewGameInstall() {
  std::shared_ptr<NewVersionAppInfo> game = GameRemoteConfig::I->new_game_install();
  if (!game || game->title.empty() || HasLookedAt(*game)) co_return;
  if (Preferences::GetInt(OTHER_GAME_SHOWN) == TimeOnline::Today()) co_return;
  MenuParams parameters = {game};
  co_await Home::CRWaitToShowPopup(NewVersionInstallPopup::identifier, parameters);
  Preferences::SetInt(OTHER_GAME_SHOWN, TimeOnline::Today());
}

void NewVersionInstallPopup::HandInStep() { Home::SetStep(eHomeStep::NewGameInstall, {.run = &CRNewGameInstall}); }
