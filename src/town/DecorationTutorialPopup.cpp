// DecorationTutorialPopup.cpp: where the hand points, one step after the other.
#include "town/DecorationTutorialPopup.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/widgets/PointsAt.h"
#include "town/BuildButton.h"
#include "town/DecorationController.h"
#include "town/DecorationData.h"
#include "town/DecorationManager.h"

FIELDS_OF(DecorationTutorialPopup, hole, hand, bubble, text)

DecorationTutorialPopup* DecorationTutorialPopup::Open() {
  if (!BaseMenu::IsShow(identifier)) BaseMenu::Show(identifier, {}, {.isShowBlackUI = false});
  return dynamic_cast<DecorationTutorialPopup*>(BaseMenu::GetMenu(identifier));
}

void DecorationTutorialPopup::PointAt(Object* to, const char* term, ePointer pointer) {
  const bool hasHand = pointer == ePointer::Hand;
  target = to;
  constexpr Vec2 BUTTON = {226, 226}, COUNTER = {310, 120};
  hole->SetSize(hasHand ? BUTTON : COUNTER);
  PointsAt::Set(hole, target);
  PointsAt::Set(hand, target);
  // Near the right edge of the screen there is no room for the hand, so it comes from the left.
  constexpr float HAND_WIDTH = 210;
  const bool hasRoom = hand->LocalPosition().x + HAND_WIDTH < hand->Parent()->Size().x / 2;
  hand->SetLocalScale({hasRoom ? 1.0f : -1.0f, 1, 1});
  hand->SetActive(hasHand);
  bubble->SetActive(term != NO_WORDS);
  if (term) text->SetTerm(term);
}

BaseUIMenu* DecorationTutorialPopup::ShowTutorialBuild() {
  DecorationTutorialPopup* popup = Open();
  popup->hole->SetActive(true);
  popup->PointAt(AreaMenuMain::I->ButtonBuild->object, "DecorationTutorialBuild_Name", ePointer::Hand);
  return popup;
}

void DecorationTutorialPopup::ShowTutorial() {
  DecorationTutorialPopup* popup = Open();
  popup->running.Stop();
  popup->running = popup->StartRoutine(popup->CRTutorial());
}

Routine DecorationTutorialPopup::CRTutorial() {
  DecorationManager* town = DecorationManager::I;
  nodes = town->Controller->items;
  hole->SetActive(true);
  // First the light shows the counter of hammers. After a moment, or a touch, the hand points at the button of an item. The
  // words stay until the player has built something.
  constexpr const char* WORDS = "DecorationTutorialHammers_Name";
  constexpr float SECONDS_OF_BUILDING = 0.9f;       // between the player's tap and the next hand
  constexpr float SHORTEST = 0.4f, LONGEST = 1.5f;  // seconds for which the counter is lit
  PointAt(town->hammerBar, WORDS, ePointer::Light);
  isRead = false;
  co_await Seconds(SHORTEST);
  co_await Until(
      [this, end = Clock::Time() + LONGEST - SHORTEST] { return isRead || Clock::Time() >= end || Input::PointerDown(); });
  auto canBuild = [] { return DecorationData::I->GetAmountItemsCanUpgrade() > 0; };
  for (int tap = 0; tap < TAPS && !nodes.empty() && canBuild(); tap++) {
    hole->SetActive(tap == 0);
    PointAt(nodes.front()->nodeLevel, tap == 0 ? WORDS : NO_WORDS, ePointer::Hand);
    WaitInput = true;
    co_await Until([this] { return !WaitInput; });
    hand->SetActive(false);
    hole->SetActive(false);
    bubble->SetActive(false);
    co_await Seconds(SECONDS_OF_BUILDING);
  }
  // If the player has too few hammers for another step, the hand points at the way home, where more can be won.
  if (canBuild()) HideTutorialPopup();
  else PointAt(town->buttonQuit->object, NO_WORDS, ePointer::Hand);
}

// The back key does the same as a tap at the place at which the hand points.
void DecorationTutorialPopup::HandleSafeChoice() {
  isRead = true;
  if (hand->ActiveSelf() && target) target->GetInChildren<BaseButton>()->getButton()->Click();
}

void DecorationTutorialPopup::OnTouchUpgrade(DecorationItemUI* item) {
  auto* popup = dynamic_cast<DecorationTutorialPopup*>(BaseMenu::GetMenu(identifier));
  if (!popup || !popup->WaitInput) return;
  popup->WaitInput = false;
  std::erase_if(popup->nodes, [item](const Ref<DecorationItemUI>& node) { return node.Get() == item; });
}

void DecorationTutorialPopup::HideTutorialPopup() {
  auto* popup = dynamic_cast<DecorationTutorialPopup*>(BaseMenu::GetMenu(identifier));
  if (!popup || !BaseMenu::IsShow(identifier)) return;
  popup->WaitInput = false;
  popup->running.Stop();
  BaseMenu::Hide(identifier);
}
