/*
 * Shows one message at a time in a single menu. Show reuses the menu if it is active and otherwise
 * opens it, which leads through Init to the same ShowMessage. That sets the text, restarts the
 * float-up and begins a countdown, at whose end the menu fades and hides itself.
 */
#include "menus/main/MessageMenu.h"

#include <algorithm>

#include "engine/core/DeviceInfo.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/util/ReadingTime.h"
#include "services/server/LostConnection.h"

ENUM_NAMES(eMessageText)
FIELDS_OF(MessageMenu, Rect, TextMessage)

void MessageMenu::Show(eMessageText type, const std::vector<std::string>& paramValues) {
  const bool isNetworkToBlame = type == eMessageText::ErrorAPI && !DeviceInfo::Online();
  if (isNetworkToBlame) type = eMessageText::ConnectProblem;
  if (MessageMenu* shown = Shown()) shown->ShowMessage(type, paramValues);
  else BaseMenu::Show(identifier, {type, paramValues}, {.isPlaySound = false});
}

void MessageMenu::Dismiss() {
  if (MessageMenu* shown = Shown()) shown->LeaveIn(0);
}

MessageMenu* MessageMenu::Shown() {
  auto* menu = dynamic_cast<MessageMenu*>(BaseMenu::GetMenu(identifier));
  // A menu that exists but is inactive counts as not shown, so Show opens it anew.
  return menu && menu->ActiveInTree() ? menu : nullptr;
}

void MessageMenu::Init(const MenuParams& initParams) {
  ShowMessage(initParams.Get<eMessageText>(0), initParams.Get<std::vector<std::string>>(1));
}

void MessageMenu::ShowMessage(eMessageText type, const std::vector<std::string>& paramValues) {
  TermValues values;
  // Parameters count from 1: the first value becomes ValueMessage1.
  for (size_t i = 0; i < paramValues.size(); i++) values.Set("ValueMessage" + std::to_string(i + 1), paramValues[i]);
  const std::string term = "Message" + NameOf(type) + "_Name";
  TextMessage->SetTerm(type == eMessageText::ConnectProblem ? LostConnection::TermOf(term) : term, values);

  Tweens::Kill(Rect.Get());
  CanvasGroup* group = Rect->Get<CanvasGroup>();
  // The movement runs on Rect and the fade on its CanvasGroup, so each is stopped separately. A
  // fade left from the previous message would make the new one vanish.
  Tweens::Kill(group);
  group->alpha = 1;
  constexpr float WAY = 200;  // how far the message floats up, in units
  Rect->SetAnchoredPosition({0, -WAY});
  Tweens::MoveAnchoredY(Rect, 0, 1).SetEase(eEase::InOutSine).SetRealTime();
  constexpr double SHORTEST_SECONDS = 2;
  // A reading time of 1.4 seconds is raised to 2, while 3.5 stays as it is.
  LeaveIn(std::max(SHORTEST_SECONDS, ReadingTime::Of(TextMessage->Shown())));
}

void MessageMenu::LeaveIn(double seconds) {
  // Without this, the countdown of a replaced message would hide the new one too early.
  crLeave.Stop();
  crLeave = StartRoutine(CRLeave(seconds));
}

// Doesn't wait for the tween: if the player goes to another screen meanwhile, all tweens end.
Routine MessageMenu::CRLeave(double seconds) {
  constexpr float FADING_SECONDS = 0.5f;
  co_await RealSeconds(seconds);
  Tweens::Fade(Rect->Get<CanvasGroup>(), 0, FADING_SECONDS).SetEase(eEase::Linear).SetRealTime();
  // The menu stays open until the fade is over, so even Dismiss, which passes 0, takes half a
  // second to close it.
  co_await RealSeconds(FADING_SECONDS);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
