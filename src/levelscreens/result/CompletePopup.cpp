// CompletePopup.cpp: shows the result of a won level, and leads the player on.
#include "levelscreens/result/CompletePopup.h"

#include "config/GlobalLooks.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "levelscreens/hud/EventCollectInfoUI.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/result/WonLevel.h"
#include "liveops/EventsInLevels.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "online/accounts/DataConflict.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/EvaluateUserManager.h"
#include "startup/GameManager.h"
#include "town/DecorationData.h"

FIELDS_OF(CompletePopup, titleText, scoreTitle, TextScore, coinText, TextProgress, stars, coinGroup, rays, Chest, ButtonWatchAds,
          ImgProgressBar, collectInfo, height)
METHODS_OF(CompletePopup, OnButtonNextClick, OnButtonReplayClick, OnButtonQuitClick, OnButtonWatchAdsClicked)

// ---- The show

void CompletePopup::Init(const MenuParams&) {
  const WonLevel& won = WonLevel::Latest();
  hasWatchedVideo = false;
  isChestWaiting = !won.chest.empty();
  titleText->SetTerm("LevelNumber", {{"LevelView", std::to_string(won.index + 1)}});
  scoreTitle->SetTerm(won.newBest ? "NewHighscore_Name" : "Score_Name");
  coinGroup->SetActive(won.coins > 0);
  ButtonWatchAds->SetActive(GameAds::CanShowReward());
  UpdateFollowDifficult(Difficulty(), false);
  collectInfo->UpdateUI(eCollectView::Won);
  SetHeight(height + collectInfo->Room());
  for (const Ref<Image>& star : stars) star->SetSprite(GlobalLooks::I->PopupStarOn);
  StopAllRoutines();
  StartRoutine(CRShowStepByStep());
}

Routine CompletePopup::CRShowStepByStep() {
  isShowRunning = true;
  PrepareShow();
  co_await Seconds(0.3f);

  CountUp();
  for (int i = 0; i < WonLevel::Latest().stars && i < int(stars.size()); i++) {
    constexpr eSoundInfoType STAR_SOUNDS[] = {eSoundInfoType::clear_star1, eSoundInfoType::clear_star2,
                                              eSoundInfoType::clear_star3};
    DropStar(*stars[size_t(i)]);
    SoundController::I->PlaySound(STAR_SOUNDS[i], 1, 0.33f);
    co_await Seconds(0.53f);
  }

  SoundController::I->music->Raise();
  if (WonLevel::Latest().opensNext) {
    SoundController::I->PlaySound(eSoundInfoType::play_progress);
    Tweens::Value(ImgProgressBar.Get(), ImgProgressBar->fillAmount, WonLevel::Latest().chestFill, 0.6f,
                  [this](float fill) { ShowChestFill(fill); });
    co_await Seconds(0.7f);
  }
  isShowRunning = false;
  if (isChestWaiting) OpenFullChest();
  else EventsInLevels::TellWhatMissedWin();
}

void CompletePopup::PrepareShow() {
  TextScore->SetText("0");
  coinText->SetText("+0");
  Chest->SetActive(true);
  for (const Ref<Image>& star : stars) star->SetActive(false);
  ShowChestFill(WonLevel::Latest().chestFillBefore);  // What this win adds comes later, before the player's eyes.
}

// Lets the score and the coins run up from 0.
void CompletePopup::CountUp() {
  constexpr float SECONDS = 1.2f;
  Tweens::Value(TextScore.Get(), 0, float(WonLevel::Latest().score), SECONDS,
                [text = TextScore](float now) { text->SetText(Text::Format("{0:N0}", int(now))); });
  Tweens::Value(coinText.Get(), 0, WonLevel::Latest().coins, SECONDS,
                [text = coinText](int now) { text->SetText(Text::Format("+{0:N0}", now)); });
}

void CompletePopup::DropStar(Image& star) {
  star.object->SetActive(true);
  star.object->SetLocalScale(2.6f);
  star.object->SetLocalAngle(-50);
  star.SetAlpha(0);
  Tweens::Fade(&star, 1, 0.12f);
  Tweens::Scale(star.object, 1, 0.35f).SetEase(eEase::InBack);
  Tweens::Rotate(star.object, 0, 0.35f);
}

// Ends the show and shows at once what it leads to.
void CompletePopup::ShowResult() {
  const WonLevel& won = WonLevel::Latest();
  StopAllRoutines();
  isShowRunning = false;
  SoundController::I->music->Raise();
  Tweens::Kill(TextScore.Get());
  Tweens::Kill(coinText.Get());
  Tweens::Kill(ImgProgressBar.Get());
  for (size_t i = 0; i < stars.size(); i++) {
    Object* star = stars[i]->object;
    Tweens::Kill(star);
    Tweens::Kill(stars[i].Get());
    star->SetActive(int(i) < won.stars);
    star->SetLocalScale(1);
    star->SetLocalAngle(0);
    stars[i]->SetAlpha(1);
  }
  TextScore->SetText(Text::Format("{0:N0}", won.score));
  coinText->SetText(Text::Format("+{0:N0}", won.coins));
  ShowChestFill(won.chestFill);
}

void CompletePopup::ShowChestFill(float fill) {
  const int steps = WonLevel::Latest().chestSteps;
  const float roundUpFrom = 0.25f / float(steps);  // A moving bar counts a new step when three quarters of it are filled.
  const int filledSteps = int((fill + roundUpFrom) * float(steps));
  ImgProgressBar->SetFill(fill);
  TextProgress->SetText(Text::Format("{0}/{1}", std::clamp(filledSteps, 0, steps), steps));
}

// Opens the chest if this win has filled it. Does nothing the second time.
void CompletePopup::OpenFullChest() {
  if (!isChestWaiting) return;
  isChestWaiting = false;
  Chest->SetActive(false);
  constexpr int CAN_BE_MULTIPLIED_FROM_LEVEL = 21;
  const int factor = EvaluateUserManager::I->GetMultiplyReward();
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(WonLevel::Latest().chest));
  BaseChestRewardPopup::ShowGiven({WonLevel::Latest().chest, coins},
                                  {.chestType = eChestType::Chest12,
                                   .hasX2ButtonReward = WonLevel::Latest().index + 1 >= CAN_BE_MULTIPLIED_FROM_LEVEL,
                                   .multipleValue = factor,
                                   .onWatchAds = Do(this, [factor] { EvaluateUserManager::I->WatchAdsMultiply(factor); }),
                                   .locationType = eTLocationType::progression,
                                   .claimReason = eTEarnLocation::level_complete_chest,
                                   .onEnd = Do(this, [this] {
    if (ActiveInTree() && !IsClosing()) EventsInLevels::TellWhatMissedWin();
  })});
}

void CompletePopup::Update() {
  constexpr float DEGREES_PER_SECOND = 12;
  rays->SetLocalAngle(float(Clock::RealTime()) * DEGREES_PER_SECOND);
}

// The music was lowered for the notes of the stars. If the window closes before the last star, it must still come back.
void CompletePopup::OnDisable() {
  if (SoundController::I) SoundController::I->music->Raise();
}

// ---- The buttons

// The first tap of a hurried player ends the show. If a full chest opens then, the tap does nothing else, and this returns
// true.
bool CompletePopup::EndShow() {
  if (IsClosing()) return true;
  const bool opensChest = isChestWaiting;
  if (isShowRunning) ShowResult();
  OpenFullChest();
  if (!opensChest) EventsInLevels::TellWhatMissedWin();  // The line stays for a while, wherever the player goes.
  return opensChest;
}

void CompletePopup::OnButtonNextClick() {
  if (!EndShow()) GoOn();
}
void CompletePopup::OnButtonReplayClick() {
  if (!EndShow()) PlayAgain();
}
void CompletePopup::OnButtonQuitClick() {
  if (!EndShow()) GoHome();
}
void CompletePopup::OnButtonWatchAdsClicked() {
  if (!EndShow()) WatchVideo();
}

// Closes the window, shows an advertisement, and then goes on with `then`. A player who has just watched a video for coins
// sees no advertisement.
void CompletePopup::Leave(Action<> then, const std::string& location) {
  auto goOn = [=, this] {
    if (hasWatchedVideo) then();
    else GameAds::ShowInterAds(Action<bool>(Do(this, [then](bool) { then(); })), location);
  };
  BaseMenu::Hide(identifier, {.onComplete = Do(this, goOn)});
}

void CompletePopup::GoOn() {
  // New players go straight to the next level, except when they should see their town for the first time. Later the way
  // leads over the home, where the coins are counted.
  const bool isNewPlayer = GameData::I->MaxLevelPlayed() < GameRemoteConfig::I->ForceMainLevel - 1;
  const bool isNeededAtHome = DataConflict::IsConflictDataServer() || DecorationData::I->NeedShowTutorial();
  if (!isNewPlayer || isNeededAtHome) return GoHome();
  IngameMenu::CloseCurtain();
  Leave([] { ShowPopupController::LeaveResult(eAfterWin::NextLevel); }, "win_next");
}

void CompletePopup::PlayAgain() {
  if (DataConflict::IsConflictDataServer()) return GoHome();  // The player has to choose between two progresses there.
  IngameMenu::CloseCurtain();
  Leave([] { ShowPopupController::PlayAgain(); }, "win_replay");
}

void CompletePopup::GoHome() {
  ShowPopupController::CloseCurtainBefore(eLevelEnd::LevelClear);
  auto goHome = [] { ShowPopupController::LeaveResult(eAfterWin::Home); };
  if (GameRemoteConfig::I->IsShowAdsBackToMain()) Leave(goHome, "win_quit");
  else BaseMenu::Hide(identifier, {.onComplete = goHome});
}

void CompletePopup::WatchVideo() {
  auto onVideoEnd = [this](bool isWatched) {
    if (isWatched) GiveCoinsForVideo();
  };
  GameAds::ShowReward(Action<bool>(Do(this, onVideoEnd)), "CompletePopup", "");
}

void CompletePopup::GiveCoinsForVideo() {
  // The counter at the top doesn't show these coins until they land there. The coins of the level itself land together with
  // them.
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(ADS_COINS + GameData::I->CollectCoinCount());
  GameData::I->PayOwedCoins();
  GameData::I->CoinEarn(ADS_COINS, eTLocationType::progression, eTEarnLocation::level_coin);
  hasWatchedVideo = true;
  ButtonWatchAds->SetActive(false);
  if (!ActiveInTree() || IsClosing()) return;
  CoinFlyPopup::Show(
      {.StartPos = ButtonWatchAds->Position(), .OnFirstCoin = Do(this, [coins] { coins->Land(); }), .OnComplete = Do(this, [this] {
    if (ActiveInTree()) OnButtonNextClick();
  })});
}
