// ChestItem.h: a chest of the chest table, large with a lid that opens, or small.
//
//   chest->SetUI(eChestNameType::Golden);
//   chest->PlayAnimOpen(2, 0, Do(this, [=] { ShowRewards(); }));   // as the lid opens
#pragma once
#include "config/ChestConfig.h"
#include "framework/ui/BaseUIComp.h"

class AnimationEventHelper;
class Animator;
class Image;
class Label;

class ChestItem : public BaseUIComp {
  FIELDS(ChestItem)
  static constexpr const char* ANIM_DEFAULT = "Chest_Default";
  static constexpr const char* ANIM_IN = "Chest_In";
  static constexpr const char* ANIM_IDLE = "Chest_Idle";
  static constexpr const char* ANIM_OPEN = "Chest_Open";
  static constexpr const char* ANIM_OPEN_TARGET_1 = "Chest_OpenTarget1";
  static constexpr const char* ANIM_OPEN_TARGET_2 = "Chest_OpenTarget2";
  static constexpr const char* ANIM_OPEN_TARGET_3 = "Chest_OpenTarget3";

  eChestType type = eChestType::None;
  bool isBigChest = false;
  Ref<Animator> content;
  Ref<AnimationEventHelper> animEvent;                       // the clips must call DoEnd and DoOpenChest
  Ref<Image> imgLibOpen, imgBody, imgLibClose, imgLock;      // of a big one
  Ref<Image> imgChest;                                       // of a small one
  Ref<Object> imgHole;
  Ref<Label> textNumber, textNumberShadow;

  eChestType Type() const { return type; }
  eChestNameType NameType() const { return eChestNameType(type); }
  void SetUI(eChestType chest);
  void SetUI(eChestNameType chest) { SetUI(eChestType(chest)); }
  void SetUI(const ChestConfigRecord& record, bool isEditor = false);
  void SetToGrayColor();
  void SetToNormalColor();
  Object* ImgChest() const;
  Vec3 LockPos() const;

  // Without an animator, or a name, it ends at once.
  void PlayAnim(const std::string& animName, float normalizedTime = 0, Action<> onComplete = {});
  void PlayAnimDefault() { PlayAnim(ANIM_DEFAULT); }
  void PlayAnimIn(float normalizedTime, Action<> onEnd);
  void PlayAnimIdle(float normalizedTime = 0) { PlayAnim(ANIM_IDLE, normalizedTime); }
  // On the way to one of three places, or where it stands (0).
  void PlayAnimOpen(int targetIndex, float normalizedTime, Action<> onOpenChest, Action<> onComplete = {});
  void DisableAnim() { PlayAnim(""); }

  void Awake() override;

 private:
  void OnEnd() { whenEnded(); }
  void OnOpenChest() { whenOpened(); }
  void SetMaterial(const Res<class Material>& material);
  Action<> whenEnded, whenOpened;
};
