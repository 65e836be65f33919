/*
 * Dresses a chest in the pictures of a config record and plays its clips. PlayAnimIn and
 * PlayAnimOpen store a callback, start a clip and return. The clip's events later reach OnEnd and
 * OnOpenChest, which set the flags that waiting routines poll, and then run the callback.
 * PlayAnimIn alone resets these flags, so each new opening has to start with it.
 */
#include "menus/rewards/ChestItem.h"

#include "config/GameConfig.h"
#include "config/GlobalLooks.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/HandleAnim.h"
#include "menus/widgets/AnimationEventHelper.h"

// A layout may lack the parts marked Optional, so code that uses them tests for null first.
FIELDS_OF(ChestItem, type, isBigChest, Optional(content), Optional(animEvent), Optional(imgLibOpen), Optional(imgBody),
          Optional(imgLibClose), Optional(imgLock), Optional(imgChest), Optional(imgHole), Optional(textNumber),
          Optional(textNumberShadow))

void ChestItem::Awake() {
  // Without the helper no clip event arrives, and HasComeIn and IsOpen stay false.
  if (!animEvent) return;
  animEvent->OnEnd.Add(this, &ChestItem::OnEnd);
  animEvent->OnOpenChest.Add(this, &ChestItem::OnOpenChest);
}

// ---- Looks

static void ShowPart(const Ref<Image>& image, const Res<Sprite>& sprite) {
  if (image) image->SetSprite(sprite);
}

void ChestItem::SetUI(eChestType chest) {
  // A chest without a record keeps its former look and type.
  if (const ChestConfigRecord* record = GameConfig::I->chestConfig->GetRecord(chest)) SetUI(*record);
}

void ChestItem::SetUI(const ChestConfigRecord& record, bool isEditor) {
  type = record.type;
  if (type == eChestType::None) return;
  if (isEditor) {
    SetActive(false);
    SetActive(true);
  }
  if (isBigChest) {
    ShowPart(imgLibOpen, record.imgLibOpen);
    ShowPart(imgBody, record.imgBody);
    ShowPart(imgLibClose, record.imgLibClose);
    ShowPart(imgLock, record.imgLock);
  } else {
    ShowPart(imgChest, record.imgChest);
    if (imgHole) imgHole->SetActive(record.hasLockHole);
  }
}

void ChestItem::SetMaterial(const Res<Material>& material) {
  for (const Ref<Image>& image : {imgLibOpen, imgLibClose, imgBody, imgLock})
    if (image) image->material = material;
}
void ChestItem::SetToGrayColor() { SetMaterial(GlobalLooks::I->Gray); }
void ChestItem::SetToNormalColor() { SetMaterial(nullptr); }

Object* ChestItem::ImgChest() const { return imgChest ? imgChest->object : nullptr; }

Vec3 ChestItem::LockPos() const {
  if (isBigChest && imgLock) return imgLock->object->Position();
  // The keyhole counts only while SetUI has left it on; otherwise the chest's own position is
  // used.
  const bool hasHole = !isBigChest && imgHole && imgHole->ActiveSelf();
  return hasHole ? imgHole->Position() : object->Position();
}

// ---- Movement

void ChestItem::PlayAnim(const std::string& animName, float normalizedTime, Action<> onComplete) {
  const bool canPlay = content && !animName.empty();
  if (!canPlay) {
    // DisableAnim relies on this: its empty name ends here and switches the animator off.
    if (content) content->SetEnabled(false);
    return onComplete();
  }
  content->SetEnabled(true);
  HandleAnim::PlayAnim(animName, content, true, "", 0, normalizedTime, onComplete);
}

void ChestItem::PlayAnimIn(float normalizedTime, Action<> onEnd) {
  whenEnded = std::move(onEnd);
  hasComeIn = isOpen = false;
  PlayAnim(ANIM_IN, normalizedTime);
}
void ChestItem::OnEnd() {
  hasComeIn = true;
  whenEnded();
}

void ChestItem::PlayAnimOpen(int targetIndex, float normalizedTime, Action<> onOpenChest, Action<> onComplete) {
  // The order must match ePlace: Lowest is 3 and picks ANIM_OPEN_TARGET_3.
  static constexpr const char* CLIPS[] = {ANIM_OPEN, ANIM_OPEN_TARGET_1, ANIM_OPEN_TARGET_2, ANIM_OPEN_TARGET_3};
  const bool isKnown = targetIndex >= 0 && size_t(targetIndex) < std::size(CLIPS);
  if (!isKnown) Log::Error(Text::Format("Not found targetIndex {0}", targetIndex));
  // Stored before the clip starts, so that its event finds the new callback.
  whenOpened = std::move(onOpenChest);
  PlayAnim(isKnown ? CLIPS[targetIndex] : ANIM_OPEN, normalizedTime, onComplete);
}
void ChestItem::OnOpenChest() {
  isOpen = true;
  whenOpened();
}
