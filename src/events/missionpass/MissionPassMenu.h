// MissionPassMenu.h: the season pass on the screen: its steps, with what they give to everybody and to players who have the
// pass. Steps that have become full since the player's last look open one after the other.
#pragma once
#include "config/rewards/GivenRewards.h"
#include "shop/OfferPopup.h"

class Button;
class ClipPlayer;
class Image;
class Label;
class TrackList;
class TitleBannerItem;
enum class ePassSide : int;
struct MilestoneReward;

class MissionPassMenu : public OfferPopup {
  FIELDS(MissionPassMenu)
  static constexpr const char* identifier = "MissionPassMenu";
  Ref<TitleBannerItem> ribbon;
  Ref<Label> TextSeason, TextScore, TextMilestone, TextInfo;
  Ref<Image> FillScore;
  Ref<ClipPlayer> AnimFillScore;
  Ref<TrackList> track;
  Ref<Button> ButtonActive, ButtonClaimAll, play, bonusBank;  // One of the first three is shown.
  Ref<Object> lockBonusBank, checkBonusBank;
  Ref<Object> lastDay;         // Tells that it is the season's last day, and that a reward is ready.
  Ref<Object> HolderTutorial;  // Explains how the pass works.

  eDynamicEventType eventType() const override;
  // The first parameter is a bool: true to begin with the explanation.
  void Init(const MenuParams& initParams) override;
  void Awake() override;
  void HandleSafeChoice() override;
  void OnButtonInfoClicked();
  void OnButtonTapToContinueClicked();
  void OnButtonActiveClicked();
  void OnButtonClaimAllClicked();
  void OnClickBonusBankInforButton();
  void OnPlay();

  // For the home: these open the menu with the explanation once, for new full steps, and for a new season.
  static Routine CRShowTutorial();
  static Routine CRShowProgress();
  static Routine CRShowSeason();

 private:
  void UpdateUI() override;
  void ShowScore(int milestone, float part);
  void ShowSteps();
  void ShowButton();
  static MilestoneReward RewardOf(int milestone, ePassSide side, bool isReached);
  Routine CRUnlock(float part);
  void OnTap(int step, bool isPaid);
  void OnOther(int step, bool isPaid);
  void Claim(int milestone, ePassSide side);
  void WatchVideo(int milestone);
  int shownMilestone = 0;  // The step that the bar shows. It moves on until it is the present one.
};
