// BaseChestRewardPopup.h: the one popup through which most rewards reach the player: a title, maybe a chest that opens, what he
// gets, and a button to claim it.
//
//   BaseChestRewardPopup::Show({.chestType = eChestType::Chest03, .infos = rewards,
//                               .locationType = eTLocationType::progression, .claimReason = eTEarnLocation::level_chest});
//
// Show gives everything at once, in the frame of the mark that pays for it; the popup is only the view. What the player has
// already, as after the claims of events, is for ShowGiven. The popup waits its turn while other rewards are shown, and is left
// out when the player has gone to another menu meanwhile.
#pragma once
#include "config/ChestConfig.h"
#include "config/GivenRewards.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/RewardItemBase.h"

class Button;
class ChestItem;
class Label;
class TitleBannerItem;

struct ChestReward {
  std::string textTitle = "Congatulations_Name";  // a term
  int rank = 0;                                   // above 0: a place in a ranking, shown with the info
  std::string textInfo = "";                      // a term
  eChestType chestType = eChestType::None;
  std::vector<PrimitiveRewardInfo> infos = {};
  bool hasOpening = false;                        // boosters that open later came as such: else they are shown as coins
  bool hasX2ButtonReward = false;                 // a video multiplies it, if there are coins in it
  int multipleValue = 2;
  bool onlyX2Coin = true;                         // the first coins alone, or everything
  Action<> onWatchAds = {};
  bool isForceDisableBg = false;
  eTLocationType locationType{-1};                // none
  eTEarnLocation claimReason{-1};
  bool isForceEndAnim = false;                    // nothing flies
  Action<> onEnd = {};                            // once, whatever becomes of the show: it only leads on
};

class BaseChestRewardPopup : public BaseUIMenu {
  FIELDS(BaseChestRewardPopup)
  static constexpr const char* identifier = "Popup/BaseChestRewardPopup";
  static constexpr size_t MOST = 10;                     // in one show
  static constexpr int NUM_REWARD_USE_GROUP_2 = 6;       // so many make the chest go further down
  static constexpr float OFFSET_POS_NO_CHEST = -200;
  static constexpr float OFFSET_POS_BUTTON_X2 = 200;

  Ref<Object> lockPopupObject;  // takes touches until all is there
  Ref<Object> GroupTitle;
  Ref<TitleBannerItem> BannerItem;
  Ref<Object> GroupInfo, BoardLeagueInfo;
  Ref<Label> TextInfo, TextRank, TextLeagueInfo;
  Ref<ChestItem> Chest;
  Ref<Object> GroupReward;
  std::vector<Ref<RewardItemBase>> rewardItems;  // templates: things, times, packs of cards, single cards
  float rewardScale = 1.35f;
  std::vector<Ref<Object>> RewardPosList;        // places for one reward, for two, …
  Ref<Object> GroupButton;
  Ref<Button> ButtonClaim, ButtonClaimX2Purple;
  Ref<Label> TextButtonClaimX2;
  bool showTile = true;

  static void Show(ChestReward reward);
  // `infos` of the look aren't used. What doesn't fit into one show comes in the next.
  static void ShowGiven(const GivenRewards& given, ChestReward look = {});

  void Awake() override;
  void HandleSafeChoice() override {}  // it is closed by claiming

  void OnClaim();
  void OnButtonClaimX2Click();

 private:
  using Items = std::vector<Ref<RewardItemBase>>;
  static Routine CRShow(ChestReward reward, std::shared_ptr<CoinsOnTheWay> coins, Ref<BaseUIMenu> below);
  void Begin(const ChestReward& reward, const std::shared_ptr<CoinsOnTheWay>& coins);
  void ShowTitle();
  void ShowInfo();
  void MakeItems();
  void ShowButtons();
  Routine CROpen();
  float PlaceItems();  // gives the seconds until the last one sets off
  Routine CRClaim(bool multiplied);
  float Multiply();

  ChestReward reward;
  std::shared_ptr<CoinsOnTheWay> onTheWay;
  Map<std::string, Ref<TitleBannerItem>> bannerItemDict;
  Items curRewardList;
  bool claimed = false, chestIsIn = false, chestIsOpen = false;
};
