// SmallLevelPopups.cpp: the stamp for a first try flies over the home, and a message is shown.
#include "gameplay/interface/SmallLevelPopups.h"

#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_ScrollLevelController.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/LevelItem.h"
#include "menus/main/MainMenu.h"
#include "menus/main/WayToNextLevel.h"
#include "menus/popups/FlyPopup.h"

FIELDS_OF(FirstTryPopup, firsTryTagFake, targetPosY)
FIELDS_OF(MessagePopup, dialogText)

// ---- FirstTryPopup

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

  constexpr float SECONDS_OF_STAMP = 1.2f;
  LevelItem* item = TakeLevelToStamp();
  if (!item) co_return;
  BaseMenu::Show(FirstTryPopup::identifier, {item}, {.isShowBlackUI = false, .isPlaySound = false});
  co_await Seconds(SECONDS_OF_STAMP);
}

// The player goes on to the next level. The stamp may not have set out yet.
static void SkipFirstTry() {
  FirstTryPopup::HideAndForceStopAnimFly();
  LevelItem* item = TakeLevelToStamp();
  if (item) item->UpdateFirstTryUI(true);
}

void FirstTryPopup::HandInStep() {
  Home::SetStep(eHomeStep::FirstTry, {.run = &CRShowFirstTry, .skip = &SkipFirstTry, .kind = eHomeKind::Flight});
}

// ---- MessagePopup

void MessagePopup::Init(const MenuParams& initParams) { dialogText->SetText(initParams.Get<std::string>(0)); }
void MessagePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
