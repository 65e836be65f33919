// StreakStartLevel.h: how the powers of a level's start come to their balls. Chosen ones fly in from outside, those of a streak
// leave a chest. The chains stand and touches wait meanwhile.
#pragma once
#include "config/BoosterType.h"
#include "engine/animation/Tween.h"
#include "framework/core/Singleton.h"

class Animator;
class BallController;
class PathController;
class PowerFlyItem;
enum class BallStyle : int;

enum class PowerRewardType : int { Preplay, Streak };

class StreakStartLevel : public SingletonMono<StreakStartLevel> {
  FIELDS(StreakStartLevel)
  static inline bool IsStreakShowing = false;  // from the level's load on, when there is anything to show
  static inline Event<> OnShow;
  static inline Event<BoosterType> OnExplained;  // on the chain: the player has read what it does

  struct ConvertedPowerBall {
    Ref<BallController> ballController;  // that gets the power before it
    BoosterType boosterType = BoosterType::None;
    bool isFromStock = false;           // paid for as it lands
  };

  Ref<Object> root;                     // the chest with its slots
  Ref<PowerFlyItem> ballPrefab;
  std::vector<Ref<Object>> listImageGroups;  // with 3, 6 … slots, as children
  Ref<Object> powerFlyParent;
  Ref<Object> tutorial;                 // points at the first power of a new kind
  Ref<Object> TrailBoosterFx, BoosterInFx;
  float startScale = 1, finalScale = 0.575f;
  float moveInterval = 0.05f;           // between two of the chest
  float delayAfterChestIn = 0.5f;
  float powerMoveUpDst = 1.2f;          // of the arc, above its higher end
  float powerFlyDuration = 0.5f, powerPreplayFlyDuration = 0.5f;
  float powerScaleDownDelay = 0.5f;     // of the flight
  eEase powerFlyEase = eEase::OutQuad;
  ePathType powerFlyPathType = ePathType::CatmullRom;
  Vec3 scaleIn = {1, 1, 1}, scaleOut = {1, 1, 1};
  eEase scaleInEase = eEase::OutQuad, scaleOutEase = eEase::OutQuad;
  float scaleInOutDuration = 0.15f;

  int animCount = 0;                    // still to come

  void ClearDict();
  void AddChangePowerBall(const ConvertedPowerBall& power, PowerRewardType rewardType);
  size_t TotalPowerCount() const { return listPreplayPowerBalls.size() + listStreakPowerBalls.size(); }
  void StartAnimStreak();
  void Hide();

  void OnEnable() override;
  void OnDisable() override;

  // Called by the chest's clips.
  void OnChestFlyIn();
  void OnChestFlyOut();
  void OnChestFlyOpen();

 private:
  void OnLevelLoaded() { Hide(); }
  void OnEnd();
  Routine CRStartAnimStreak();
  Routine CRExplainLater();
  BallController* PowerToExplain() const;
  static bool IsInReach(const BallController* ball);  // of the gun, where it stands
  Routine ShowTutorial(Ref<BallController> ball);
  void Load(PowerRewardType rewardType);
  Object* GetImage(size_t count, size_t index) const;
  void TryConvertBallToPower(const ConvertedPowerBall& power, Object* parent, int ballOffset, PowerRewardType rewardType);
  void MoveToTarget(const ConvertedPowerBall& power, PowerFlyItem* icon, int ballOffset, PowerRewardType rewardType);

  Ref<Animator> animator;               // of the chest
  std::vector<ConvertedPowerBall> listPreplayPowerBalls, listStreakPowerBalls;
  std::vector<Ref<PowerFlyItem>> powerImages;
  std::vector<Sequence> sequences;
};
