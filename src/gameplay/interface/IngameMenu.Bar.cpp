// IngameMenu.Bar.cpp: score, stars and remaining shots of a level, and the glow that warns the player when a chain is near
// its hole.
#include "gameplay/interface/IngameMenu.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

// ---- Score and stars

void IngameMenu::ShowScore() {
  const int score = Session()->Score;
  if (score == shownScore) return;
  shownScore = score;
  // In the closing show the points come fast, and the text counts slowly through them all. If the player skips the show, the
  // sum must be there before the screen is dark.
  constexpr float USUAL_SECONDS = 0.35f, SECONDS_IN_CLOSING_SHOW = 0.9f;
  const bool isClosingShow = Session()->IsWin() && !Session()->IsShowSkipped();
  const float seconds = isClosingShow ? SECONDS_IN_CLOSING_SHOW : USUAL_SECONDS;
  Tweens::Kill(scoreText.Get());
  Tweens::Value(scoreText.Get(), countedScore, score, seconds, [this](int counted) {
    countedScore = counted;
    scoreText->SetText(Text::Format("{0:N0}", counted));
  });

  const std::vector<int>& scoresForStars = Session()->StarScore;
  const bool hasStars = !scoresForStars.empty() && !Session()->IsPvp();
  if (!hasStars) return;
  const float fullScore = float(std::max(1, scoresForStars.back()));
  Tweens::Kill(progressBar.Get());
  Tweens::Field<&Image::fillAmount>(progressBar.Get(), Clamp01(float(score) / fullScore), seconds);
  ShowStars(score);
}

void IngameMenu::ShowStars(int score) {
  constexpr eSoundInfoType SOUNDS[] = {eSoundInfoType::play_star1, eSoundInfoType::play_star2, eSoundInfoType::play_star3};
  constexpr float START_SCALE = 2.2f, SECONDS = 0.3f;
  const std::vector<int>& scoresForStars = Session()->StarScore;
  size_t newestStar = 0;  // from 1 on
  for (size_t i = 0; i < stars.size() && i < scoresForStars.size(); i++) {
    Object* star = stars[i]->object;
    const bool isEarned = score >= scoresForStars[i];
    if (isEarned == star->ActiveSelf()) continue;
    star->SetActive(isEarned);
    if (!isEarned) continue;
    star->SetLocalScale(START_SCALE);
    Tweens::Scale(star, 1, SECONDS).SetEase(eEase::OutBack);
    newestStar = i + 1;
  }
  if (newestStar > 0) SoundController::I->PlaySound(SOUNDS[std::min(newestStar, std::size(SOUNDS)) - 1]);
}

// Each star stands where the bar will end when the player earns it.
void IngameMenu::PlaceStars() {
  const std::vector<int>& scoresForStars = Session()->StarScore;
  for (size_t i = 0; i < stars.size() && i < scoresForStars.size(); i++) {
    Object* slot = stars[i]->object->Parent();
    const float part = Clamp01(float(scoresForStars[i]) / float(std::max(1, scoresForStars.back())));
    const float barWidth = slot->Parent()->Size().x;
    const float halfStar = slot->Size().x / 2;
    const float place = Clamp(part * barWidth, halfStar, barWidth - halfStar / 2);
    slot->SetAnchoredPosition({place, slot->AnchoredPosition().y});
    stars[i]->SetActive(false);
  }
}

// ---- Remaining shots

static constexpr int FEW_SHOTS = 5;

void IngameMenu::ShowShots() {
  const LevelConfig& level = *Session()->levelConfig;
  const bool isLimited = level.stepLimit && level.stepCount != 0 && Session()->isLimitShoot;
  const bool isWonByHoldingOut = !level.levelTargetInfos.empty() && level.levelTargetInfos[0].type == TargetType::Living;
  shotGroup->SetActive(!isWonByHoldingOut);
  infinite->SetActive(!isLimited);
  shotText->SetActive(isLimited);
  if (!isLimited || Session()->RemainShoot > FEW_SHOTS) return;

  constexpr float START_SCALE = 1.5f, SECONDS = 0.3f;
  Tweens::Kill(shotText->object);
  shotText->object->SetLocalScale(START_SCALE);
  Tweens::Scale(shotText->object, 1, SECONDS).SetEase(eEase::OutBack);
  if (Session()->RemainShoot != FEW_SHOTS || !Session()->IsPlaying()) return;
  lastShotCoroutine.Stop();
  lastShotCoroutine = StartRoutine(ShowLast5Shot());
}

// The warning stays for two seconds, or until the next shot.
Routine IngameMenu::ShowLast5Shot() {
  constexpr float SECONDS_OF_FADE = 0.2f, SECONDS_TO_READ = 2;
  const int shots = Session()->RemainShoot;
  lastShotText->SetTerm("LastShots", {{"Count", std::to_string(shots)}});
  last5ShotObject->SetActive(true);
  last5ShotObject->alpha = 0;
  Tweens::Kill(last5ShotObject.Get());
  Tweens::Fade(last5ShotObject, 1, SECONDS_OF_FADE);
  float remainingSeconds = SECONDS_OF_FADE + SECONDS_TO_READ;
  co_await Until([=]() mutable {
    remainingSeconds -= CoreGameTime::deltaTime();
    return remainingSeconds <= 0 || Session()->RemainShoot != shots;
  });
  Tweens::Fade(last5ShotObject, 0, SECONDS_OF_FADE);
}

void IngameMenu::HideLastShots() {
  lastShotCoroutine.Stop();
  last5ShotObject->SetActive(false);
}

// ---- The warning near the hole

// The edges of the screen glow and pulse. The nearer the chain comes to its hole, the brighter the glow is, and the faster
// it pulses.
void IngameMenu::ShowDanger() {
  constexpr float SLOWEST_PULSE = 6, FASTEST_PULSE = 14;  // radians a second
  constexpr float APPROACH = 5;  // how fast the glow follows the wanted brightness
  const float seconds = CoreGameTime::deltaTime();
  const float danger = Session()->Danger();  // from 0 to 1; less than 0 if there is none
  dangerPhase = std::fmod(dangerPhase + Lerp(SLOWEST_PULSE, FASTEST_PULSE, Clamp01(danger)) * seconds, 2 * PI);
  float brightness = 0;
  if (danger >= 0) brightness = (0.6f + 0.4f * danger) * (0.75f + 0.25f * std::sin(dangerPhase));
  dangerFrame->color.a = Lerp(dangerFrame->color.a, brightness, Clamp01(seconds * APPROACH));
}
