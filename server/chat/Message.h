// Message.h: one message of the chat, as the table `message` holds it and as games read it.
#pragma once
#include <nlohmann/json.hpp>
#include <string>

namespace home {

// Kinds of messages. HELP and PACK ask the teammates for help, or for a pack of cards. The game knows these numbers, and
// those of the notices.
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

struct Message {
  explicit Message(const nlohmann::json& row) {
    room = row["room"];
    author = row["author"];
    body = row["body"];
    id = row["id"];
    created = row["created"];
    updated = row["updated"];
    kind = eMessage(row["type"].get<int>());
  }

  std::string room, author;
  std::string body;  // a JSON record, whose members depend on the kind
  int64_t id = 0, created = 0, updated = 0;
  eMessage kind = TEXT;

  nlohmann::json ToJson() const {
    return {{"id", id}, {"userId", author}, {"msg", body}, {"type", kind}, {"createdate", created}, {"lastupdate", updated}};
  }
  // The answer to a game that has changed this message.
  nlohmann::json ToAnswer() const {
    const nlohmann::json list = nlohmann::json::array({ToJson()});
    return {{"info", {{"userId", author}, {"roomId", room}, {"lastId", id}, {"msgs", list}}}};
  }
};

}  // namespace home
