// CompletePopup.h: the level is won. Shows its stars one by one and how the chest fills, and leads on. What it shows is the
// player's already: ShowPopupController::won.
#pragma once
#include "framework/ui/MenuAgain.h"
#include "gameplay/interface/LevelPopup.h"

class EventCollectInfoUI;
class Label;

class CompletePopup : public LevelPopup, public IInitAgain {
  FIELDS(CompletePopup)
  static constexpr const char* identifier = "Popup/CompletePopup";
  static constexpr int ADS_COINS = 25;
  Ref<Label> titleText, scoreTitle, TextScore, coinText, TextProgress;
  std::vector<Ref<Image>> stars;
  Ref<Object> coinGroup, rays, Chest, ButtonWatchAds;
  Ref<Image> ImgProgressBar;
  Ref<EventCollectInfoUI> collectInfo;
  float height = 0;  // without that

  void Init(const MenuParams& initParams) override;
  void InitAgain() override { ShowResult(); }
  void HandleSafeChoice() override { OnButtonQuitClick(); }
  void Update() override;
  void OnDisable() override;

  void OnButtonNextClick();
  void OnButtonReplayClick();
  void OnButtonQuitClick();
  void OnButtonWatchAdsClicked();

 private:
  Routine CRRunAnim();
  void ShowResult();
  void SetProgress(float fill);
  void ShowGift();
  // A hurried player's first tap shows all at once. True when a chest opens instead of what he tapped.
  bool SkipToGift();
  void Leave(Action<> then, const std::string& location);

  bool isPlayAnim = false, isRewardChest = false, isWatchAdsReward = false;
};
