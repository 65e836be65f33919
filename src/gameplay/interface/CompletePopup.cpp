/*
 * Shows the result of a won level, from the record that ShowPopupController keeps, and leads on
 * from it. Init fills in the fixed parts and starts CRRunAnim, which counts up the score, drops in
 * the stars, fills the chest's bar and at last opens the chest if it is due. Each button first
 * goes through SkipToGift, which cuts the animation short and lets a waiting chest open instead of
 * leaving. Leave then closes the popup, shows an ad where one is due, and moves on.
 */
#include "gameplay/interface/CompletePopup.h"

#include "config/CoinsOnTheWay.h"
#include "config/GlobalLooks.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/EventCollectInfoUI.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/CoinFlyPopup.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"
#include "shop/store/EvaluateUserManager.h"
#include "startup/GameManager.h"
#include "town/DecorationData.h"

FIELDS_OF(CompletePopup, titleText, scoreTitle, TextScore, coinText, TextProgress, stars, coinGroup, rays, Chest, ButtonWatchAds,
          ImgProgressBar, collectInfo, height)
METHODS_OF(CompletePopup, OnButtonNextClick, OnButtonReplayClick, OnButtonQuitClick, OnButtonWatchAdsClicked)

static const WonLevel& Won() { return ShowPopupController::I->won; }

// How full the chest is. Once it has opened, a replay shows the next one, which is empty.
static float ChestFill() {
  float full = GameData::I->Exp();
  return full >= 1 && Won().chest.empty() ? 0 : full;
}

// Without a list it follows a win, else it is only shown again.
void CompletePopup::Init(const MenuParams&) {
  const WonLevel& won = Won();
  isWatchAdsReward = false;
  // Stays true until ShowGift has handed the chest over, whether the animation or a button gets
  // there first.
  isRewardChest = !won.chest.empty();
  titleText->SetTerm("LevelNumber", {{"LevelView", std::to_string(won.index + 1)}});
  scoreTitle->SetTerm(won.newBest ? "NewHighscore_Name" : "Score_Name");
  coinGroup->SetActive(won.coins > 0);
  ButtonWatchAds->SetActive(GameAds::CanShowReward());
  UpdateFollowDifficult(Difficulty(), false);
  collectInfo->UpdateUI(eCollectView::Won);
  SetHeight(height + collectInfo->Room());
  for (const Ref<Image>& star : stars) star->SetSprite(GlobalLooks::I->PopupStarOn);
  StopAllRoutines();
  StartRoutine(CRRunAnim());
}

// The step that was just won is filled before the player's eyes.
Routine CompletePopup::CRRunAnim() {
  // A copy, unlike elsewhere: the routine runs over many frames, and the record it started with
  // must not change under it.
  const WonLevel won = Won();
  float full = ChestFill();
  isPlayAnim = true;
  TextScore->SetText("0");
  coinText->SetText("+0");
  Chest->SetActive(true);
  // The bar starts one step short. At index 2 with the chest at 0.75 it starts at 0.5; from index
  // 4 on, a step is only 0.125.
  SetProgress(won.opensNext ? full - (won.index < 4 ? 0.25f : 0.125f) : full);
  for (const Ref<Image>& star : stars) star->SetActive(false);
  co_await Seconds(0.3f);
  Tweens::Value(TextScore.Get(), 0, float(won.score), 1.2f,
                [text = TextScore](float now) { text->SetText(Text::Format("{0:N0}", int(now))); });
  Tweens::Value(coinText.Get(), 0, won.coins, 1.2f, [text = coinText](int now) { text->SetText(Text::Format("+{0:N0}", now)); });
  constexpr eSoundInfoType SOUNDS[] = {eSoundInfoType::clear_star1, eSoundInfoType::clear_star2, eSoundInfoType::clear_star3};
  // The index also picks the sound, so a fourth star would need a fourth entry in SOUNDS.
  for (int i = 0; i < won.stars && i < int(stars.size()); i++) {
    Object* star = stars[size_t(i)]->object;
    star->SetActive(true);
    star->SetLocalScale(2.6f);
    star->SetLocalAngle(-50);
    stars[size_t(i)]->SetAlpha(0);
    Tweens::Fade(stars[size_t(i)].Get(), 1, 0.12f);
    Tweens::Scale(star, 1, 0.35f).SetEase(eEase::InBack);
    Tweens::Rotate(star, 0, 0.35f);
    SoundController::I->PlaySound(SOUNDS[i], 1, 0.33f);
    // Longer than the 0.35 seconds of a star's landing, so each one has come to rest before the
    // next appears.
    co_await Seconds(0.53f);
  }
  SoundController::I->RaiseMusic();
  if (won.opensNext) {
    SoundController::I->PlaySound(eSoundInfoType::play_progress);
    Tweens::Value(ImgProgressBar.Get(), ImgProgressBar->fillAmount, full, 0.6f, [this](float fill) { SetProgress(fill); });
    // Outlasts the 0.6 seconds of filling, so the bar is full before the chest opens.
    co_await Seconds(0.7f);
  }
  isPlayAnim = false;
  ShowGift();
}

void CompletePopup::ShowResult() {
  const WonLevel& won = Won();
  // The routine has to stop before the tweens are killed, or it would go on to start new ones over
  // the final state.
  StopAllRoutines();
  isPlayAnim = false;
  SoundController::I->RaiseMusic();
  for (const Tracked* moved :
       {(const Tracked*)TextScore.Get(), (const Tracked*)coinText.Get(), (const Tracked*)ImgProgressBar.Get()})
    Tweens::Kill(moved);
  for (size_t i = 0; i < stars.size(); i++) {
    Object* star = stars[i]->object;
    // A star has tweens on two targets: scale and turn on its object, the fade on its image. Both
    // must be killed.
    Tweens::Kill(star);
    Tweens::Kill(stars[i].Get());
    star->SetActive(int(i) < won.stars);
    star->SetLocalScale(1);
    star->SetLocalAngle(0);
    stars[i]->SetAlpha(1);
  }
  TextScore->SetText(Text::Format("{0:N0}", won.score));
  coinText->SetText(Text::Format("+{0:N0}", won.coins));
  SetProgress(ChestFill());
}

// The first chest takes four levels, each later one eight.
void CompletePopup::SetProgress(float fill) {
  // When the fourth level opens the chest, the bar must still read 4/4, so 4 counts as the first
  // chest while its reward is in the record. Without one, the same 4 already belongs to the next
  // chest, with eight steps.
  int steps = GameData::I->MaxLevelPlayed() <= (Won().chest.empty() ? 3 : 4) ? 4
                                                                             : 8;  // not by the level won, which may be a replay
  ImgProgressBar->SetFill(fill);
  // The added quarter of a step guards against rounding down: 0.375 of eight steps gives int(3.25)
  // = 3, even if the fill comes out slightly low. While the bar moves, the number changes a
  // quarter of a step early.
  TextProgress->SetText(Text::Format("{0}/{1}", std::clamp(int((fill + 0.25f / float(steps)) * float(steps)), 0, steps), steps));
}

void CompletePopup::ShowGift() {
  // Clears the flag as it reads it, so the chest is given only once however often this is called.
  if (!std::exchange(isRewardChest, false)) return;
  constexpr int DOUBLED_FROM = 21;
  Chest->SetActive(false);
  // Read once, so that the multiple offered and the one passed on after the video are the same.
  int multiply = EvaluateUserManager::I->GetMultiplyReward();
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(Won().chest));
  BaseChestRewardPopup::ShowGiven({Won().chest, coins},
                                  {.chestType = eChestType::Chest12,
                                   .hasX2ButtonReward = Won().index + 1 >= DOUBLED_FROM,
                                   .multipleValue = multiply,
                                   .onWatchAds = Do(this, [multiply] { EvaluateUserManager::I->WatchAdsMultiply(multiply); }),
                                   .locationType = eTLocationType::progression,
                                   .claimReason = eTEarnLocation::level_complete_chest});
}

bool CompletePopup::SkipToGift() {
  // Must be read before ShowGift clears it. True tells the button that its tap was spent on the
  // chest; without a chest the tap ends the animation and still does what the button says.
  bool opens = isRewardChest;
  if (isPlayAnim) ShowResult();
  ShowGift();
  return opens;
}

// The level's music has waited for the stars, which have notes of their own.
void CompletePopup::OnDisable() {
  if (SoundController::I) SoundController::I->RaiseMusic();
}

// The angle is taken from real time, not added up by frame, so the speed is the same at any frame
// rate.
void CompletePopup::Update() { rays->SetLocalAngle(float(Clock::RealTime()) * 12); }

// ---- On from here

// Nobody who has just watched a video is shown an ad.
void CompletePopup::Leave(Action<> then, const std::string& location) {
  // Runs only once the popup has closed, and reads isWatchAdsReward then. Whatever the ad reports,
  // the player moves on.
  auto leave = [=, this] {
    if (isWatchAdsReward) then();
    else GameAds::ShowInterAds(Action<bool>(Do(this, [then](bool) { then(); })), location);
  };
  BaseMenu::Hide(identifier, {.onComplete = Do(this, leave)});
}

// Newcomers play on at once, but for a first look at their town; later the way leads over the home, where their coins land.
void CompletePopup::OnButtonNextClick() {
  if (IsClosing() || SkipToGift()) return;
  // If ForceMainLevel is 10, players go straight on while MaxLevelPlayed is at most 8.
  bool straightOn = GameData::I->MaxLevelPlayed() < GameRemoteConfig::I->ForceMainLevel - 1 && !GameManager::IsConflictDataServer &&
                    !DecorationData::I->NeedShowTutorial();
  if (!straightOn) return OnButtonQuitClick();
  IngameMenu::CloseCurtain();
  Leave([] { ShowPopupController::LeaveResult(true); }, "win_next");
}

void CompletePopup::OnButtonReplayClick() {
  if (IsClosing() || SkipToGift()) return;
  // The quit handler repeats the checks above, but by now the animation is over and no chest
  // waits, so they let it through.
  if (GameManager::IsConflictDataServer) return OnButtonQuitClick();
  IngameMenu::CloseCurtain();
  Leave([] { ShowPopupController::PlayAgain(); }, "win_replay");
}

void CompletePopup::OnButtonQuitClick() {
  if (IsClosing() || SkipToGift()) return;
  IngameMenu::CloseCurtain();
  if (GameRemoteConfig::I->IsShowAdsBackToMain()) Leave([] { ShowPopupController::LeaveResult(false); }, "win_quit");
  else BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::LeaveResult(false); }});
}

void CompletePopup::OnButtonWatchAdsClicked() {
  if (IsClosing() || SkipToGift()) return;
  auto answer = [this](bool watched) {
    if (!watched) return;
    auto coins = std::make_shared<CoinsOnTheWay>();
    // The level's coins are counted before PayOwedCoins settles them, so that the flight covers
    // both sums.
    coins->Add(ADS_COINS + GameData::I->CollectCoinCount());  // the level's own land with them
    GameData::I->PayOwedCoins();
    GameData::I->CoinEarn(ADS_COINS, eTLocationType::progression, eTEarnLocation::level_coin);
    isWatchAdsReward = true;
    ButtonWatchAds->SetActive(false);
    // The coins are booked by now, even if the popup has gone during the video; only the flight is
    // left out.
    if (!ActiveInTree() || IsClosing()) return;
    // After the flight the popup goes on as if Next had been tapped, unless it is no longer shown.
    Action<> next = Do(this, [this] {
      if (ActiveInTree()) OnButtonNextClick();
    });
    CoinFlyPopup::Show(
        {.StartPos = ButtonWatchAds->Position(), .OnFirstCoin = Do(this, [coins] { coins->Land(); }), .OnComplete = next});
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), "CompletePopup", "");
}
