// SpinWheel.h: the wheel of fortune, with a hamster that runs in it and a pointer that the pegs push. It turns slowly by
// itself, and as a spin to the field that was drawn.
#pragma once
#include "engine/tweens/Tween.h"
#include "events/luckyspin/LuckySpinConfig.h"
#include "framework/ui/BaseUIComp.h"

class Image;
class Label;

// A field of the wheel.
class LuckySpinItem : public BaseUIComp {
  FIELDS(LuckySpinItem)
  Ref<Image> ImgIcon;
  Ref<Label> TextValue;
  Ref<Object> Chest;  // Shown for several rewards.
  void SetData(const std::vector<LuckySpinConfig>& listConfig);

 private:
  // Which picture of coins fits the amount. -1 for other rewards.
  static int GetIndexCoin(const LuckySpinConfig& config);
};

class SpinWheel : public BaseUIComp {
  FIELDS(SpinWheel)
  SpinWheel();
  Curve curve;                           // How a spin slows down.
  float duration = 5;                    // Of a spin, in seconds.
  int rotateAround = 10;                 // Whole turns of each spin.
  float autoRotateSpeed = 80;            // Degrees per second, while the wheel waits for the player.
  Vec2 triggerAngles = {-19.5f, 19.5f};  // The pointer touches no peg while the wheel's angle is between these.
  float swingAngle = 30;                 // How far a peg pushes the pointer.
  Ref<Object> Spin, spinWood;            // The wheel and its pointer.
  Ref<Image> SpinBlur, hamster;
  Res<Sprite> runLook1, runLook2, tiredLook;
  std::vector<Ref<LuckySpinItem>> ListItem;

  enum class eChange : int { AtOnce, OneByOne };  // How the fields get other rewards.
  void ShowFields(const std::vector<std::vector<LuckySpinConfig>>& slots, eChange change);
  void TurnByItself();  // For each frame in which the wheel waits.
  // Spins until the pointer shows this field, counted from 0. `fields` is the number of fields.
  Routine CRSpinTo(int field, int fields);
  // Leaves out the last whole turns of the spin. Right after its start this does nothing.
  void Hurry();
  void WakeHamster();  // It sleeps after each spin.

  void OnDisable() override;

 private:
  Tween TurnOn(float to, float seconds);
  void TurnTo(float angle);
  void StartSwinging(float speed, bool isBackwards);
  void MoveHamster();

  bool isRotating = false, isHurried = false;
  Tween turn;
  float currentAngle = 0;     // Grows with each spin.
  double nextSwingTime = -1;  // The pointer isn't pushed again before this time.
  double lastStep = 0;        // When the hamster has made its last step.
  ::Sequence swing;
};
