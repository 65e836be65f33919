// BaseChestRewardPopup.h: the popup through which most rewards reach the player. It shows a title, a chest that opens (if
// there is one), the rewards, and a button to claim them.
//
//   BaseChestRewardPopup::Show({.chestType = eChestType::Chest03, .infos = rewards,
//                               .locationType = eTLocationType::progression, .claimReason = eTEarnLocation::level_chest});
//
// Show gives the player everything at once, so call it in the same frame in which you mark the rewards as taken. The popup
// only shows them. If the player has got the rewards already, as after the claims of events, call ShowGiven. The popup waits
// while other rewards are shown. If the player has gone to another menu meanwhile, it isn't shown at all.
#pragma once
#include "config/rewards/ChestConfig.h"
#include "config/rewards/GivenRewards.h"
#include "framework/menus/BaseUIMenu.h"
#include "menus/rewards/RewardItemBase.h"

class Button;
class ChestItem;
class Label;
class TitleBannerItem;

// ChestReward: what the popup shows, and how.
struct ChestReward {
  std::string textTitle = "Congatulations_Name";  // a term
  int rank = 0;               // The player's place in a ranking, which is shown beside `textInfo`. 0: there is none.
  std::string textInfo = "";  // a term
  eChestType chestType = eChestType::None;
  std::vector<PrimitiveRewardInfo> infos = {};

  // ---- A video that multiplies the rewards. It is only offered if there are coins among them
  bool hasX2ButtonReward = false;
  int multipleValue = 2;
  bool onlyX2Coin = true;  // only the first coins; otherwise everything
  Action<> onWatchAds = {};

  bool isForceDisableBg = false;    // When coins or stars set off to their counters, the dim background goes. See ShowOptions.
  eTLocationType locationType{-1};  // For analytics. -1: none.
  eTEarnLocation claimReason{-1};
  bool isForceEndAnim = false;  // The rewards don't fly to their counters.
  Action<> onEnd = {};          // Runs once, also if the popup isn't shown. It may only lead on, and must not give anything.
};

class BaseChestRewardPopup : public BaseUIMenu {
  FIELDS(BaseChestRewardPopup)
  static constexpr const char* identifier = "Popup/BaseChestRewardPopup";
  static constexpr size_t MOST = 10;                // Further rewards come in another show.
  static constexpr int NUM_REWARD_USE_GROUP_2 = 6;  // From so many rewards on the chest moves farther down.
  // How far the rewards move up without a chest (below 0: down), and with a button for a video.
  static constexpr float OFFSET_POS_NO_CHEST = -200, OFFSET_POS_BUTTON_X2 = 200;

  Ref<Object> lockPopupObject;  // takes all touches until the rewards are in their places
  Ref<Object> GroupTitle;
  Ref<TitleBannerItem> BannerItem;
  Ref<Object> GroupInfo, BoardLeagueInfo;
  Ref<Label> TextInfo, TextRank, TextLeagueInfo;
  Ref<ChestItem> Chest;
  Ref<Object> GroupReward;
  Ref<RewardItemBase> thingTemplate, timeTemplate, packTemplate, cardTemplate;
  float rewardScale = 1.35f;  // of many rewards; few are larger
  // The first one holds the place for one reward, the next one those for two, and so on.
  std::vector<Ref<Object>> RewardPosList;
  Ref<Object> GroupButton;
  Ref<Button> ButtonClaim, ButtonClaimX2Purple;
  Ref<Label> TextButtonClaimX2;
  bool showTile = true;

  static void Show(ChestReward reward);
  // Shows exactly what `given` says. `look.infos` isn't used.
  static void ShowGiven(const GivenRewards& given, ChestReward look = {});

  // ---- For ChestRewardShow
  // Shows these rewards, MOST at most, in the popup that has just opened.
  void Begin(const ChestReward& reward, const std::shared_ptr<CoinsOnTheWay>& coins);
  bool IsClaimed() const { return claimed; }
  // What the player has got, including what a video has added.
  const std::vector<PrimitiveRewardInfo>& Rewards() const { return reward.infos; }

  void Awake() override;
  void HandleSafeChoice() override {}  // The back key does nothing: the player closes the popup by claiming.

  void OnClaim();
  void OnButtonClaimX2Click();

 private:
  using Items = std::vector<Ref<RewardItemBase>>;
  bool HasChest() const { return reward.chestType != eChestType::None; }
  void ShowTitle();
  void ShowInfo();
  const RewardItemBase* TemplateFor(const PrimitiveRewardInfo& info) const;
  float ScaleOfItems() const;
  void MakeItems();
  void ShowButtons();
  Routine CROpen();
  Routine CROpenChest();
  // Lets the rewards come out of the chest. Returns how many seconds pass until the last one sets off.
  float PlaceItems();
  void GrowButtons(float delay);
  void OnVideoWatched();
  Routine CRClaim(bool isMultiplied);
  void FlyToCounters(const Items& flying);
  void CollectHere(const Items& flying);
  // The amounts count up. Returns how many seconds to wait for that.
  float ShowMultiplied();

  ChestReward reward;
  std::shared_ptr<CoinsOnTheWay> onTheWay;                // The counter leaves these coins out until they land.
  Map<std::string, Ref<TitleBannerItem>> bannerItemDict;  // by title
  Items curRewardList;
  bool offersVideo = false;  // that multiplies the rewards
  bool claimed = false;
};
