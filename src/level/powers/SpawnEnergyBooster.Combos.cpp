// SpawnEnergyBooster.Combos.cpp: when a gap closes and the balls that meet burst, that is a combo. It brings a power ball.
#include "level/powers/SpawnEnergyBooster.h"

#include "engine/files/Preferences.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "player/levels/TestPlay.h"

static constexpr const char* SETTING_FOR_COMBOS = "spawnPowerOnCombo";

bool SpawnEnergyBooster::SpawnPowerOnCombo() { return Preferences::GetInt(SETTING_FOR_COMBOS, 1) == 1; }

void SpawnEnergyBooster::SetSpawnPowerOnCombo(bool on) {
  Preferences::SetInt(SETTING_FOR_COMBOS, on);
  I->spawnPowerOnCombo = on;
}

void SpawnEnergyBooster::BeginCombos() {
  comboCount = 0;
  if (TestPlay::On()) spawnPowerOnCombo = SpawnPowerOnCombo();
  isUnlockedPowerThunder = IsBoosterUnlocked(BoosterType::Boomerang);
  isUnlockedPowerRocket = IsBoosterUnlocked(BoosterType::RocketBall);
  isUnlockedPowerColours = IsBoosterUnlocked(BoosterType::ColourBall);
}

// Where a power ball may come into this chain: in front of these balls, at which a new color begins. The power ball pushes
// its group one ball nearer to the hole. If that would bring the head into danger, another group gets it.
static std::vector<BallController*> PlacesForPower(PathController* path) {
  std::vector<BallController*> places = Session()->GetDifferenceListOnPath(path);
  if (places.empty()) return places;
  const BallController* head = path->BallAt(0);
  const bool isHeadNearDanger = head->distance + Session()->ballSize >= path->drive.trueDangerLength;
  auto isInHeadsGroup = [head](const BallController* ball) { return ball->groupId == head->groupId; };
  const bool hasOtherGroup = !std::ranges::all_of(places, isInHeadsGroup);
  if (isHeadNearDanger && hasOtherGroup) std::erase_if(places, isInHeadsGroup);
  return places;
}

void SpawnEnergyBooster::OnPathCombo(PathController* path, Vec3 comboPos) {
  if (!spawnPowerOnCombo) return;
  comboCount++;
  const BallStyle style = GetBallStyleOnCombo();
  if (style == BallStyle::None) return;
  std::vector<BallController*> places = PlacesForPower(path);
  if (places.empty()) return;
  CoreGameRandom::CShuffle(places);
  const Ref<BallController> power = SpawnBall(places.front(), style);
  CoreGameSoundExt::PlaySoundOne("EnergyBoosterCreated");
  if (comboFx && power) LeadLight(GamePoolManager::SpawnFx(comboFx, comboPos), power);
}

BallStyle SpawnEnergyBooster::GetBallStyleOnCombo() const {
  if (comboCount == 1 && isUnlockedPowerThunder) return BallStyle::Thunder;
  if (comboCount == 2 && isUnlockedPowerRocket) return BallStyle::GainRocket;
  if (comboCount == 3 && isUnlockedPowerColours) return BallStyle::ColoursBall;
  return BallStyle::None;
}

// The light flies to the power ball, which moves on with its chain. If the ball bursts meanwhile, the light flies to its
// last place.
void SpawnEnergyBooster::LeadLight(Object* light, Ref<BallController> power) {
  constexpr float SECONDS = 0.3f;
  const Vec3 start = light->Position();
  const int life = power->life;  // It changes when the holder gets another ball.
  Vec3 target = power->object->Position();
  Tweens::Value(light, 0.0f, 1.0f, SECONDS, [=](float part) mutable {
    const bool isThere = power && power->life == life;
    if (isThere) target = power->object->Position();
    light->SetPosition(Lerp(start, target, part));
  }).SetEase(eEase::OutQuad);
}
