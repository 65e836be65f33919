// TeamMenu_ChatUI.h: the chat of the team area. The player writes there with the team, or with the game's support; each of
// the two is a room ("channel") of its own.
//
// The chat stays connected while another page of the team area covers it. It ends when the player leaves the area or the
// team.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "social/chat/ChatSession.h"
#include "social/chat/OlderMessages.h"

class FlagTeamItem;
class Label;
class ScrollChatController;
struct TeamFullInfo;

class TeamMenu_ChatUI : public BaseUIComp {
  FIELDS(TeamMenu_ChatUI)
  static inline Ref<TeamMenu_ChatUI> I;           // none before the chat is opened for the first time
  static bool isShowing() { return isPageOpen; }  // No other page covers the chat.

  Ref<FlagTeamItem> FlagItem;
  Ref<Label> TextTeamName, textWrite;
  Ref<Object> content, loadingIcon, buttonChat, supportChannelButton, teamChannelButton, leagueButton, askPackButton, askHelpButton;
  Ref<ScrollChatController> scrollChatController;
  Ref<Object> camp;  // a picture below a short list of messages, which AreaMenuTeam shows or hides

  // Shows the chat, or lets another page cover it. It is connected in both cases.
  void ShowOrHide(bool isShow);
  void ShowInputChat();
  void OnSupportChannelButtonClicked() { session.SwitchChannel(ChatSession::eChannel::Support); }
  void OnTeamChannelButtonClicked() { session.SwitchChannel(ChatSession::eChannel::Team); }

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  // ---- The session
  void OnJoined(const JoinRoomMsg::Response& reply);
  void OnRefused(bool isFirst);
  Task<> CheckStillInTeam();

  // ---- What the server tells
  void OnNewMessageFromServer(const ResponseMsgInfo& message);
  void OnUpdateMessageFromServer(const RespUpdateMessage& change);
  static bool IsOwnRemoval(const ResponseMsgInfo& message);
  static void OnRemovedByCaptain();
  void OnNoPage();

  // ---- What the player does
  // Sends a message to a room, and shows that room.
  void Say(const std::string& text, const std::string& toRoom);

  void OnMyTeamInfoChanged();
  void ShowChannel();
  void ClearChat();

  static inline bool isPageOpen = false;
  ChatSession session;
  RoutineHandle keepJoined;
  OlderMessages olderMessages;
  double nextTeamCheck = 0;  // seconds since the game's start
};
