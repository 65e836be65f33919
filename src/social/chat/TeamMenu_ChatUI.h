// TeamMenu_ChatUI.h: the chat of the team area: with the team, or with the support. It goes on while another page covers it, until
// the player leaves the area or the team.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "online/records/ChatMsg.h"

class FlagTeamItem;
class Label;
class ScrollChatController;
struct TeamFullInfo;

class TeamMenu_ChatUI : public BaseUIComp {
  FIELDS(TeamMenu_ChatUI)
  static constexpr int PAGE = 30;  // messages
  static inline Ref<TeamMenu_ChatUI> I;
  static inline bool isShowing = false;

  Ref<FlagTeamItem> FlagItem;
  Ref<Label> TextTeamName, textWrite;
  Ref<Object> content, loadingIcon, buttonChat, supportChannelButton, teamChannelButton, leagueButton, askPackButton, askHelpButton;
  Ref<ScrollChatController> scrollChatController;
  Ref<Object> camp;  // see AreaMenuTeam

  void ShowOrHide(bool isShow);
  void ShowInputChat();
  void OnSupportChannelButtonClicked() { SwitchChannel(false); }
  void OnTeamChannelButtonClicked() { SwitchChannel(true); }
  // The one that he writes to now. With what he has written he is led back there, wherever the page has gone meanwhile.
  std::string Room() const;
  void Say(const std::string& text, const std::string& toRoom);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  Routine CRKeepConnected();
  Task<> Connect(int attempt);
  Task<> CheckStillInTeam();
  void OnConnected();
  void OnInfo();
  void JoinRoom();
  void OnJoined(const JoinRoomMsg::Response& reply);
  void OnNotJoined();
  void OnNewMessageFromServer(const ResponseMsgInfo& message);
  void OnUpdateMessageFromServer(const RespUpdateMessage& change);
  bool CheckKickByLeader(const ResponseMsgInfo& message);
  void LoadMoreMessage();
  void OnPage(const ListMsg::Response& reply);
  void OnNoPage();
  void SwitchChannel(bool toTeamChannel);
  void OnMyTeamInfoChanged();
  void ShowChannel();
  void ClearChat();
  std::string RoomId() const { return isAtTeamChannel ? teamid : supportRoomId; }

  bool isAtTeamChannel = true, hasJoined = false;  // with this token
  int lastMessageOffsetValue = 0;  // place of the oldest loaded message in the room's history
  double pageAsked = -1;           // since the game's start; below 0: none is on its way
  int attempts = 0;
  int refusals = 0;                // in a row, since it was shown
  bool isConnecting = false;
  double teamChecked = -100;       // since the game's start
  std::string supportRoomId, gameToken, teamid;
  RoutineHandle keepConnected;
};
