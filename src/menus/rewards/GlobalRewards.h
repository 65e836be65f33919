// GlobalRewards.h: lets the widgets of rewards (RewardItemBase) fly to their counters, once the player has got the rewards.
//
//   GlobalRewards::UpdateRewardItemChest(given.infos, items, panel, {});   // makes the widgets: see RewardPanel.h
//   GlobalRewards::ShowGiven(items, given.coins);
#pragma once
#include "engine/core/Event.h"
#include "menus/rewards/RewardPanel.h"

class CoinsOnTheWay;
class RewardUserLeagueItem;
enum class BoosterType : int;
enum class ECollectionPack : int;
enum class eTEarnLocation : int;
enum class eTLocationType : int;

class GlobalRewards : public RewardTemplates, public RewardPanel {
 public:
  // Shows rewards that the player has been given already: the items fly to their counters, then packs of cards open. `coins`
  // are those that the counter leaves out until they land; after a purchase GameIAP knows them. `onEnd` runs once, also if
  // the show is cut short.
  static void ShowGiven(const Items& items, std::shared_ptr<CoinsOnTheWay> coins = {}, Action<> onEnd = {});
  // Only lets the items fly.
  static void PlayAnimCollectItem(const Items& listRewardItem, float delayTime = 0, bool isSpawnNew = true,
                                  Action<> onComplete = {});
  // Those that fly to a counter.
  static Items GetListRewardItemAnimCollect(const Items& curRewardList);
  static void UpdateRewardUserItem(const std::vector<Ref<RewardUserLeagueItem>>& items);

  // ---- Boosters that the player can't use yet
  static bool CheckUnlockBooster(BoosterType boosterType);
  // Does the player get coins in place of this booster? Then `coin` is set to how many.
  static bool CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin);

  // Adds to the reward of the same kind, if the list has one.
  static void AddRewardItem(std::vector<PrimitiveRewardInfo>& listInfo, ePrimitiveRewardType rewardType, int amount,
                            ePrimitiveRewardAddType addType);

  // ---- These also give
  // They give the player the rewards that the items show, then let these fly and open packs of cards. Where the rewards come
  // from a table or record, give those with GivenRewards::Give, and call ShowGiven.
  static void HandleRewardItem(const Items& listRewardItem, eTEarnLocation reason, eTLocationType locationType, float delayTime = 0,
                               bool isSpawnNew = true, Action<> onComplete = {});
  static void HandleRewardItem(const Items& listRewardItem, ECollectionPack collectPackType, eTEarnLocation reason,
                               eTLocationType locationType, float delayTime = 0, bool isSpawnNew = true, Action<> onComplete = {});
};
