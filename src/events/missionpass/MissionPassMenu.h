// MissionPassMenu.h: the season pass: its steps with what they give to everybody, and to who has bought it. Steps that have become full
// since the player's last look open one after another; they count as seen from the start.
#pragma once
#include "config/GivenRewards.h"
#include "shop/OfferPopup.h"

class Button;
class ClipPlayer;
class Image;
class Label;
class TrackList;
class TitleBannerItem;

class MissionPassMenu : public OfferPopup {
  FIELDS(MissionPassMenu)
  static constexpr const char* identifier = "MissionPassMenu";
  Ref<TitleBannerItem> ribbon;
  Ref<Label> TextSeason, TextScore, TextMilestone, TextInfo;
  Ref<Image> FillScore;
  Ref<ClipPlayer> AnimFillScore;
  Ref<TrackList> track;
  Ref<Button> ButtonActive, ButtonClaimAll, play, bonusBank;  // one of the first three is seen
  Ref<Object> lockBonusBank, checkBonusBank;
  Ref<Object> lastDay;  // something is ready, and more can be won only today
  Ref<Object> HolderTutorial;  // how it works

  eDynamicEventType eventType() const override;
  // With a parameter it begins with the explanation.
  void Init(const MenuParams& initParams) override;
  void Awake() override;
  void HandleSafeChoice() override;
  void OnButtonInfoClicked();
  void OnButtonTapToContinueClicked();
  void OnButtonActiveClicked();
  void OnButtonClaimAllClicked();
  void OnClickBonusBankInforButton();
  void OnPlay();

  // For the home: the explanation once, new full steps, and a new season.
  static Routine CRShowTutorial();
  static Routine CRShowProgress();
  static Routine CRShowSeason();

 private:
  void UpdateUI() override;
  void ShowScore(int milestone, float part);
  void ShowSteps();
  Routine CRUnlock(float part);
  void OnTap(int step, bool isPaid);
  void OnOther(int step, bool isPaid);
  void Claim(int milestone, bool isFree);
  void WatchVideo(int milestone);
  int shownMilestone = 0;  // it may still be on its way to the current one
};
