// GlobalRewards.h: fills a panel with the widgets of rewards (RewardItemBase), and lets these fly to their counters once the
// player has got the rewards.
//
//   GlobalRewards::UpdateRewardItemChest(chest.rewards, items, panel, {.setScaleVal = 0.8f});
//   GlobalRewards::ShowGiven(items, coins);
#pragma once
#include "engine/core/Event.h"

class CoinsOnTheWay;
class Object;
class RewardItemBase;
class RewardUserLeagueItem;
enum class BoosterType : int;
enum class ECollectionPack : int;
enum class ePrimitiveRewardAddType : int;
enum class ePrimitiveRewardType : int;
enum class eTEarnLocation : int;
enum class eTLocationType : int;
struct PrimitiveRewardInfo;

class GlobalRewards {
 public:
  // Can the player use this booster already?
  static bool CheckUnlockBooster(BoosterType boosterType);
  // If not, the player gets coins instead: then this returns true, and sets `coin` to how many.
  static bool CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin);

  using Items = std::vector<Ref<RewardItemBase>>;
  Items lstItemReward;             // templates: for things, for times, and for packs of cards
  Ref<RewardItemBase> cardReward;  // a template for a certain card, whatever the other templates are
  Ref<Object> imgPlus;             // a template for the sign between two rewards

  // The template for a reward; null if the list has none for it. `getIndex` chooses one by its place; -1: the kind of reward
  // decides. `isInfinityUI`: the list has five templates: for things, boosters for a time, powers for a time, boosters, and
  // packs of cards.
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType,
                                       int getIndex, bool isInfinityUI);
  // From `lstItemReward`.
  static RewardItemBase* GetItemReward(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);
  // For lists whose first template is for coins: coins, things, times, and packs of cards.
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);

  struct PanelOptions {
    bool isCheckLstChilds = false;  // Destroys everything else that stands in the panel.
    bool isUseImgPlus = false;      // Puts signs between the items of the first row.
    bool isSetSpecialCoin = false;  // The first of `rewardItemTemplates` is for coins alone.
    float setScaleVal = -1;         // scale of the items' content; -1: as in their template
    int maxLenghtLine = -1;         // items in a row; -1: all of them
    float setSizeX = -1;            // -1: rows become as wide as their items. Any other value: they keep their width.
    float offsetXSize = 0;          // How much wider than the rows the background is,
    float minXSize = 0;             // and how wide it is at least.
    Items rewardItemTemplates;      // If it is empty, `lstItemReward` is taken.
  };
  // Destroys the old items of a panel and makes new ones, in its rows "GroupReward1" and "GroupReward2" if it has such, else
  // in the panel itself. The items don't show anything yet: call SetUI on each, with the reward at the same place of
  // `listInfo`.
  static void UpdateRewardItemChest(const std::vector<PrimitiveRewardInfo>& listInfo, Items& lstRewardItem, Object* parent,
                                    const PanelOptions& options);
  // Adds to the reward of the same kind, if the list has one.
  static void AddRewardItem(std::vector<PrimitiveRewardInfo>& listInfo, ePrimitiveRewardType rewardType, int amount,
                            ePrimitiveRewardAddType addType);
  // Only those that fly to a counter.
  static Items GetListRewardItemAnimCollect(const Items& curRewardList);
  static void UpdateRewardUserItem(const std::vector<Ref<RewardUserLeagueItem>>& items);

  static void PlayAnimCollectItem(const Items& listRewardItem, float delayTime = 0, bool isSpawnNew = true,
                                  Action<> onComplete = {});
  // Shows rewards that the player has been given already: the items fly to their counters, then packs of cards open. `coins`
  // are those that the counter leaves out until they land; after a purchase GameIAP knows them. `onEnd` runs once, also if
  // the show is cut short.
  static void ShowGiven(const Items& items, std::shared_ptr<CoinsOnTheWay> coins = {}, Action<> onEnd = {});
  // Gives the player the rewards that these items show, then lets them fly and opens packs of cards. If the player has got
  // them already, call ShowGiven.
  static void HandleRewardItem(const Items& listRewardItem, eTEarnLocation reason, eTLocationType locationType, float delayTime = 0,
                               bool isSpawnNew = true, Action<> onComplete = {});
  static void HandleRewardItem(const Items& listRewardItem, ECollectionPack collectPackType, eTEarnLocation reason,
                               eTLocationType locationType, float delayTime = 0, bool isSpawnNew = true, Action<> onComplete = {});
};
