#include "Mates.h"

#include <algorithm>

#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

static constexpr int64_t SLOT = 300;  // a mate may say something in each slot
// Of 200 slots; a waking day has 192.
static constexpr uint32_t TALKS = 6, TELLS = 16, ASKS = 16;

static json AsSaidBy(const Player& mate) { return {{"name", mate.name}, {"avatar", mate.avatar}, {"frame", mate.frame}}; }

static json Noticed(eNotice notice, const Player& mate, int level = 0) {
  return {{"nid", notice}, {"userId", mate.id}, {"name", mate.name}, {"lv", level}, {"rank", 0}, {"note", ""}};
}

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
  std::vector<Answer> due;
  std::erase_if(answers, [&](const Answer& each) {
    bool isDue = each.room == room && each.due <= Now();
    if (isDue) due.push_back(each);
    return isDue;
  });
  if (room.starts_with(Chat::SUPPORT)) return Support(change, room, due);

  std::vector<Player> mates = world.teams.Members(room);
  world.players.TellRanks(change, room, mates);
  bool isAmongFriends = std::erase_if(mates, [](const Player& each) { return !each.computed; }) > 1;
  if (mates.empty()) return;
  for (Answer& each : due) {  // in time, also when the player has left: else somebody would answer who has come since
    auto heard = size_t(std::count_if(mates.begin(), mates.end(), [&](const Player& mate) { return mate.joined <= each.asked; }));
    if (!heard) continue;
    const Player& mate = mates[std::hash<std::string>()(each.line["msg"]) % heard];  // the longest one is first
    each.line.update(AsSaidBy(mate));
    world.chat.Say(change, room, mate.id, TEXT, each.line, each.due);
  }
  Talk(change, room, mates, isAmongFriends);
  HelpOut(change, room, mates, isAmongFriends);
  BuyForAll(change, room, mates);
}

void Mates::Support(Transaction& change, const std::string& room, std::vector<Answer> due) {
  bool isNew = !database.Has("SELECT id FROM message WHERE room = ?", room);
  if (isNew) due.push_back({Now(), Now(), room, {{"msg", world.content.Read("chat.json").at("support").at("greeting")}}});
  for (Answer& each : due) {
    each.line.update({{"name", "Rollix"}, {"avatar", 0}, {"frame", 0}});
    world.chat.Say(change, room, Chat::SUPPORT, TEXT, each.line, each.due);
  }
}

static tm LocalTime(int64_t time) {
  time_t seconds = time;
  tm parts{};
  ::localtime_r(&seconds, &parts);
  return parts;
}

const std::map<std::string, bool (*)(const tm&)> Mates::MOMENTS = {
    {"morning", [](const tm& now) { return now.tm_hour < 10; }},
    {"noon", [](const tm& now) { return now.tm_hour >= 11 && now.tm_hour < 14; }},
    {"evening", [](const tm& now) { return now.tm_hour >= 18; }},
    {"late", [](const tm& now) { return now.tm_hour >= 21; }},
    {"weekend", [](const tm& now) { return now.tm_wday == 0 || now.tm_wday == 6; }},
};

static bool IsMoment(const json& line, const tm& now) { return !line.contains("when") || Mates::MOMENTS.at(line["when"])(now); }

static bool IsNight(int64_t time) { return LocalTime(time).tm_hour < 7 || LocalTime(time).tm_hour > 22; }

static int64_t SoundOf(const std::string& room) { return int64_t(std::hash<std::string>()(room) >> 32); }

std::set<std::string> Mates::SaidSince(const std::string& room, int64_t time) {
  std::set<std::string> said;
  for (const json& row : database.Rows("SELECT json_extract(body, '$.msg') AS text FROM message "
                                       "WHERE room = ? AND type = ? AND created > ? AND json_valid(body)",
                                       room, TEXT, time))
    said.insert(row["text"].get<std::string>());
  return said;
}

// What fits the team's mood and the hour, and is new to who reads the chat each day. None when all has been said.
json Mates::FindLine(const std::string& room, int64_t time, uint32_t mix) {
  constexpr int64_t REST = 2 * WEEK;
  std::string mood = world.teams.Find(room).mood;
  std::set<std::string> said = SaidSince(room, time - REST);
  std::vector<json> fitting;
  for (const json& line : world.content.Read("chat.json").value("lines", json::array()))
    if (line.value("mood", mood) == mood && IsMoment(line, LocalTime(time)) && !said.contains(line["text"]))
      fitting.push_back(line);
  return fitting.empty() ? json() : fitting[mix % fitting.size()];
}

// The last week at most, so that the first page is full. Where friends are, who would lose each other's lines among theirs, few
// speak.
void Mates::Talk(Transaction& change, const std::string& room, const std::vector<Player>& mates, bool isAmongFriends) {
  int64_t sound = SoundOf(room), last = (Now() - WEEK) / SLOT;
  json row = database.One("SELECT slot FROM talk WHERE room = ?", room);
  if (!row.is_null()) last = std::clamp(row["slot"].get<int64_t>(), last, Now() / SLOT);  // the clock may have been ahead

  std::vector<Player> arrived;
  constexpr const char* NOTICE = "SELECT id FROM message WHERE room = ? AND author = ? AND created = ? AND type = ?";
  for (const Player& each : mates)
    if (each.joined >= last * SLOT && !database.Has(NOTICE, room, each.id, each.joined, ROOM_NOTICE)) arrived.push_back(each);
  auto announce = [&, next = arrived.begin()](int64_t until) mutable {
    for (; next != arrived.end() && next->joined <= until; ++next)
      world.chat.Say(change, room, next->id, ROOM_NOTICE, Noticed(JOINED, *next), next->joined);
  };
  int64_t slot = last + 1;
  for (;; slot++) {
    uint32_t mix = Mix(sound, slot), what = (mix >> 16) % 200;
    int64_t time = slot * SLOT + mix % SLOT;
    if (time > Now()) break;
    announce(time);
    const Player& mate = mates[(mix >> 9) % mates.size()];
    if (mate.joined > time || what >= TALKS + TELLS + ASKS || IsNight(time)) continue;
    if (isAmongFriends && Mix(slot, sound) % (what < TALKS ? 3 : 10)) continue;
    if (what < TALKS) {
      json line = FindLine(room, time, mix >> 3);
      if (!line.is_null()) world.chat.Say(change, room, mate.id, TEXT, Said(line, AsSaidBy(mate)), time);
    } else if (what < TALKS + TELLS) {
      TellLevel(change, room, mate, time);
    } else {
      Ask(change, room, mate, time, mates.size(), mix);
    }
  }
  announce(Now());
  if (row.is_null() || row["slot"] != slot - 1) change.Run("INSERT OR REPLACE INTO talk VALUES(?, ?)", room, slot - 1);
}

// For help or cards. Who asked more than an hour ago has had them.
void Mates::Ask(Transaction& change, const std::string& room, const Player& mate, int64_t time, size_t mates, uint32_t mix) {
  constexpr const char* ASKING = "SELECT id FROM message WHERE room = ? AND author = ? AND type IN (?, ?)";
  if (time <= Now() - 3600 || database.Has(ASKING, room, mate.id, HELP, PACK)) return;
  eMessage kind = (mix >> 16) % 8 < 3 ? PACK : HELP;
  // In a small team no more than the mates themselves can give: it doesn't wait for the player.
  int64_t helpers = std::min<int64_t>(world.chat.HelpersFor(room, kind), std::max<int64_t>(1, int64_t(mates) - 1));
  json body = AsSaidBy(mate);
  body.update({{"rq", helpers}, {"ap", 0}, {"ids", json::array()}});
  if (kind == PACK) body.update({{"packId", 11 + int(mix >> 28) % 3}, {"cards", json::array()}});
  world.chat.Say(change, room, mate.id, kind, body, time);
}

// Every tenth one, as players do, and once: when he has reached it that day. Before teams opened
// to him he could have told nobody.
void Mates::TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time) {
  int level = world.players.LevelOf(mate, time) / 10 * 10;
  if (level < Players::TEAMS_OPEN || level <= world.players.LevelOf(mate, time - DAY)) return;
  json body = Noticed(REACHED_LEVEL, mate, level);
  if (database.Has("SELECT id FROM message WHERE room = ? AND author = ? AND body = ?", room, mate.id, body.dump())) return;
  world.chat.Say(change, room, mate.id, ROOM_NOTICE, body, time);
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

// A player's request is helped one by one within minutes, a mate's within the hour. Friends want to help themselves: they have an hour.
void Mates::HelpOut(Transaction& change, const std::string& room, const std::vector<Player>& mates, bool isAmongFriends) {
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? AND type IN (?, ?)", room, HELP, PACK)) {
    try {
      HelpWith(change, room, row, mates, isAmongFriends);
    } catch (const json::parse_error&) {  // from a damaged page
      change.Run("DELETE FROM message WHERE room = ? AND id = ?", room, row["id"]);
    } catch (const std::exception& error) {  // it is helped once what it brings is mended
      std::fprintf(stderr, "chat: %s: %s\n", row["body"].dump().c_str(), error.what());
    }
  }
}

void Mates::HelpWith(Transaction& change, const std::string& room, json row, const std::vector<Player>& mates,
                     bool isAmongFriends) {
  std::string author = row["author"];
  bool isMates = std::any_of(mates.begin(), mates.end(), [&](const Player& each) { return each.id == author; });
  json body = json::parse(row["body"].get<std::string>());
  int64_t needed = body.at("rq"), due = Now() - world.chat.AgeOf(row);
  if (isAmongFriends && !isMates) due += 3600;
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
  std::vector<json> fitting = FindAnswers(body["msg"]);
  bool isAlways = !fitting.empty() && fitting[0].value("always", false);
  if (room.starts_with(Chat::SUPPORT) && !isAlways)
    return answers.push_back({Now(), Now() + 3, room, {{"msg", lines.at("support").at("answer")}}});
  uint32_t mix = Mix(id, Now());
  if (!isAlways && !world.chat.IsAlone(room, player) && (mix >> 20) % 4) return;

  json answer = Choose(room, fitting, body["name"], mix);
  if (!answer.is_null()) answer["to"] = player;  // by which `Forget` finds it
  // Three hurried lines get it once.
  bool isComing = std::ranges::any_of(answers, [&](const Answer& each) { return each.room == room && each.line == answer; });
  if (!answer.is_null() && !isComing) answers.push_back({Now(), Now() + (isAlways ? 3 : 4 + mix % 9), room, answer});
}

void Mates::Forget(Transaction& change, const std::string& player) {
  change.Run("DELETE FROM message WHERE json_valid(body) AND json_extract(body, '$.to') = ?", player);
  change.Then([this, player] { std::erase_if(answers, [&](const Answer& each) { return each.line.value("to", "") == player; }); });
}

// " i cant breathe ": however people write it.
static std::string ToWords(const std::string& text) {
  static const std::map<char32_t, const char*> SPELLED = {{U'ä', "ae"}, {U'ö', "oe"}, {U'ü', "ue"}, {U'ß', "ss"}, {U'?', " ? "},
                                                          {U'\'', ""},  {U'’', ""},   {U'‘', ""},   {U'`', ""},   {U'´', ""}};
  std::string words = " ";
  for (char32_t letter : Text::Characters(PlayerText::ToCompare(text))) {
    auto spelled = SPELLED.find(letter);
    if (spelled != SPELLED.end()) words += spelled->second;
    else Text::Append(words, Text::IsLetter(letter) || Text::IsDigit(letter) ? letter : U' ');
  }
  words += ' ';
  words.erase(std::unique(words.begin(), words.end(), [](char one, char next) { return one == ' ' && next == ' '; }), words.end());
  return words;
}

// All with the first `to` that fits.
std::vector<json> Mates::FindAnswers(const std::string& text) {
  const std::string words = ToWords(text);
  auto fits = [&words](const json& answer) {
    const json to = answer.value("to", json::array());
    std::string heard = words;
    if (answer.value("always", false) && !heard.ends_with("? ")) heard += "? ";  // which hurried people leave out
    for (const json& ordinary : answer.value("but", json::array())) heard = Text::Replace(heard, ToWords(ordinary), " / ");
    return to.empty() || std::ranges::any_of(to, [&](const json& phrase) { return heard.find(ToWords(phrase)) != heard.npos; });
  };
  std::vector<json> fitting;
  for (const json& answer : world.content.Read("chat.json").at("answers")) {
    bool isAnother = !fitting.empty() && answer.value("to", json::array()) == fitting[0].value("to", json::array());
    if (fitting.empty() ? fits(answer) : isAnother) fitting.push_back(answer);
  }
  return fitting;
}

// What nobody has said today, if there is such an answer. Who says something that none fits is heard, too, but not twice in the same
// words.
json Mates::Choose(const std::string& room, const std::vector<json>& fitting, const std::string& name, uint32_t mix) {
  std::vector<json> all, fresh;
  std::set<std::string> said = SaidSince(room, Now() - DAY);
  for (const json& each : fitting) {
    all.push_back(Said(each, json::object(), name));
    if (!said.contains(all.back()["msg"])) fresh.push_back(all.back());
  }
  if (fresh.empty() && !fitting.empty() && fitting[0].contains("to")) fresh = all;
  return fresh.empty() ? json() : fresh[mix % fresh.size()];
}

}  // namespace home
