// ChestItem.h: a chest with one of the looks of the table ChestConfig. A big one has a lid that opens; a small one is a
// single picture.
//
//   chest->SetUI(eChestNameType::Golden);
//   chest->PlayAnimOpen(ChestItem::Lower, 0, Do(this, [=] { ShowRewards(); }));   // ShowRewards runs as the lid opens
#pragma once
#include "config/rewards/ChestConfig.h"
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

  // Where the chest moves while it opens. The lower it stands, the more room is left for the rewards above it.
  enum ePlace : int { Unmoved, Low, Lower, Lowest };

  eChestType type = eChestType::None;
  bool isBigChest = false;
  Ref<Animator> content;
  Ref<AnimationEventHelper> animEvent;                   // The clips must call its DoEnd and DoOpenChest.
  Ref<Image> imgLibOpen, imgBody, imgLibClose, imgLock;  // for a big chest: the open lid, the body, the closed lid, the lock
  Ref<Image> imgChest;                                   // for a small chest
  Ref<Object> imgHole;                                   // for a small chest: its keyhole
  Ref<Label> textNumber, textNumberShadow;

  eChestType Type() const { return type; }
  eChestNameType NameType() const { return eChestNameType(type); }
  void SetUI(eChestType chest);
  void SetUI(eChestNameType chest) { SetUI(eChestType(chest)); }
  // `isEditor`: switches the chest off and on again, so that it is drawn anew in a tool.
  void SetUI(const ChestConfigRecord& record, bool isEditor = false);
  void SetToGrayColor();
  void SetToNormalColor();
  Object* ImgChest() const;
  // Where the lock or keyhole is, in the world.
  Vec3 LockPos() const;

  // `normalizedTime`: the part of the clip that is left out at its beginning. Without an animator, or without a name,
  // `onComplete` runs at once.
  void PlayAnim(const std::string& animName, float normalizedTime = 0, Action<> onComplete = {});
  void PlayAnimDefault() { PlayAnim(ANIM_DEFAULT); }
  void PlayAnimIn(float normalizedTime, Action<> onEnd = {});
  void PlayAnimIdle(float normalizedTime = 0) { PlayAnim(ANIM_IDLE, normalizedTime); }
  // `targetIndex`: an ePlace. `onOpenChest` runs as the lid opens.
  void PlayAnimOpen(int targetIndex, float normalizedTime, Action<> onOpenChest = {}, Action<> onComplete = {});
  // For routines that wait: has the chest come in, and has its lid opened, since PlayAnimIn?
  bool HasComeIn() const { return hasComeIn; }
  bool IsOpen() const { return isOpen; }
  void DisableAnim() { PlayAnim(""); }

  void Awake() override;

 private:
  void OnEnd();
  void OnOpenChest();
  void SetMaterial(const Res<class Material>& material);
  Action<> whenEnded, whenOpened;  // what to do when the clip calls DoEnd and DoOpenChest
  bool hasComeIn = false, isOpen = false;
};
