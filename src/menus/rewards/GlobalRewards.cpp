// GlobalRewards.cpp: shows what the player has been given, and answers small questions about rewards.
#include "menus/rewards/GlobalRewards.h"

#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/rewards/AddRewards.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/main/MainMenu.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "menus/rewards/ItemRewardFlyPopup.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/rewards/RewardTurns.h"
#include "menus/rewards/RewardUserLeagueItem.h"
#include "player/collection/CollectionEnums.h"
#include "player/levels/PuzzleData.h"
#include "sales/GameIAP.h"

// ---- Showing what the player has been given

void GlobalRewards::PlayAnimCollectItem(const Items& listRewardItem, float delayTime, bool isSpawnNew, Action<> onComplete) {
  ItemRewardFlyPopup::ShowFly(listRewardItem, {.delayTime = delayTime, .isSpawnNew = isSpawnNew, .onComplete = onComplete});
}

// Takes the infos out of the widgets, so that later turns don't depend on widgets that may be gone
// by then. Empty refs are left out.
static std::vector<PrimitiveRewardInfo> InfosOf(const GlobalRewards::Items& items) {
  std::vector<PrimitiveRewardInfo> infos;
  for (const Ref<RewardItemBase>& item : items)
    if (item) infos.push_back(item->Info());
  return infos;
}

// Lands the coins even if the flight had none or was cut short; after a normal flight the first
// coin has already done so. The packs wait for this, and `onEnd` waits for the packs.
static Routine CRAfterFlight(std::vector<PrimitiveRewardInfo> shown, std::shared_ptr<CoinsOnTheWay> coins, Action<> onEnd) {
  while (FlyPopup::IsAnyShown()) co_await NextFrame();
  coins->Land();
  co_await RewardTurns::CROpenPacks(shown);
  onEnd();
}

// Splits the show in two: the flights start at once, while the landing of the coins, the packs and
// `onEnd` are queued as a turn. Items that are inactive or stay where they are don't fly, but
// their infos still go into that turn, so a pack among them is opened as well.
void GlobalRewards::ShowGiven(const Items& items, std::shared_ptr<CoinsOnTheWay> coins, Action<> onEnd) {
  if (!coins) coins = GameIAP::TakeCoins();
  // An empty set of coins stands in when there are none, so that the code below can call Land
  // without a check.
  if (!coins) coins = std::make_shared<CoinsOnTheWay>();
  Items flying;
  for (const Ref<RewardItemBase>& item : items)
    if (item && item->ActiveInTree() && !item->Stays()) flying.push_back(item);
  auto landed = Do(CanvasManager::I.Get(), [coins] { coins->Land(); });
  // With home in front, each kind has its own place to fly to. Elsewhere the items play their
  // collecting animation where they stand, and CoinFlyPopup adds coins that start at the first
  // coin item, however many coin items there are.
  if (MainMenu::IsHomeInFront()) {
    ItemRewardFlyPopup::ShowFlyToTarget(flying, {.onClaimCoin = landed});
  } else if (!flying.empty()) {
    // Away from home only coins have a counter.
    const bool isCounterCovered = !BaseMenu::IsShow(MainMenu::identifier) || CanvasManager::IsPopupShown();
    ItemRewardFlyPopup::ShowFly(flying, {});
    const auto coin = std::ranges::find_if(flying, [](const auto& item) { return IsCoinType(item->Type); });
    if (coin != flying.end())
      CoinFlyPopup::Show({.StartPos = (*coin)->CoinPos(), .OnFirstCoin = landed, .isOwnCoinBar = isCounterCovered});
  }
  // Added last, after the popups have been opened, since CRAfterFlight waits only while one of
  // them is shown.
  RewardTurns::I->Add(CRAfterFlight(InfosOf(items), coins, onEnd));
}

void GlobalRewards::HandleRewardItem(const Items& listRewardItem, eTEarnLocation reason, eTLocationType locationType,
                                     float delayTime, bool isSpawnNew, Action<> onComplete) {
  HandleRewardItem(listRewardItem, ECollectionPack::None, reason, locationType, delayTime, isSpawnNew, onComplete);
}

// Gives first and shows afterwards: the infos are read from the items, completed by the pack,
// claimed, and only then do the items fly. `onComplete` belongs to the flight, so it doesn't wait
// for the packs to open.
void GlobalRewards::HandleRewardItem(const Items& listRewardItem, ECollectionPack collectPackType, eTEarnLocation reason,
                                     eTLocationType locationType, float delayTime, bool isSpawnNew, Action<> onComplete) {
  std::vector<PrimitiveRewardInfo> rewards = InfosOf(listRewardItem);
  // A pack that the items already show isn't given a second time. For example, coins alone with a
  // `collectPackType` become two infos, coins and one pack; if a pack of any type is among the
  // items, `collectPackType` adds nothing.
  const bool hasPack = std::ranges::any_of(rewards, &IsCollectionPackType, &PrimitiveRewardInfo::Type);
  if (collectPackType != ECollectionPack::None && !hasPack)
    rewards.emplace_back(ConvertToPrimitiveType(collectPackType), 1, ePrimitiveRewardAddType::CollectionPack);
  PrimitiveRewardInfo::ClaimAll(rewards, locationType, reason);
  PlayAnimCollectItem(listRewardItem, delayTime, isSpawnNew, onComplete);
  RewardTurns::I->Add(RewardTurns::CROpenPacks(rewards));
}

// ---- Boosters that the player can't use yet

bool GlobalRewards::CheckUnlockBooster(BoosterType boosterType) { return PuzzleData::I->IsBoosterUnlocked(boosterType); }

// `coin` is set to 0 first, so it holds a defined value also when the answer is false: for None,
// and for a booster that the player can already use. The amount comes from the table in
// GameConfig.
bool GlobalRewards::CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin) {
  coin = 0;
  if (boosterType == BoosterType::None || CheckUnlockBooster(boosterType)) return false;
  coin = ConfigConvertBoosterToCoin::ConvertBoosterToCoin(boosterType, addType, amount,
                                                          GameConfig::I->configConvertBoosterToCoin->records);
  return true;
}

// ---- Lists

void GlobalRewards::AddRewardItem(std::vector<PrimitiveRewardInfo>& listInfo, ePrimitiveRewardType rewardType, int amount,
                                  ePrimitiveRewardAddType addType) {
  AddRewards(listInfo, {PrimitiveRewardInfo(rewardType, amount, addType)});
}

// Picks coins, festival rewards and boosters, in their old order. Unlike InfosOf, it reads each
// item without a check, so the list must hold no empty refs.
GlobalRewards::Items GlobalRewards::GetListRewardItemAnimCollect(const Items& curRewardList) {
  Items flying;
  for (const Ref<RewardItemBase>& item : curRewardList)
    if (IsCoinType(item->Type) || IsDoubleFestivalType(item->Type) || IsBoosterType(item->Type)) flying.push_back(item);
  return flying;
}

void GlobalRewards::UpdateRewardUserItem(const std::vector<Ref<RewardUserLeagueItem>>& items) {
  // Places are counted from 1: items[0] is updated with 1.
  for (size_t i = 0; i < items.size(); i++) items[i]->UpdateUI(int(i) + 1);
}
