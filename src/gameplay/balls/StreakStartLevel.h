// StreakStartLevel.h: the show at a level's start in which power balls fly to their places in the chains. Powers of a win
// streak come out of a chest, all others fly in from outside of the screen. If a power is new to the player, a lesson then
// explains it. The chains stand still and the player can't shoot meanwhile.
//
// SpawnEnergyBooster says which powers come, and where.
#pragma once
#include "config/BoosterType.h"
#include "engine/animation/Tween.h"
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

  int animCount = 0;  // icons that haven't left the chest yet, or haven't arrived from outside yet

  void ClearDict();  // forgets the powers of the last show
  void AddChangePowerBall(const ConvertedPowerBall& power, PowerRewardType rewardType);
  size_t TotalPowerCount() const { return listPreplayPowerBalls.size() + listStreakPowerBalls.size(); }
  void StartAnimStreak();  // begins the show with the added powers
  void Hide();  // the chest

  void OnEnable() override;
  void OnDisable() override;

  // The clips of the chest call these.
  void OnChestFlyIn();
  void OnChestFlyOut();
  void OnChestFlyOpen();

 private:
  void OnLevelLoaded() { Hide(); }
  void OnEnd();
  // ---- The show
  Routine CRStartAnimStreak();
  Routine CROpenChest();
  void Load(PowerRewardType rewardType);
  Object* GetImage(size_t count, size_t index) const;
  void TryConvertBallToPower(const ConvertedPowerBall& power, Object* parent, int ballOffset, PowerRewardType rewardType);
  void MoveToTarget(const ConvertedPowerBall& power, PowerFlyItem* icon, int ballOffset, PowerRewardType rewardType);
  float PulseInChest(Sequence& flight, Object* icon) const;
  void FlyInArc(PowerFlyItem* icon, Object* trail, Vec2 end, float seconds);
  void Land(const ConvertedPowerBall& power, Object* icon, Vec3 place);
  // ---- The lesson
  BallController* PowerToExplain() const;
  static bool IsInReach(const BallController* ball);
  Routine ShowTutorial(Ref<BallController> ball);
  Routine CRExplainLater();

  Ref<Animator> animator;  // of the chest
  std::vector<ConvertedPowerBall> listPreplayPowerBalls, listStreakPowerBalls;
  std::vector<Ref<PowerFlyItem>> powerImages;  // all icons of this show
  std::vector<Sequence> sequences;  // their flights
};
