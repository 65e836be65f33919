#include "gameplay/interface/CompletePopup.h"

#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "shop/GameAds.h"

FIELDS_OF(CompletePopup, titleText, scoreTitle, TextScore, coinText, stars, coinGroup, rays)
METHODS_OF(CompletePopup, OnButtonNextClick, OnButtonReplayClick, OnButtonQuitClick)

// Without a list it follows a win, else it is only shown again.
void CompletePopup::Init(const MenuParams& initParams) {
  isNextClicked = false;
  if (initParams) return;
  const WonLevel& won = ShowPopupController::I->won;
  int coins = won.coins;
  for (const PrimitiveRewardInfo& reward : won.chest) coins += IsCoinType(reward.Type) ? reward.Amount : 0;
  titleText->SetTerm("LevelNumber", {{"LevelView", std::to_string(won.index + 1)}});
  scoreTitle->SetTerm(won.newBest ? "NewHighscore_Name" : "Score_Name");
  coinGroup->SetActive(coins > 0);
  StartRoutine(CRRunAnim(won.stars, won.score, coins));
}

Routine CompletePopup::CRRunAnim(int starCount, int score, int coins) {
  TextScore->SetText("0");
  coinText->SetText("+0");
  for (const Ref<Image>& star : stars) star->SetActive(false);
  co_await Seconds(0.3f);
  Tweens::Value(TextScore.Get(), 0, float(score), 1.2f, [text = TextScore](float now) {
    text->SetText(Text::Format("{0:N0}", int(now)));
  });
  Tweens::Value(coinText.Get(), 0, coins, 1.2f, [text = coinText](int now) { text->SetText(Text::Format("+{0:N0}", now)); });
  constexpr eSoundInfoType SOUNDS[] = {eSoundInfoType::clear_star1, eSoundInfoType::clear_star2, eSoundInfoType::clear_star3};
  for (int i = 0; i < starCount && i < int(stars.size()); i++) {
    Object* star = stars[size_t(i)]->object;
    star->SetActive(true);
    star->SetLocalScale(2.6f);
    star->SetLocalAngle(-50);
    stars[size_t(i)]->SetAlpha(0);
    Tweens::Fade(stars[size_t(i)].Get(), 1, 0.12f);
    Tweens::Scale(star, 1, 0.35f).SetEase(eEase::InBack);
    Tweens::Rotate(star, 0, 0.35f);
    SoundController::I->PlaySound(SOUNDS[i], 1, 0.33f);
    co_await Seconds(0.53f);
  }
}

void CompletePopup::Update() { rays->SetLocalAngle(float(Clock::RealTime()) * 12); }

void CompletePopup::OnButtonNextClick() {
  if (std::exchange(isNextClicked, true)) return;
  BaseMenu::Hide(identifier, {.onComplete = [] {
    GameAds::ShowInterAds([](bool) {
      RollixController::I->LevelIndex++;
      ShowPopupController::PlayAgain();
    }, "win_next");
  }});
}

void CompletePopup::OnButtonReplayClick() {
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::PlayAgainAfterAd("win_replay"); }});
}
void CompletePopup::OnButtonQuitClick() {
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::BackToMainAfterAd("win_quit"); }});
}
