// FirstTryPopup.cpp: waits until the map is free for the stamp. Then the stamp rises, waits to be read, and flies to its level.
#include "levelscreens/result/FirstTryPopup.h"

#include "engine/core/Clock.h"
#include "engine/lists/ScrollView.h"
#include "engine/tweens/Tween.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/LevelItem.h"
#include "menus/map/WayToNextLevel.h"
#include "menus/rewards/FlyPopup.h"

FIELDS_OF(FirstTryPopup, firsTryTagFake, targetPosY)

// ---- The home sends the stamp on its way

// The level that still has to get its stamp; null if there is none. After this call it counts as stamped.
static LevelItem* TakeLevelToStamp() {
  const int levelIndex = LevelItem::levelToStamp;
  LevelItem::levelToStamp = -1;
  return AreaMenuMain::I->scrollLevelController->GetLevelItem(levelIndex);
}

static Routine CRShowFirstTry() {
  if (LevelItem::levelToStamp < 0) co_return;
  // First the map shows the way to the next level. After each wait the player may have turned to another page.
  co_await Home::CRWaitToFly();
  co_await Until([] {
    const WayToNextLevel* way = AreaMenuMain::I->scrollLevelController->way;
    return !way->IsDue() && !way->IsRunning();
  });
  co_await Home::CRWaitToFly();

  // Then coins and stars fly. They set out now.
  constexpr double SECONDS_UNTIL_COINS_FLY = 0.1, LONGEST_FLIGHT = 2;
  co_await Seconds(SECONDS_UNTIL_COINS_FLY);
  const double latest = Clock::Time() + LONGEST_FLIGHT;
  co_await Until([latest] { return !FlyPopup::IsAnyShown() || Clock::Time() >= latest; });
  co_await Home::CRWaitToFly();

  LevelItem* item = TakeLevelToStamp();
  if (!item) co_return;
  BaseMenu::Show(FirstTryPopup::identifier, {item}, {.isShowBlackUI = false, .isPlaySound = false});
  constexpr float SECONDS_OF_STAMP = 1.2f;
  co_await Seconds(SECONDS_OF_STAMP);
}

// The player goes on to the next level. The stamp may not have set out yet.
static void SkipFirstTry() {
  FirstTryPopup::HideAndForceStopAnimFly();
  LevelItem* item = TakeLevelToStamp();
  if (item) item->UpdateFirstTryUI(true);
}

void FirstTryPopup::HandIn() {
  Home::SetStep(eHomeStep::FirstTry, {.run = &CRShowFirstTry, .skip = &SkipFirstTry, .kind = eHomeKind::Flight});
}

// ---- The stamp

void FirstTryPopup::Init(const MenuParams& initParams) {
  targetLevelItem = initParams.As<LevelItem>(0);
  if (targetLevelItem) PlayAnim();
  StartRoutine(CRLeave());
}

// If the player turns to another page of the home, the level isn't seen any more.
void FirstTryPopup::OnEnable() { Listen(MainMenu::OnChangeAreaMenu, &FirstTryPopup::OnChangeArea); }

// Closes the popup even if its flight never ends, so that it can't keep the player from the next level.
Routine FirstTryPopup::CRLeave() {
  constexpr float LONGEST_SECONDS = 1.5f;
  co_await Seconds(LONGEST_SECONDS);
  HideAndForceStopAnimFly();
}

void FirstTryPopup::PlayAnim() {
  constexpr float SECONDS_TO_RISE = 0.4f, SECONDS_TO_READ = 0.4f, SECONDS_OF_FLIGHT = 0.3f, END_SCALE = 0.3f;
  Object* stamp = firsTryTagFake;
  Tweens::Kill(stamp);
  stamp->SetLocalPosition({0, 0, 0});
  stamp->SetLocalScale(0);
  Vec3 top = stamp->Position();
  top.y = targetPosY->Position().y;
  SoundController::I->PlaySound(eSoundInfoType::play_clear);
  Tweens::Sequence()
      .Append(Tweens::Scale(stamp, 1, SECONDS_TO_RISE).SetEase(eEase::Linear))
      .Join(Tweens::Move(stamp, top, SECONDS_TO_RISE).SetEase(eEase::Linear))
      .AppendInterval(SECONDS_TO_READ)
      .Append(Tweens::Move(stamp, targetLevelItem->object->Position(), SECONDS_OF_FLIGHT).SetEase(eEase::InQuad))
      .Join(Tweens::Scale(stamp, END_SCALE, SECONDS_OF_FLIGHT).SetEase(eEase::InQuad))
      .OnComplete(Do(this, [this] {
    SoundController::I->PlaySound(eSoundInfoType::bubble_fall);
    if (targetLevelItem) targetLevelItem->PlayFirstTryAnim();
    BaseMenu::Hide(identifier, {.isPlaySound = false});
  }));
}

void FirstTryPopup::HideAndForceStopAnimFly() {
  auto* popup = dynamic_cast<FirstTryPopup*>(BaseMenu::GetMenu(identifier));
  if (!popup || !BaseMenu::IsShow(identifier)) return;
  Tweens::Kill(popup->firsTryTagFake.Get());
  if (popup->targetLevelItem) popup->targetLevelItem->UpdateFirstTryUI(true);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
