// MessageMenu.h: a short message to the player, which floats up and fades.
//
//   MessageMenu::Show(eMessageText::ReachLevel, {"12"});
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/IOverlay.h"

class Label;

ENUM(eMessageText, ErrorAPI, InvalidChar, Need3Char, Inappropriate, RequiredLevel, RequiredLeague, FullMember, ReachLevel,
     ReachLeague, ComingSoon, Connected, Disconnected, LimitAskHelp, TeamKick, ConnectProblem, AdIsNotReady, GiftCodeSuccess,
     GiftCodeHad, GiftCodeFail, PrivateTeam, TeamLeft, NotUploaded, ConnectedWithoutCopy, TeamsTomorrow)

class MessageMenu : public BaseUIMenu, public IOverlay {
  FIELDS(MessageMenu)
  static constexpr const char* identifier = "MessageMenu";
  Ref<Object> Rect;  // the moving part, with the text
  Ref<Label> TextMessage;

  // The text is the term "Message…_Name" with the type's name in it, for example MessageReachLevel_Name. The values take the
  // places of its parameters {[ValueMessage1]}, {[ValueMessage2]} and so on. If another message is still shown, the new one
  // replaces it.
  // Without a network, ErrorAPI becomes ConnectProblem, which says that there is no connection.
  static void Show(eMessageText type, const std::vector<std::string>& paramValues = {});
  // What the message says is no longer so: it fades at once, if one is shown.
  static void Dismiss();

  void Init(const MenuParams& initParams) override;

 private:
  void ShowMessage(eMessageText type, const std::vector<std::string>& paramValues);
  static MessageMenu* Shown();
  void LeaveIn(double seconds);
  Routine CRLeave(double seconds);
  RoutineHandle crLeave;
};
