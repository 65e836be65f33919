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
#include "menus/popups/FlyPopup.h"

FIELDS_OF(FirstTryPopup, firsTryTagFake, targetPosY)
FIELDS_OF(MessagePopup, dialogText)

// ---- FirstTryPopup

void FirstTryPopup::Init(const MenuParams& initParams) {
  targetLevelItem = initParams.As<LevelItem>(0);
  if (targetLevelItem) PlayAnim();
  StartRoutine(CRLeave());
}

// What flies over the home is not seen over another page.
void FirstTryPopup::OnEnable() { Listen(MainMenu::OnChangeAreaMenu, &FirstTryPopup::OnChangeArea); }

// Nothing may hold up the next level, whatever has become of the flight.
Routine FirstTryPopup::CRLeave() {
  co_await Seconds(1.5f);
  HideAndForceStopAnimFly();
}

void FirstTryPopup::PlayAnim() {
  Object* tag = firsTryTagFake;
  Tweens::Kill(tag);
  tag->SetLocalPosition({0, 0, 0});
  tag->SetLocalScale(0);
  Vec3 up = tag->Position();
  up.y = targetPosY->Position().y;
  SoundController::I->PlaySound(eSoundInfoType::play_clear);
  Tweens::Sequence()
      .Append(Tweens::Scale(tag, 1, 0.4f).SetEase(eEase::Linear))
      .Join(Tweens::Move(tag, up, 0.4f).SetEase(eEase::Linear))
      .AppendInterval(0.4f)
      .Append(Tweens::Move(tag, targetLevelItem->object->Position(), 0.3f).SetEase(eEase::InQuad))
      .Join(Tweens::Scale(tag, 0.3f, 0.3f).SetEase(eEase::InQuad))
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

static Routine CRShowFirstTry() {
  if (LevelItem::levelToStamp < 0) co_return;
  AreaMenuMain* home = AreaMenuMain::I;
  co_await home->CRWaitToFly();
  co_await Until([] {
    return !AreaMenuMain::I->scrollLevelController->HasWayToShow() && !AreaMenuMain::I->scrollLevelController->IsShowingWay();
  });
  co_await home->CRWaitToFly();  // the player may have turned the page
  // After the coins and stars, which set out now.
  constexpr double MOST = 2;
  co_await Seconds(0.1);
  double latest = Clock::Time() + MOST;
  co_await Until([latest] { return !FlyPopup::IsAnyShown() || Clock::Time() >= latest; });
  co_await home->CRWaitToFly();
  LevelItem* item = home->scrollLevelController->GetLevelItem(std::exchange(LevelItem::levelToStamp, -1));  // once
  if (!item) co_return;
  BaseMenu::Show(FirstTryPopup::identifier, {item}, {.isShowBlackUI = false, .isPlaySound = false});
  co_await Seconds(1.2f);
}

// Also for who plays on before it has set out.
static void SkipFirstTry() {
  FirstTryPopup::HideAndForceStopAnimFly();
  LevelItem* item = AreaMenuMain::I->scrollLevelController->GetLevelItem(std::exchange(LevelItem::levelToStamp, -1));
  if (item) item->UpdateFirstTryUI(true);
}

void FirstTryPopup::HandInStep() {
  Home::SetStep(eHomeStep::FirstTry, {.run = &CRShowFirstTry, .skip = &SkipFirstTry, .kind = eHomeKind::Flight});
}

// ---- MessagePopup

void MessagePopup::Init(const MenuParams& initParams) { dialogText->SetText(initParams.Get<std::string>(0)); }
void MessagePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
