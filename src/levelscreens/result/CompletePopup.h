// CompletePopup.h: the window after a won level. It shows the stars one by one, the score, the coins and how far the next
// chest is filled, and leads on to the next level or to the home. The player owns all of this before the window opens
// (WonLevel.h), so nothing is lost if the window is skipped or the game ends here.
#pragma once
#include "framework/menus/MenuAgain.h"
#include "levelscreens/start/LevelPopup.h"

class EventCollectInfoUI;
class Label;

class CompletePopup : public LevelPopup, public IInitAgain {
  FIELDS(CompletePopup)
  static constexpr const char* identifier = "Popup/CompletePopup";
  static constexpr int ADS_COINS = 25;  // For watching a video.
  Ref<Label> titleText, scoreTitle, TextScore, coinText, TextProgress;
  std::vector<Ref<Image>> stars;
  Ref<Object> coinGroup, rays, Chest, ButtonWatchAds;
  Ref<Image> ImgProgressBar;  // How far the chest is filled.
  Ref<EventCollectInfoUI> collectInfo;
  float height = 0;  // The window's height without `collectInfo`.

  void Init(const MenuParams& initParams) override;
  // The window comes back from behind another one: it shows everything at once, without the stars' show.
  void InitAgain() override { ShowResult(); }
  void HandleSafeChoice() override { OnButtonQuitClick(); }
  void Update() override;
  void OnDisable() override;

  void OnButtonNextClick();
  void OnButtonReplayClick();
  void OnButtonQuitClick();
  void OnButtonWatchAdsClicked();

 private:
  // ---- The show
  Routine CRShowStepByStep();
  void PrepareShow();
  void CountUp();
  void DropStar(Image& star);
  void ShowResult();
  void ShowChestFill(float fill);
  void OpenFullChest();

  // ---- What the buttons do, once the show has ended
  [[nodiscard]] bool EndShow();
  void GoOn();
  void PlayAgain();
  void GoHome();
  void WatchVideo();
  void Leave(Action<> then, const std::string& location);
  void GiveCoinsForVideo();

  bool isShowRunning = false;
  bool isChestWaiting = false;  // This win has filled the chest, and it hasn't been shown yet.
  bool hasWatchedVideo = false;
};
