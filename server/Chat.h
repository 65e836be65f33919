// Chat.h: rooms over held GETs. A session begins with GET /socket.io/?transport=polling; each later GET with its `sid` waits for
// packets, each POST brings some. Packets are text, several are joined by \x1e:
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
  static constexpr int64_t HELP_WAIT = 14400, STOP_WAIT = 900;  // seconds between two requests; until one can be taken back
  static constexpr int64_t HELPERS = 5, PACK_HELPERS = 3;
  static constexpr int FIRST_PACK = 10, LAST_PACK = 15;         // kinds of rewards
  static constexpr const char* SUPPORT = "support";             // everybody has a room of his own that begins so

  using Part::Part;
  json GetToken(Call&);
  Reply Poll(const Request& request, Query query);
  // What tells this waiting caller that there is more to say; null when he needn't wait.
  std::shared_ptr<std::condition_variable_any> News(const Request& request);

  // ---- For the other parts
  json Say(Transaction& change, const std::string& room, const std::string& author, eMessage type, const json& body, int64_t time);
  void Notice(Transaction& change, const std::string& room, eNotice notice, const std::string& player, int level = 0);
  // He hears that he has left, and nothing more. What he has asked for is asked no longer, and cards that he gave for it come
  // back.
  void LeaveRoom(Transaction& change, const std::string& room, const std::string& player);
  // Another progress may go on in his account: it doesn't pay the cards that he has given for packs. They are kept for the one that has
  // paid them, which knows by the request's time that they are its own.
  void KeepCards(Transaction& change, const std::string& player);
  // His open rooms and all that he has written are another player's from now on.
  void Rename(Transaction& change, const std::string& from, const std::string& to);
  void Forget(Transaction& change, const std::string& player);  // all that he has written
  // One more has helped, or nobody new; the last one completes the request.
  json AddHelper(Transaction& change, const std::string& room, json message, const std::string& helper);
  int64_t HelpersFor(const std::string& room, eMessage type);  // a small team has fewer
  void CompleteRequests(Transaction& change, const std::string& room);  // which ask for more than are left in it
  // Seconds since it was written. What lies ahead was written while the clock was, and waits for nothing more.
  int64_t AgeOf(const json& message) const;
  // A friend has written, or asks for help, since this player was in his team's room.
  bool HasNews(const std::string& player);
  bool IsAlone(const std::string& room, const std::string& player) const;

 private:
  struct Session {
    std::string player, room, person;  // see Request::Person
    std::deque<std::string> packets;  // for its next GET
    size_t waiting = 0;  // their letters
    int64_t begun = 0, seen = 0, pinged = 0;  // a number; and when
    int64_t polls = 0;  // GETs so far; the newest one may wait
    std::shared_ptr<std::condition_variable_any> news;
    void Send(std::string packet);
  };
  std::string Begin();
  bool TakePackets(Session& session, const Request& request);  // false: too many at once
  void TakePacket(Session& session, const std::string& packet);
  void HearMates(const std::string& room);
  // Of those of this player, or of one person.
  void EndOldest(std::string Session::* whose, const std::string& who, const Session* newest = nullptr);
  std::string Busiest() const;  // the person with most sessions
  json OnEvent(Transaction& change, Session& session, const std::string& event, const json& data);
  json Enter(Transaction& change, Session& session, const json& data);
  void PullBack(Transaction& change, const std::string& player);
  void JoinSupport(Transaction& change, const std::string& from, const std::string& into);  // rooms
  json PostMessage(Transaction& change, Session& session, int type, const json& said);
  static json ReadPack(const json& said);
  json ActiveHelp(Transaction& change, Session& session, int64_t id);
  json CancelHelp(Transaction& change, Session& session, int64_t id);
  json Page(const std::string& room, const json& asked);
  void Hear(Transaction& change, const std::string& player, const std::string& room);
  bool ThankFor(Transaction& change, const std::string& room, const json& row);
  std::string GiveCardsBack(Transaction& change, const std::string& room, const json& request);
  void Push(Transaction& change, const std::string& room, const char* event, const json& data);

  std::map<std::string, Session> sessions;
  int64_t begun = 0;
  std::map<std::string, std::pair<std::string, int64_t>> tokens;  // to the player, until then
};

}  // namespace home
