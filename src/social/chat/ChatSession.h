// ChatSession.h: keeps the player in a room of the chat: in the team's, or in the one where the player is alone with the
// game's support. It connects, joins the room, and begins again after each loss.
//
//   keepJoined = StartRoutine(session.CRKeepJoined());
//   session.SwitchChannel(ChatSession::eChannel::Support);
//
// TeamMenu_ChatUI shows what happens there.
#pragma once
#include "engine/core/Event.h"
#include "engine/routines/Routine.h"
#include "services/messages/ChatMsg.h"

class ChatSession : public Tracked {
 public:
  enum class eChannel { Team, Support };

  // The player is in the room now. The reply holds its newest messages.
  Event<const JoinRoomMsg::Response&> onJoined;
  Event<> onChannelChanged;
  Event<> onLost;  // The connection has broken. It comes back by itself.
  // The server doesn't let the player in. The listener must call End, then the next try follows. True for the first refusal
  // since the player has opened the chat.
  Event<bool> onRefused;
  // The server gives the player no key to the chat. Perhaps the captain has removed the player while the game was closed.
  Event<> onNoKey;

  // Runs without end. It may be stopped and started again at any time, which tries at once.
  Routine CRKeepJoined();
  void ForgetRefusals() { refusals = 0; }
  // Leaves the room and the connection, and goes on in this channel.
  void End(eChannel next);

  eChannel Channel() const { return channel; }
  // Leaves the room, and joins the other one.
  void SwitchChannel(eChannel next);
  // A name for the room of the channel. The server calls it by another one (see RoomId).
  std::string Room() const;
  // The player is in another team now than the one whose chat this is.
  bool IsOfOtherTeam() const;

 private:
  Task<> Connect(int attempt);
  void OnConnected();
  void OnInfo();
  void JoinRoom();
  void OnJoinAnswer(const JoinRoomMsg::Response& reply);
  void OnNotJoined();
  void Enter(eChannel next);
  std::string RoomId() const { return channel == eChannel::Team ? teamid : supportRoomId; }

  eChannel channel = eChannel::Team;
  std::string teamid;         // the team whose chat this is; "" before the first connection
  std::string supportRoomId;  // "" until the server has told it
  std::string gameToken;      // the key to the chat
  int newestAttempt = 0;           // Only the newest attempt to connect goes on.
  bool isConnecting = false;
  bool isLeavingRoom = false;     // The server hasn't answered yet.
  bool hasJoined = false;         // The server has let the player into a room with this `gameToken`.
  std::optional<double> joinDue;  // By then the player should be in the room. Seconds since the game's start.
  int refusals = 0;               // in a row
};
