#include "menus/main/MessageMenu.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/MainMenu.h"

NAMES_OF(eMessageText, ErrorAPI, InvalidChar, Need3Char, Inappropriate, RequiredLevel, RequiredLeague, FullMember, ReachLevel,
         ReachLeague, ComingSoon, Connected, Disconnected, LimitAskHelp, TeamKick, ConnectProblem, AdIsNotReady, GiftCodeSuccess,
         GiftCodeFail, PrivateTeam)
FIELDS_OF(MessageMenu, Rect, TextMessage)

void MessageMenu::Show(eMessageText type, const std::vector<std::string>& paramValues) {
  auto* open = dynamic_cast<MessageMenu*>(BaseMenu::GetMenu(identifier));
  if (open && open->ActiveInTree()) open->ShowMessage(type, paramValues);
  else BaseMenu::Show(identifier, {type, paramValues}, {.isPlaySound = false});
}

void MessageMenu::Awake() { originAnchor = Rect->AnchoredPosition(); }

void MessageMenu::Init(const MenuParams& initParams) {
  ShowMessage(initParams.Get<eMessageText>(0), initParams.Get<std::vector<std::string>>(1));
}

void MessageMenu::ShowMessage(eMessageText type, const std::vector<std::string>& paramValues) {
  TermValues values;
  for (size_t i = 0; i < paramValues.size(); i++) values.Set("ValueMessage" + std::to_string(i + 1), paramValues[i]);
  TextMessage->SetTerm("Message" + NameOf(type) + "_Name", values);

  Tweens::Kill(Rect.Get());
  CanvasGroup* group = Rect->Get<CanvasGroup>();
  Tweens::Kill(group);
  // It ends where nothing is used: on the top bar while a popup is open, whose panel may begin right below; else in the lower part of
  // the page, above the home's button to the next level.
  constexpr float WAY = 200, TO_TOP_BAR = 230, ABOVE_TABS = 190, ABOVE_LEVEL = 480;
  float fromBelow = (MainMenu::IsHomeInFront() ? ABOVE_LEVEL : ABOVE_TABS) + Rect->Size().y;
  float start = CanvasManager::IsPopupShown() ? originAnchor.y + TO_TOP_BAR : fromBelow - object->Size().y;
  Rect->SetAnchoredPosition({originAnchor.x, start});
  group->alpha = 1;
  Tweens::MoveAnchoredY(Rect, start + WAY, 1).SetEase(eEase::InOutSine).SetRealTime();
  Tweens::Fade(group, 0, 0.5f).SetDelay(2).SetEase(eEase::Linear).SetRealTime().OnComplete(Do(this, [] {
    BaseMenu::Hide(identifier, {.isPlaySound = false});
  }));
}
