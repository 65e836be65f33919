// Chat.h: the rooms in which teams talk, and their messages. Each player also has a room of the support.
//
// A game and the server exchange packets over ordinary HTTP calls. A session begins with GET /socket.io/?transport=polling.
// Each later GET with its `sid` waits until there are packets for the game, and each POST brings some from it. A packet is a
// text; several are joined by \x1e:
//
//   0{"sid":…}   the server's greeting       2, 3   its ping, and the answer       1   the end
//   40/chat,     opens the room's channel, 41/chat, closes it
//   42/chat,["join",{…}]                     an event with one record; the reply is an event of the same name
#pragma once
#include <condition_variable>
#include <deque>
#include <memory>

#include "Part.h"

namespace home {

// Kinds of messages. HELP and PACK ask the teammates for help, or for a pack of cards. The game knows these numbers, and those
// of the notices.
enum eMessage : int { TEXT = 1, ROOM_NOTICE = 2, HELP = 3, USER_NOTICE = 4, PACK = 5 };
enum eNotice : int {
  JOINED = 1,
  LEFT = 2,
  REACHED_LEVEL = 4,
  OPENED_LEVEL_CHEST = 5,
  OPENED_STAR_CHEST = 6,
  REACHED_RANK = 7,
  BECAME_MEMBER = 8,
  BOUGHT_TEAM_GIFT = 9,
  BOUGHT_PASS = 10
};

class Chat : public Part {
 public:
  static constexpr int64_t HELP_WAIT = 14400;                // seconds between two requests of a player
  static constexpr int64_t STOP_WAIT = 900;                  // seconds until a request may be taken back
  static constexpr int64_t HELPERS = 5, PACK_HELPERS = 3;    // so many must help until a request brings its goods
  static constexpr int FIRST_PACK = 10, LAST_PACK = 15;      // packs of cards among the kinds of rewards
  // The support's rooms begin with this, and its messages have it as their author.
  static constexpr const char* SUPPORT = "support";

  using Part::Part;

  // ---- Calls of games

  json GetToken(Call&);  // a game joins its team's room with this
  json DeleteMessage(Transaction&, Call&);  // for the server's administrator: everywhere where somebody has written exactly this
  Reply Poll(const Request& request, Query query);
  // What wakes this caller when there is more to say. Null if there is no need to wait.
  std::shared_ptr<std::condition_variable_any> News(const Request& request);

  // ---- Messages

  json Say(Transaction& change, const std::string& room, const std::string& author, eMessage type, const json& body, int64_t time);
  void Notice(Transaction& change, const std::string& room, eNotice notice, const std::string& player, int level = 0);
  // How many seconds ago a message was written. If the clock was ahead then, it is so old that nothing waits for it any more.
  int64_t AgeOf(const json& message) const;
  // Whether a person in the team has written or asked for help since the player was in the team's room.
  bool HasNews(const std::string& player);
  bool IsAlone(const std::string& room, const std::string& player) const;  // nobody else is in the room now

  // ---- Requests for help

  // Somebody more has helped. An empty `helper` only looks whether the request is complete: that brings its goods, and ends it.
  json AddHelper(Transaction& change, const std::string& room, json message, const std::string& helper);
  int64_t HelpersFor(const std::string& room, eMessage type);  // how many a request needs: fewer in a small team
  // After somebody has left: ends the requests that need more helpers than there are now.
  void CompleteRequests(Transaction& change, const std::string& room);

  // ---- Players who come, go and change

  // The player hears of this, and then nothing more from the room. The player's requests end, and cards that were given for
  // them come back.
  void LeaveRoom(Transaction& change, const std::string& room, const std::string& player);
  // Another progress goes on in a player's account. It hasn't paid the cards that lie in the player's requests, so it must not
  // get them back. They are kept for the progress that has paid them, which knows them by the time of the request.
  void KeepCards(Transaction& change, const std::string& player);
  // A player goes on as another one, to whom all open rooms and messages belong from now on.
  void Rename(Transaction& change, const std::string& from, const std::string& to);
  void Forget(Transaction& change, const std::string& player);  // deletes everything that a player has written

 private:
  // One game that is connected.
  struct Session {
    std::string player, room;         // empty until the game has joined a room
    std::string person;               // see Request::Person
    std::deque<std::string> packets;  // for the next GET
    size_t waiting = 0;               // the size of these packets, in bytes
    int64_t begun = 0;                // later sessions have a higher number
    int64_t seen = 0, pinged = 0;     // when the game called last, and when it last got something
    int64_t polls = 0;                // how many GETs there were. Only the newest one may wait
    std::shared_ptr<std::condition_variable_any> news;
    void Send(std::string packet);
  };

  std::string Begin();  // a session; gives its id
  // Ends the oldest session of a player, if `whose` is &Session::player, or of a person. Never the `newest` one.
  void EndOldest(std::string Session::* whose, const std::string& who, const Session* newest = nullptr);
  std::string Busiest() const;  // the person with most sessions
  bool TakePackets(Session& session, const Request& request);  // false: there are too many of them
  void TakePacket(Session& session, const std::string& packet);
  void Push(Transaction& change, const std::string& room, const char* event, const json& data);

  json OnEvent(Transaction& change, Session& session, const std::string& event, const json& data);
  json Enter(Transaction& change, Session& session, const json& data);
  json PostMessage(Transaction& change, Session& session, int type, const json& said);
  static json ReadPack(const json& said);
  json ActiveHelp(Transaction& change, Session& session, int64_t id);
  json CancelHelp(Transaction& change, Session& session, int64_t id);
  json Page(const std::string& room, const json& asked);

  void HearMates(const std::string& room);
  void Hear(Transaction& change, const std::string& player, const std::string& room);
  void PullBack(Transaction& change, const std::string& player);
  void JoinSupport(Transaction& change, const std::string& from, const std::string& into);
  bool ThankFor(Transaction& change, const std::string& room, const json& row);
  std::string GiveCardsBack(Transaction& change, const std::string& room, const json& request);

  struct Token {
    std::string player;
    int64_t until = 0;
  };
  std::map<std::string, Session> sessions;  // by their ids
  int64_t begun = 0;                        // how many sessions there have been
  std::map<std::string, Token> tokens;      // that games join with
};

}  // namespace home
