// MessageMenu.h: a short message that floats up and fades.
//
//   MessageMenu::Show(eMessageText::ReachLevel, {"12"});
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/IOverlay.h"

class Label;

ENUM(eMessageText, ErrorAPI, InvalidChar, Need3Char, Inappropriate, RequiredLevel, RequiredLeague, FullMember, ReachLevel,
     ReachLeague, ComingSoon, Connected, Disconnected, LimitAskHelp, TeamKick, ConnectProblem, AdIsNotReady, GiftCodeSuccess,
     GiftCodeFail, PrivateTeam)

class MessageMenu : public BaseUIMenu, public IOverlay {
  FIELDS(MessageMenu)
  static constexpr const char* identifier = "MessageMenu";
  Ref<Object> Rect;         // what moves
  Ref<Label> TextMessage;

  // The text is the term "Message…_Name" with its parameters {[ValueMessage1]} and so on. A new message takes the place
  // of the one that is shown.
  static void Show(eMessageText type, const std::vector<std::string>& paramValues = {});

  void Awake() override;
  void Init(const MenuParams& initParams) override;

 private:
  void ShowMessage(eMessageText type, const std::vector<std::string>& paramValues);
  Routine CRLeave();
  Vec2 originAnchor;
  RoutineHandle crLeave;
};
