// LevelItem.cpp: how a level on the map looks while it is locked, next or won, and how that changes before the player's eyes.
#include "menus/map/LevelItem.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/pictures/Sprite.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/RollixController.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/map/LevelDoor.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"

using eItemType = LevelItem::eItemType;
ENUM_NAMES(eItemType)
FIELDS_OF(LevelItem, button, imgBall, imgIconBoss, textLevelName, starOff, starOn, chestItem, chestChaseItem, keyChestChaseItem,
          stageFirstTry, animFirstTry, avatarRegion, light, companion, current, d)

void LevelItem::Start() {
  animFirstTry->SetEnabled(false);
  button->AddSilentListener(Do(this, [this] { OnClick(); }));
}

// A locked level only shakes, unless there is a popup that tells why it is locked.
void LevelItem::OnClick() {
  const bool opensPopup = GameData::I->IsLevelUnlocked(levelIndex) || LevelDoor::CanTellLocked();
  if (opensPopup) return AreaMenuMain::OnLevelItemClick(levelIndex);
  constexpr float SHAKE_SECONDS = 0.35f;
  // Ends a shake that is still running, so that quick clicks don't start the next one from a
  // shifted place.
  Tweens::Complete(imgBall->object);
  Tweens::Shake(imgBall->object, SHAKE_SECONDS, {12, 0, 0});
}

// With `next` = 10, level 9 shows its earned stars, level 10 is open with none, and level 11 is
// locked.
void LevelItem::Show(int level, int next) {
  SetLevelIndex(level);
  const bool isRewarded = LevelUnlockData::I->GetRewarded(level);
  const bool isWon = level < next;
  if (level <= next) SetUnlockedState(isWon ? LevelUnlockData::I->GetStar(level) : 0, isRewarded);
  else SetLockState(isRewarded);
  // Has to come last: for the next level it replaces the ball's picture and hides the empty stars,
  // both of which SetUnlockedState has just set.
  ShowAvatarRegion(level == next);
}

void LevelItem::SetLevelIndex(int level) {
  // Set before the early return, so a redraw of the same level takes up its present difficulty
  // too. CheckUpdateImgBoss reads it from `d`.
  d = RollixController::I->DifficultyOf(level);
  if (levelIndex == level) return;
  levelIndex = level;
  textLevelName->SetText(std::to_string(level + 1));
}

// ---- Looks

void LevelItem::SetUnlockedState(int starNum, bool isRewarded) {
  constexpr int LEVELS_WITH_SAME_LOOK = 20;
  const auto& looks = GlobalLooks::I->LevelItemBallUnlocked;
  // Indices 0 to 19 share the first look, 20 to 39 the second, and after the last look it begins
  // again. With three looks, index 65 gives 65 / 20 = 3, and 3 % 3 = 0 is the first.
  imgBall->SetSprite(looks.at(size_t(levelIndex / LEVELS_WITH_SAME_LOOK) % looks.size()));
  CheckUpdateImgBoss();
  ShowStars(starNum);
  UpdateGift(isRewarded);
  // The stamp of levelToStamp is held back here, or a redraw would give it away before
  // PlayFirstTryAnim shows it.
  const bool hasStamp = LevelUnlockData::I->GetWinFirstTry(levelIndex) && levelIndex != levelToStamp;
  UpdateFirstTryUI(hasStamp);
}

void LevelItem::SetLockState(bool isRewarded) {
  imgBall->SetSprite(GlobalLooks::I->LevelItemBallLock);
  CheckUpdateImgBoss();
  // A locked level shows neither empty nor earned stars. Both are switched off because the item
  // may have shown an open level before.
  for (const Ref<Object>& star : starOff) star->SetActive(false);
  for (const Ref<Object>& star : starOn) star->SetActive(false);
  UpdateGift(isRewarded);
  UpdateFirstTryUI(false);
}

// With starNum 2, the earned pictures 0 and 1 are on and the empty ones from 2 on. starOff must be
// at least as long as starOn, whose size sets the loop.
void LevelItem::ShowStars(int starNum) {
  for (size_t i = 0; i < starOn.size(); i++) {
    starOff[i]->SetActive(int(i) >= starNum);
    starOn[i]->SetActive(int(i) < starNum);
  }
}

void LevelItem::CheckUpdateImgBoss() {
  const bool isHard = GlobalLooks::GetLevelHard(d);
  imgIconBoss->SetActive(isHard);
  if (isHard) imgIconBoss->SetSprite(GlobalLooks::I->GetSpriteSkullMain(d));
}

// What a running event has laid at this level, if any.
static eLevelMark EventMarkAt(int levelIndex) {
  eLevelMark mark = eLevelMark::None;
  DynamicEventManager::Any([&](const BaseDynamicEvent& event) {
    mark = event.MarkAt(levelIndex);
    return mark != eLevelMark::None;
  });
  return mark;
}

// Every eighth level, from the fourth on, has a gift. An event's mark takes its place.
void LevelItem::UpdateGift(bool isRewarded) {
  constexpr int FIRST_GIFT_LEVEL = 4, LEVELS_BETWEEN_GIFTS = 8;
  // Indices 3, 11 and 19 (levels 4, 12 and 20) leave no remainder. Index 0 gives -3 % 8 = -3, so
  // levels before the fourth have no gift.
  const bool hasGift = (levelIndex + 1 - FIRST_GIFT_LEVEL) % LEVELS_BETWEEN_GIFTS == 0 && !isRewarded;
  eItemType kind = hasGift ? eItemType::ChestItem : eItemType::None;
  const eLevelMark mark = EventMarkAt(levelIndex);
  // A mark counts even where there is no gift or it has been taken. Any mark other than Key is
  // shown as the chest.
  if (mark != eLevelMark::None) kind = mark == eLevelMark::Key ? eItemType::KeyChestChase : eItemType::ChestChase;
  chestItem->SetActive(kind == eItemType::ChestItem);
  chestChaseItem->SetActive(kind == eItemType::ChestChase);
  keyChestChaseItem->SetActive(kind == eItemType::KeyChestChase);
}

void LevelItem::PlayFirstTryAnim() {
  // Comes before the check, so the stamp is there even if the item is inactive and the animation
  // can't play.
  UpdateFirstTryUI(true);
  if (ActiveInTree()) HandleAnim::PlayAnim("BallMilestones_FirstTry", animFirstTry);
}

// The ball of the next level is larger than the others, and pulses.
void LevelItem::ShowAvatarRegion(bool shown) {
  avatarRegion->SetActive(shown);
  // Ends the pulse and resets its scale in either case, since the same ball may go on to show
  // another level.
  Tweens::Kill(imgBall->object);
  imgBall->object->SetLocalScale(1);
  if (!shown) return;
  for (const Ref<Object>& star : starOff) star->SetActive(false);
  imgBall->SetSprite(current);
  const Vec2 place = companion->AnchoredPosition();
  // The absolute value makes repeated calls harmless: the companion's side depends on where the
  // item lies, not on where the companion stood last.
  const float distance = std::abs(place.x);
  const bool isRightOfMiddle = object->AnchoredPosition().x > 0;
  companion->SetAnchoredPosition({isRightOfMiddle ? -distance : distance, place.y});

  constexpr float PULSE_SECONDS = 0.7f;
  imgBall->object->SetLocalScale(1.15f);
  // Swings between 1.15 and 1.28 without end, until ShowAvatarRegion or OnDisable kills it.
  Tweens::Scale(imgBall->object, 1.28f, PULSE_SECONDS).SetEase(eEase::InOutSine).SetLoops(-1, eLoopType::Yoyo);
}

static void ScaleIn(Object* object, float from, float seconds) {
  // An earlier scale tween on this object would otherwise pull against the new one.
  Tweens::Kill(object);
  object->SetLocalScale(from);
  Tweens::Scale(object, 1, seconds).SetEase(eEase::OutBack);
}

void LevelItem::GainStar(int star) {
  // `star` counts from 0: for star 1, two stars are shown as earned, and then the second shrinks
  // from double size into place.
  ShowStars(star + 1);
  ScaleIn(starOn.at(size_t(star)), 2, 0.25f);
  CoreGameSoundExt::PlayRising("StarIn");
}

void LevelItem::Open() {
  // Same order as in Show: the plain open look first, then the region's changes on top. The
  // scaling follows once the region is active.
  SetUnlockedState(0, false);
  ShowAvatarRegion(true);
  ScaleIn(light, 0, 0.5f);
  ScaleIn(companion, 0, 0.35f);
  ScaleIn(object, 1.3f, 0.4f);
  CoreGameSoundExt::PlaySound("flagAppear");
}

void LevelItem::OnEnable() {
  // OnDisable has killed the pulse, but the region's own active flag outlasts the hiding of its
  // parents and tells whether to start it again.
  if (avatarRegion->ActiveSelf()) ShowAvatarRegion(true);
}
void LevelItem::OnDisable() { Tweens::Kill(imgBall->object); }
