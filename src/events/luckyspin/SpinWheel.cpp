// SpinWheel.cpp: turns the wheel, and whatever moves with it.
#include "events/luckyspin/SpinWheel.h"

#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "config/rewards/RewardItemConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Clock.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(LuckySpinItem, ImgIcon, TextValue, Chest)
FIELDS_OF(SpinWheel, curve, duration, rotateAround, autoRotateSpeed, triggerAngles, swingAngle, Spin, spinWood, SpinBlur, hamster,
          runLook1, runLook2, tiredLook, ListItem)

// The wheel slows down from the first moment on, like the sound of its turning.
static Curve Braking() {
  constexpr float POWER = 1 / 0.45f;
  Curve curve;
  for (float time : {0.0f, 0.25f, 0.5f, 0.75f, 0.9f, 1.0f}) {
    const float slope = POWER * std::pow(1 - time, POWER - 1);
    curve.keys.push_back({time, 1 - std::pow(1 - time, POWER), slope, slope});
  }
  return curve;
}
SpinWheel::SpinWheel() : curve(Braking()) {}

// ---- The fields

int LuckySpinItem::GetIndexCoin(const LuckySpinConfig& config) {
  if (!IsCoinType(config.rewardType)) return -1;
  if (config.amount <= 50) return 0;
  if (config.amount <= 100) return 2;
  return config.amount <= 200 ? 3 : 4;
}

void LuckySpinItem::SetData(const std::vector<LuckySpinConfig>& listConfig) {
  const LuckySpinConfig& first = listConfig.at(0);
  const bool isChest = listConfig.size() > 1;
  Chest->SetActive(isChest);
  // A field stays empty, and is never drawn, if this version of the game doesn't know its reward.
  const bool hasPicture = !isChest && first.rewardType != ePrimitiveRewardType::None;
  ImgIcon->SetActive(hasPicture);
  TextValue->SetActive(hasPicture);
  if (!hasPicture) return;
  ImgIcon->SetSprite(GameConfig::I->rewardItemConfig->GetRewardItemSprite(first.rewardType, first.amount, GetIndexCoin(first)));
  TextValue->SetText(first.amount > 0 ? GlobalTexts::GetAmountText(first.addType, first.amount) : "");
}

void SpinWheel::ShowFields(const std::vector<std::vector<LuckySpinConfig>>& slots, eChange change) {
  constexpr float SECONDS = 0.25f, SECONDS_BETWEEN_FIELDS = 0.04f;
  for (size_t i = 0; i < ListItem.size(); i++) {
    ListItem[i]->SetActive(i < slots.size());
    if (i >= slots.size()) continue;
    ListItem[i]->object->SetLocalAngle(-360.0f / float(slots.size()) * float(i));
    ListItem[i]->SetData(slots[i]);
    if (change == eChange::AtOnce) continue;
    ListItem[i]->object->SetLocalScale(0);
    Tweens::Scale(ListItem[i]->object, 1, SECONDS).SetEase(eEase::OutBack).SetDelay(SECONDS_BETWEEN_FIELDS * float(i));
  }
}

// ---- Turning

void SpinWheel::TurnByItself() { TurnTo(currentAngle - autoRotateSpeed * Clock::DeltaTime()); }

// Turns the wheel on to this angle. Kill the tween to stop it earlier.
Tween SpinWheel::TurnOn(float to, float seconds) {
  return Tweens::Value(this, currentAngle, to, seconds, [this](float angle) { TurnTo(angle); }).SetEase(curve);
}

Routine SpinWheel::CRSpinTo(int field, int fields) {
  isRotating = true;
  isHurried = false;
  SpinBlur->SetActive(true);
  const float wholeTurns = 360.0f * float(rotateAround);
  const float to = 360.0f / float(fields) * float(field) + currentAngle - std::fmod(currentAngle, 360.0f) + wholeTurns;
  turn = TurnOn(to, duration);
  co_await turn;
  if (isHurried) {
    isHurried = false;
    constexpr float LAST_TURN = 0.4f;  // Seconds.
    turn = TurnOn(currentAngle + std::fmod(to - currentAngle, 360.0f), LAST_TURN);
    co_await turn;
  }
  hamster->SetSprite(tiredLook);
  co_await Seconds(0.5f);
  isRotating = false;
  SpinBlur->SetActive(false);
}

void SpinWheel::Hurry() {
  constexpr float START = 0.12f;  // A part of the spin.
  if (!turn.Running() || isHurried || turn.Progress() < START) return;
  isHurried = true;
  SoundController::I->StopSoundOne(eSoundInfoType::reward_spin2);
  turn.Kill();
}

void SpinWheel::OnDisable() {
  isRotating = false;
  SpinBlur->SetActive(false);
}

void SpinWheel::TurnTo(float angle) {
  constexpr float SHARP_UNTIL = 180, BLURRED_AFTER = 720;  // Degrees per second, the second one counted from the first.
  const float speed = std::abs(angle - currentAngle) / std::max(Clock::DeltaTime(), 0.001f);
  const bool isBackwards = angle < currentAngle;
  currentAngle = angle;
  Spin->SetLocalAngle(angle);
  SpinBlur->SetAlpha(Clamp01((speed - SHARP_UNTIL) / BLURRED_AFTER));
  MoveHamster();

  const bool touchesPeg = angle < triggerAngles.x || angle > triggerAngles.y;
  if (!touchesPeg) return;
  constexpr float BETWEEN_PEGS = 45, FIRST_PEG = 19.5f;  // Degrees.
  const float lastPeg = std::floor((angle - FIRST_PEG) / BETWEEN_PEGS) * BETWEEN_PEGS + FIRST_PEG;
  triggerAngles = {lastPeg, lastPeg + BETWEEN_PEGS};
  StartSwinging(speed, isBackwards);
}

// A peg pushes the pointer, which swings back once and comes to rest. `speed` is that of the wheel, in degrees per second.
void SpinWheel::StartSwinging(float speed, bool isBackwards) {
  constexpr float SWING_DURATION = 0.3f, SWING_RETURN_RATIO = 0.55f, SWING_RETURN_TIME_PER_ANGLE = 0.0065f;
  if (Clock::Time() < nextSwingTime) return;
  swing.Kill();
  const float ratio = speed / autoRotateSpeed;
  const float first = swingAngle * std::min(ratio, 1.0f) * (isBackwards ? 1 : -1);
  const float back = -first * SWING_RETURN_RATIO;
  const float time = std::max(ratio > 0 ? SWING_DURATION / ratio : SWING_DURATION, 0.1f);
  Object* pointer = spinWood;
  swing = Tweens::Sequence()
              .Append(Tweens::Rotate(pointer, first, time).SetEase(eEase::InOutQuad))
              .Append(Tweens::Rotate(pointer, back, std::abs(first - back) * SWING_RETURN_TIME_PER_ANGLE).SetEase(eEase::InOutQuad))
              .Append(Tweens::Rotate(pointer, 0, std::abs(back) * SWING_RETURN_TIME_PER_ANGLE).SetEase(eEase::InOutQuad));
  nextSwingTime = Clock::Time() + time * 1.08f;
}

// ---- The hamster

// It has two pictures, which take turns. It runs faster while the player spins the wheel.
void SpinWheel::MoveHamster() {
  const double secondsPerStep = isRotating ? 0.07 : 0.18;
  if (Clock::Time() - lastStep < secondsPerStep) return;
  lastStep = Clock::Time();
  hamster->SetSprite(hamster->sprite == runLook1 ? runLook2 : runLook1);
}

void SpinWheel::WakeHamster() { hamster->SetSprite(runLook1); }
