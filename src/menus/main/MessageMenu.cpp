#include "menus/main/MessageMenu.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"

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
  // It ends below the top bar and the tabs, which can be used; over a popup it ends on that bar, as the panel may begin right below.
  constexpr float TO_TOP_BAR = 230;
  float start = originAnchor.y + (CanvasManager::IsPopupShown() ? TO_TOP_BAR : 0);
  Rect->SetAnchoredPosition({originAnchor.x, start});
  group->alpha = 1;
  Tweens::MoveAnchoredY(Rect, start + 200, 1).SetEase(eEase::InOutSine).SetRealTime();
  Tweens::Fade(group, 0, 0.5f).SetDelay(2).SetEase(eEase::Linear).SetRealTime().OnComplete(Do(this, [] {
    BaseMenu::Hide(identifier, {.isPlaySound = false});
  }));
}
