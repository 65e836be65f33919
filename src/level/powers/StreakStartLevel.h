// StreakStartLevel.h: the show at a level's start in which power balls fly to their places in the chains. Powers of a win
// streak come out of a chest, all others fly in from outside of the screen. If a power is new to the player, a lesson then
// explains it: see PowerLesson.h. The chains stand still and the player can't shoot meanwhile.
//
// SpawnEnergyBooster says which powers come, and where.
#pragma once
#include "config/BoosterType.h"
#include "engine/tweens/Tween.h"
#include "framework/core/Singleton.h"

class Animator;
class BallController;
class PathController;
class PowerFlyItem;
enum class BallStyle : int;

enum class PowerRewardType : int { Preplay, Streak };  // how a power comes: from outside, or out of the chest

class StreakStartLevel : public SingletonMono<StreakStartLevel> {
  FIELDS(StreakStartLevel)
  static inline bool IsStreakShowing = false;  // true from the loading of a level with powers until the show is over
  static inline Event<> OnShow;  // The show begins.
  static inline Event<BoosterType> OnExplained;  // The player has read the lesson about this power.

  // A power on its way into a chain.
  struct ConvertedPowerBall {
    Ref<BallController> ballController;  // The power ball comes into the chain right in front of this ball.
    BoosterType boosterType = BoosterType::None;
    PowerRewardType rewardType = PowerRewardType::Preplay;
    bool isFromStock = false;  // The player's stock loses it when it has arrived. All others are free.
  };

  // ---- Parts of the layout
  Ref<Object> root;  // the chest with its slots
  std::vector<Ref<Object>> listImageGroups;  // each has the slots for a number of powers as its children: 3, 6 …
  Ref<PowerFlyItem> ballPrefab;  // the template of a flying icon
  Ref<Object> powerFlyParent;
  Ref<Object> tutorial;  // the lesson
  Ref<Object> TrailBoosterFx, BoosterInFx;  // behind a flying icon; where it arrives

  // ---- How icons fly. Times are seconds
  float startScale = 1, finalScale = 0.575f;
  float moveInterval = 0.05f;  // between two icons that leave the chest
  float delayAfterChestIn = 0.5f;
  float powerMoveUpDst = 1.2f;  // how far the arc rises above the higher one of its ends
  float powerFlyDuration = 0.5f, powerPreplayFlyDuration = 0.5f;  // from the chest, and from outside
  float powerScaleDownDelay = 0.5f;  // After so much of its flight an icon begins to shrink.
  eEase powerFlyEase = eEase::OutQuad;
  ePathType powerFlyPathType = ePathType::CatmullRom;
  Vec3 scaleIn = {1, 1, 1}, scaleOut = {1, 1, 1};  // In the chest an icon pulses twice: to these scales.
  eEase scaleInEase = eEase::OutQuad, scaleOutEase = eEase::OutQuad;
  float scaleInOutDuration = 0.15f;  // half a pulse

  // Begins the show with these powers. Without any, nothing is shown.
  void StartAnimStreak(std::vector<ConvertedPowerBall> powers);

  void OnEnable() override;
  void OnDisable() override;

  // The clips of the chest call these.
  void OnChestFlyIn();
  void OnChestFlyOut();
  void OnChestFlyOpen();

 private:
  // An icon on its way to the place where its power ball will come into the chain.
  struct Flight {
    ConvertedPowerBall power;
    Ref<PowerFlyItem> icon;
    Ref<Object> trail;
    Sequence sequence;
  };

  void OnLevelLoaded() { Hide(); }
  void Hide();  // the chest
  void OnEnd();
  // ---- The show
  Routine CRStartAnimStreak();
  Routine CROpenChest();
  bool Has(PowerRewardType rewardType) const;
  void Load(PowerRewardType rewardType);
  Object* GetImage(size_t count, size_t index) const;
  PowerFlyItem* SpawnIcon(const ConvertedPowerBall& power, Object* parent) const;
  void MoveToTarget(const ConvertedPowerBall& power, PowerFlyItem* icon, int slot, Vec2 end);
  float PulseInChest(Sequence& flight, Object* icon, int slot) const;
  void FlyInArc(PowerFlyItem* icon, Object* trail, Vec2 end, float seconds);
  void Land(PowerFlyItem* icon, Vec2 place);
  static void GiveBack(const Flight& flight);

  Ref<Animator> animator;  // of the chest
  std::vector<ConvertedPowerBall> powers;
  std::vector<Flight> flights;
  int animCount = 0;  // icons that haven't left the chest yet, or haven't arrived from outside yet
};
