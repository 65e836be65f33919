#include "Mates.h"

#include <algorithm>

#include "World.h"

namespace home {

static constexpr int64_t SLOT = 300;  // a mate may say something in each slot

static json AsSaidBy(const Player& mate) { return {{"name", mate.name}, {"avatar", mate.avatar}, {"frame", mate.frame}}; }

// A line of chat.json as a message's body: everybody reads it in his own language.
static json Said(const json& line, json body, const std::string& name = "") {
  auto filled = [&](std::string text) {
    if (size_t place = text.find("{name}"); place != text.npos) text.replace(place, 6, name);
    return text;
  };
  body["msg"] = filled(line.at("text"));
  for (const auto& [key, text] : line.items())
    if (key.size() == 2 && text.is_string() && key != "to") body["translated"][key] = filled(text);
  return body;
}

bool Mates::IsTended(const std::string& room) const {
  auto found = tended.find(room);
  return found != tended.end() && found->second == Now();
}

void Mates::Tend(Transaction& change, const std::string& room) {
  if (room.empty() || IsTended(room)) return;
  tended[room] = Now();
  try {
    TendNow(change, room);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "chat: %s\n", error.what());
  }
}

void Mates::TendNow(Transaction& change, const std::string& room) {
  std::vector<json> due;
  std::erase_if(answers, [&](const Answer& each) {
    bool isDue = each.room == room && each.due <= Now();
    if (isDue) due.push_back(each.line);
    return isDue;
  });
  if (room.starts_with(Chat::SUPPORT)) return Support(change, room, due);

  std::vector<Player> mates = world.teams.Members(room);
  world.players.TellRanks(change, room, mates);
  bool isAmongFriends = std::erase_if(mates, [](const Player& each) { return !each.computed; }) > 1;
  if (mates.empty()) return;
  for (json body : due) {
    const Player& mate = mates[std::hash<std::string>()(body["msg"]) % mates.size()];
    body.update(AsSaidBy(mate));
    world.chat.Say(change, room, mate.id, TEXT, body, Now());
  }
  Talk(change, room, mates, isAmongFriends);
  HelpOut(change, room, mates);
  BuyForAll(change, room, mates);
}

void Mates::Support(Transaction& change, const std::string& room, std::vector<json> due) {
  bool isNew = !database.Has("SELECT id FROM message WHERE room = ?", room);
  if (isNew) due.push_back(world.content.Read("chat.json").at("support").at("greeting"));
  for (const json& text : due)
    world.chat.Say(change, room, Chat::SUPPORT, TEXT, {{"msg", text}, {"name", "Rollix"}, {"avatar", 0}, {"frame", 0}}, Now());
}

static bool IsNight(int64_t time) {
  time_t seconds = time;
  tm parts{};
  ::localtime_r(&seconds, &parts);
  return parts.tm_hour < 7 || parts.tm_hour > 22;
}

static int64_t SoundOf(const std::string& room) { return int64_t(std::hash<std::string>()(room) >> 32); }

// What fits the team's mood.
std::vector<json> Mates::LinesFor(const std::string& room) {
  std::string mood = world.teams.Find(room).mood;
  std::vector<json> own;
  for (const json& line : world.content.Read("chat.json").value("lines", json::array()))
    if (line.value("mood", mood) == mood) own.push_back(line);
  if (own.empty()) own.push_back({{"text", "Hello everyone!"}});
  return own;
}

// The last day at most, so that the first page is full. Where friends are, who would lose each other's lines among theirs, few speak.
void Mates::Talk(Transaction& change, const std::string& room, const std::vector<Player>& mates, bool isAmongFriends) {
  constexpr uint32_t QUIETER = 10;
  int64_t sound = SoundOf(room), last = Now() / SLOT - DAY / SLOT;
  json row = database.One("SELECT slot FROM talk WHERE room = ?", room);
  if (!row.is_null()) last = std::clamp(row["slot"].get<int64_t>(), last, Now() / SLOT);  // the clock may have been ahead
  int64_t said = database.One("SELECT IFNULL(MAX(id), 0) AS last FROM message WHERE room = ?", room)["last"];
  std::vector<json> lines = LinesFor(room);

  int64_t slot = last + 1;
  for (;; slot++) {
    uint32_t mix = Mix(sound, slot), what = (mix >> 16) % 100;
    int64_t time = slot * SLOT + mix % SLOT;
    if (time > Now()) break;
    const Player& mate = mates[(mix >> 9) % mates.size()];
    if (mate.joined > time || what < 50 || IsNight(time)) continue;
    if (isAmongFriends && Mix(slot, sound) % QUIETER) continue;
    json body = AsSaidBy(mate);
    if (what >= 84 && what < 92 && TellLevel(change, room, mate, time)) {
      said++;
    } else if (what < 92) {
      body = Said(lines.at(size_t(++said * 7 + sound) % lines.size()), body);  // all have their turn
      said = world.chat.Say(change, room, mate.id, TEXT, body, time)["id"];
    } else if (time > Now() - 3600) {  // the others have had their help
      eMessage kind = what >= 97 ? PACK : HELP;
      body.update({{"rq", world.chat.HelpersFor(room, kind)}, {"ap", 0}, {"ids", json::array()}});
      if (kind == PACK) body.update({{"packId", 11 + int(mix >> 28) % 3}, {"cards", json::array()}});
      world.chat.Say(change, room, mate.id, kind, body, time);
    }
  }
  change.Run("INSERT OR REPLACE INTO talk VALUES(?, ?)", room, slot - 1);
}

// Once for each level; false when he has reached none that day.
bool Mates::TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time) {
  int number = Players::NumberOf(mate.id), level = world.players.Computed(number, time).level;
  if (level <= world.players.Computed(number, time - DAY).level) return false;
  json body = {{"nid", REACHED_LEVEL}, {"userId", mate.id}, {"name", mate.name}, {"lv", level}, {"rank", 0}, {"note", ""}};
  if (database.Has("SELECT id FROM message WHERE room = ? AND author = ? AND body = ?", room, mate.id, body.dump())) return false;
  world.chat.Say(change, room, mate.id, ROOM_NOTICE, body, time);
  return true;
}

// Once a week a mate's purchase brings something for everybody.
void Mates::BuyForAll(Transaction& change, const std::string& room, const std::vector<Player>& mates) {
  int64_t week = (Now() - FIRST_MONDAY) / WEEK, bought = FIRST_MONDAY + week * WEEK + Mix(SoundOf(room), -week) % WEEK;
  if (bought > Now()) return;
  const Player& buyer = mates[size_t(week) % mates.size()];
  bool isPass = week % 2;
  Gift gift{"mate-" + std::to_string(week),
            isPass ? Gift::Pass : Gift::TeamGift,
            world.content.Read("rewards.json").at(isPass ? "pass" : "teamGift"),
            {{"sender", buyer.name},
             {"avatar", std::to_string(buyer.avatar)},
             {"teamIcon", std::to_string(world.teams.Find(room).icon)}}};
  int given = 0;
  for (const json& player : database.Rows("SELECT id FROM player WHERE team = ? AND joined < ?", room, bought))
    given += world.gifts.Give(change, player["id"], gift);
  if (given) world.chat.Notice(change, room, isPass ? BOUGHT_PASS : BOUGHT_TEAM_GIFT, buyer.id);
}

// A player's request is helped one by one within minutes, a mate's within the hour.
void Mates::HelpOut(Transaction& change, const std::string& room, const std::vector<Player>& mates) {
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? AND type IN (?, ?)", room, HELP, PACK)) {
    try {
      HelpWith(change, room, row, mates);
    } catch (const json::parse_error&) {  // from a damaged page
      change.Run("DELETE FROM message WHERE room = ? AND id = ?", room, row["id"]);
    } catch (const std::exception& error) {  // it is helped once what it brings is mended
      std::fprintf(stderr, "chat: %s: %s\n", row["body"].dump().c_str(), error.what());
    }
  }
}

void Mates::HelpWith(Transaction& change, const std::string& room, json row, const std::vector<Player>& mates) {
  std::string author = row["author"];
  bool isMates = std::any_of(mates.begin(), mates.end(), [&](const Player& each) { return each.id == author; });
  json body = json::parse(row["body"].get<std::string>());
  int64_t needed = body.at("rq"), due = Now() - world.chat.AgeOf(row);
  for (int64_t helped = 0; helped < needed; helped++) {
    due += isMates ? 3600 / needed : 30 + Mix(row["id"], helped) % 61;
    if (due > Now()) break;
    if (helped < int64_t(body.at("ids").size())) continue;
    for (size_t i = 0; i < mates.size(); i++) {
      const std::string& helper = mates[(size_t(row["id"].get<int64_t>()) + i) % mates.size()].id;
      const json& ids = body["ids"];
      if (helper == author || std::find(ids.begin(), ids.end(), json(helper)) != ids.end()) continue;
      row["body"] = world.chat.AddHelper(change, room, row, helper)["msg"];
      body = json::parse(row["body"].get<std::string>());
      break;
    }
  }
}

// ---- Answers

void Mates::Consider(const std::string& room, const std::string& player, int64_t id, const json& body) {
  const json& lines = world.content.Read("chat.json");
  if (lines.empty()) return;  // it was broken when the server started
  if (room.starts_with(Chat::SUPPORT)) return answers.push_back({Now() + 3, room, lines.at("support").at("answer")});
  uint32_t mix = Mix(id, Now());
  if (!world.chat.IsAlone(room, player) && (mix >> 20) % 4) return;

  std::string text = body["msg"], said = " ";
  for (char letter : text) said += ::isalnum(uint8_t(letter)) || uint8_t(letter) > 127 ? char(::tolower(uint8_t(letter))) : ' ';
  said += text.find('?') == text.npos ? " " : " ? ";
  std::vector<json> fitting, any;
  for (const json& answer : lines.at("answers")) {
    if (!answer.contains("to")) any.push_back(answer);
    for (const json& word : answer.value("to", json::array()))
      if (said.find(" " + word.get<std::string>() + " ") != std::string::npos) fitting.push_back(answer);
  }
  const auto& from = fitting.empty() ? any : fitting;
  if (from.empty()) return;
  answers.push_back({Now() + 4 + mix % 9, room, Said(from.at(mix % from.size()), json::object(), body["name"])});
}

}  // namespace home
