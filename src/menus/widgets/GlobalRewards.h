// GlobalRewards.h: items that show prizes: made for a panel, given to the player, and flown to their counters.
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
  // Boosters that the player can't use yet are paid in coins.
  static bool CheckUnlockBooster(BoosterType boosterType);
  static bool CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin);

  // Templates: for things, for times, for packs of cards; and a fourth one that some lists have for boosters.
  using Items = std::vector<Ref<RewardItemBase>>;
  Items lstItemReward;
  Ref<RewardItemBase> cardReward;  // for a certain card, in every list
  Ref<Object> imgPlus;  // between two rewards
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType,
                                       int getIndex, bool isInfinityUI);
  static RewardItemBase* GetItemReward(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);
  // For lists with a template of their own for coins.
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);

  struct PanelOptions {
    bool isCheckLstChilds = false;  // whatever else stands in the panel goes
    bool isUseImgPlus = false;      // signs between the items of the first row
    bool isSetSpecialCoin = false;
    float setScaleVal = -1;         // of the items' content
    int maxLenghtLine = -1;         // items in a row; all of them
    float setSizeX = -1;            // rows get the width of their items; any other value leaves it
    float offsetXSize = 0, minXSize = 0;  // the background is so much wider, and at least so wide
    Items rewardItemTemplates;      // lstItemReward when empty
  };
  // Makes the items of a panel anew, in its rows "GroupReward1" and "GroupReward2" or else in the panel itself. They are
  // still to be told what they show: each the record at its place.
  static void UpdateRewardItemChest(const std::vector<PrimitiveRewardInfo>& listInfo, Items& lstRewardItem, Object* parent,
                                    const PanelOptions& options);
  static void AddRewardItem(std::vector<PrimitiveRewardInfo>& listInfo, ePrimitiveRewardType rewardType, int amount,
                            ePrimitiveRewardAddType addType);
  // Those that fly to a counter.
  static Items GetListRewardItemAnimCollect(const Items& curRewardList);
  static void UpdateRewardUserItem(const std::vector<Ref<RewardUserLeagueItem>>& items);

  static void PlayAnimCollectItem(const Items& listRewardItem, float delayTime = 0, bool isSpawnNew = true,
                                  Action<> onComplete = {});
  // Shows what the player has been given already: it flies, its coins land, then its packs of cards open. `coins` are held
  // back from the counter; after a purchase GameIAP has done that. `onEnd` comes once, whatever becomes of the show.
  static void ShowGiven(const Items& items, std::shared_ptr<CoinsOnTheWay> coins = {}, Action<> onEnd = {});
  // Gives the player everything that these show, then lets it fly and opens packs of cards. Who has given already calls
  // PlayAnimCollectItem.
  static void HandleRewardItem(const Items& listRewardItem, eTEarnLocation reason, eTLocationType locationType, float delayTime = 0,
                               bool isSpawnNew = true, Action<> onComplete = {});
  static void HandleRewardItem(const Items& listRewardItem, ECollectionPack collectPackType, eTEarnLocation reason,
                               eTLocationType locationType, float delayTime = 0, bool isSpawnNew = true, Action<> onComplete = {});
};
