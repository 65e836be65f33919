/*
 * Draws one level on the way from the state its owner hands in. SetLevelIndex comes first, because
 * ball, gift and stamp are worked out from the index. Then SetUnlockedState or SetLockState sets
 * the whole look, and ShowAvatarRegion goes on top of it for the level where the player stands.
 * GainStar, Open and PlayFirstTryAnim make single changes with a show.
 */
#include "menus/main/LevelItem.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/DynamicEventManager.h"
#include "menus/main/AreaMenuMain.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"

using eItemType = LevelItem::eItemType;
ENUM_NAMES(eItemType)
FIELDS_OF(LevelItem, button, imgBall, imgIconBoss, textLevelName, starOff, starOn, chestItem, chestChaseItem, keyChestChaseItem,
          stageFirstTry, animFirstTry, avatarRegion, light, companion, current, d)

static constexpr int LOOK_LEVELS = 20, GIFT_LEVELS = 8;  // levels with one look; every eighth has a gift

void LevelItem::Start() {
  animFirstTry->SetEnabled(false);
  button->AddListener(Do(this, [this] { OnClick(); }), true);
}

// A level that is still closed only shakes its head, unless there is a popup that tells why.
void LevelItem::OnClick() {
  if (GameData::I->IsLevelUnlocked(levelIndex) || AreaMenuMain::CanTellLocked()) return AreaMenuMain::OnLevelItemClick(levelIndex);
  // Ends a shake that still runs, so quick taps don't move the ball off its place.
  Tweens::Complete(imgBall->object);
  Tweens::Shake(imgBall->object, 0.35f, {12, 0, 0});
}

void LevelItem::SetLevelIndex(int level) {
  if (levelIndex == level) return;
  levelIndex = level;
  textLevelName->SetText(std::to_string(level + 1));
}

// ---- Looks

void LevelItem::SetUnlockedState(int starNum, bool isRewarded) {
  const auto& looks = GlobalLooks::I->LevelItemBallUnlocked;
  // Looks repeat when they run out: with five of them, level index 45 takes look 2, and index 100
  // look 0 again.
  imgBall->SetSprite(looks.at(size_t(levelIndex / LOOK_LEVELS) % looks.size()));
  CheckUpdateImgBoss();
  ShowStars(starNum);
  UpdateGift(isRewarded);
  // The level in `levelToStamp` stays without its stamp here, until PlayFirstTryAnim shows it.
  UpdateFirstTryUI(LevelUnlockData::I->GetWinFirstTry(levelIndex) && levelIndex != levelToStamp);
}

void LevelItem::SetLockState(bool isRewarded) {
  imgBall->SetSprite(GlobalLooks::I->LevelItemBallLock);
  CheckUpdateImgBoss();
  for (const Ref<Object>& star : starOff) star->SetActive(false);
  for (const Ref<Object>& star : starOn) star->SetActive(false);
  UpdateGift(isRewarded);
  UpdateFirstTryUI(false);
}

void LevelItem::ShowStars(int starNum) {
  for (size_t i = 0; i < starOn.size(); i++) {
    // `starOff` is read by the indices of `starOn`, so it must be at least as long.
    starOff[i]->SetActive(int(i) >= starNum);
    starOn[i]->SetActive(int(i) < starNum);
  }
}

void LevelItem::CheckUpdateImgBoss() {
  bool hard = GlobalLooks::GetLevelHard(d);
  imgIconBoss->SetActive(hard);
  if (hard) imgIconBoss->SetSprite(GlobalLooks::I->GetSpriteSkullMain(d));
}

void LevelItem::UpdateGift(bool isRewarded) {
  // Index 3 is the first with a chest, 11 the next; players read them as 4 and 12.
  eItemType kind = (levelIndex + 5) % GIFT_LEVELS == 0 && !isRewarded ? eItemType::ChestItem : eItemType::None;
  eLevelMark mark = eLevelMark::None;
  DynamicEventManager::Any([&](const BaseDynamicEvent& event) { return (mark = event.MarkAt(levelIndex)) != eLevelMark::None; });
  // An event's mark takes the place of the chest, as only one item is shown.
  if (mark != eLevelMark::None) kind = mark == eLevelMark::Key ? eItemType::KeyChestChase : eItemType::ChestChase;
  chestItem->SetActive(kind == eItemType::ChestItem);
  chestChaseItem->SetActive(kind == eItemType::ChestChase);
  keyChestChaseItem->SetActive(kind == eItemType::KeyChestChase);
}

void LevelItem::PlayFirstTryAnim() {
  UpdateFirstTryUI(true);
  if (ActiveInTree()) HandleAnim::PlayAnim("BallMilestones_FirstTry", animFirstTry);
}

// The level that comes next lives.
void LevelItem::ShowAvatarRegion(bool shown) {
  avatarRegion->SetActive(shown);
  // A pulse left running would overwrite the scale set below.
  Tweens::Kill(imgBall->object);
  imgBall->object->SetLocalScale(1);
  // Hiding the region doesn't bring back the ball's sprite or the empty stars; SetUnlockedState
  // does.
  if (!shown) return;
  for (const Ref<Object>& star : starOff) star->SetActive(false);
  imgBall->SetSprite(current);
  Vec2 place = companion->AnchoredPosition();
  // The absolute value makes repeated calls harmless: right of the middle the companion always
  // stands at minus |x|.
  companion->SetAnchoredPosition({object->AnchoredPosition().x > 0 ? -std::abs(place.x) : std::abs(place.x), place.y});
  imgBall->object->SetLocalScale(1.15f);
  Tweens::Scale(imgBall->object, 1.28f, 0.7f).SetEase(eEase::InOutSine).SetLoops(-1, eLoopType::Yoyo);
}

static void Pop(Object* object, float from, float seconds) {
  Tweens::Kill(object);
  object->SetLocalScale(from);
  Tweens::Scale(object, 1, seconds).SetEase(eEase::OutBack);
}

void LevelItem::GainStar(int star) {
  // Also brings back the empty stars that ShowAvatarRegion has hidden.
  ShowStars(star + 1);
  Pop(starOn.at(size_t(star)), 2, 0.25f);
  CoreGameSoundExt::PlayRising("StarIn");
}

void LevelItem::Open() {
  // Must come before ShowAvatarRegion, which replaces the ball's sprite and hides the empty stars
  // set here.
  SetUnlockedState(0, false);
  ShowAvatarRegion(true);
  Pop(light, 0, 0.5f);
  Pop(companion, 0, 0.35f);
  Pop(object, 1.3f, 0.4f);
  CoreGameSoundExt::PlaySound("flagAppear");
}

void LevelItem::OnEnable() {
  // OnDisable has killed the endless pulse, so it is started anew.
  if (avatarRegion->ActiveSelf()) ShowAvatarRegion(true);
}
void LevelItem::OnDisable() { Tweens::Kill(imgBall->object); }
