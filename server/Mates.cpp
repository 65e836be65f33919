#include "Mates.h"

#include <algorithm>

#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

// Time is divided into slots of five minutes. In each of them, chance decides whether one of the computed members does
// something. A waking day has 192 slots. Of 200 slots, so many bring a line of talk, the news of a level, and a request for
// help or cards.
static constexpr int64_t SLOT = 300;  // seconds
static constexpr uint32_t SLOTS = 200, TALKS = 6, TELLS = 16, ASKS = 16;

static json AsSaidBy(const Player& mate) { return {{"name", mate.name}, {"avatar", mate.avatar}, {"frame", mate.frame}}; }

static json Noticed(eNotice notice, const Player& mate, int level = 0) {
  return {{"nid", notice}, {"userId", mate.id}, {"name", mate.name}, {"lv", level}, {"rank", 0}, {"note", ""}};
}

// Makes a line of chat.json into a message's body, with its translations, so that each player reads it in the game's language.
// `name` takes the place of "{name}".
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
  for (Answer& each : due) {
    // Only somebody who was there when the player wrote can answer. These stand first, since the members are sorted by when
    // they came.
    auto present = size_t(std::count_if(mates.begin(), mates.end(), [&](const Player& mate) { return mate.joined <= each.asked; }));
    if (present == 0) continue;
    const Player& mate = mates[std::hash<std::string>()(each.line["msg"]) % present];
    each.line.update(AsSaidBy(mate));
    world.chat.Say(change, room, mate.id, TEXT, each.line, each.due);
  }
  Talk(change, room, mates, isAmongFriends);
  HelpOut(change, room, mates, isAmongFriends);
  BuyForAll(change, room, mates);
}

// In a player's support room, the support speaks.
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

// A number for each room, so that chance comes out differently in each.
static int64_t NumberOf(const std::string& room) { return int64_t(std::hash<std::string>()(room) >> 32); }

std::set<std::string> Mates::SaidSince(const std::string& room, int64_t time) {
  std::set<std::string> said;
  for (const json& row : database.Rows("SELECT json_extract(body, '$.msg') AS text FROM message "
                                       "WHERE room = ? AND type = ? AND created > ? AND json_valid(body)",
                                       room, TEXT, time))
    said.insert(row["text"].get<std::string>());
  return said;
}

// A line that fits the team's mood and the hour, and that nobody has said for two weeks. Null when all have been said.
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

// Lets them say what was due in each slot since the last time. After a long time, a week of talk is enough to fill the first
// page. Among friends they speak seldom, since the friends' own lines would get lost among theirs.
void Mates::Talk(Transaction& change, const std::string& room, const std::vector<Player>& mates, bool isAmongFriends) {
  int64_t number = NumberOf(room), last = (Now() - WEEK) / SLOT;
  json row = database.One("SELECT slot FROM talk WHERE room = ?", room);
  if (!row.is_null())
    last = std::clamp(row["slot"].get<int64_t>(), last, Now() / SLOT);  // the clock may have been ahead for a while

  // Members who have come in that time are announced, each at the right moment between the other messages.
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
    uint32_t mix = Mix(number, slot), what = (mix >> 16) % SLOTS;
    int64_t time = slot * SLOT + mix % SLOT;
    if (time > Now()) break;
    announce(time);
    const Player& mate = mates[(mix >> 9) % mates.size()];
    if (mate.joined > time || what >= TALKS + TELLS + ASKS || IsNight(time)) continue;
    uint32_t oneOf = what < TALKS ? 3 : 10;
    bool isQuiet = isAmongFriends && Mix(slot, number) % oneOf != 0;
    if (isQuiet) continue;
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

// A computed member asks for help or for cards. A request of more than an hour ago would be over by now, so there is no need to
// write it.
void Mates::Ask(Transaction& change, const std::string& room, const Player& mate, int64_t time, size_t mates, uint32_t mix) {
  constexpr const char* ASKING = "SELECT id FROM message WHERE room = ? AND author = ? AND type IN (?, ?)";
  if (time <= Now() - 3600 || database.Has(ASKING, room, mate.id, HELP, PACK)) return;
  eMessage kind = (mix >> 16) % 8 < 3 ? PACK : HELP;
  // In a small team, the request needs no more helpers than there are other computed members. So it never waits for the player.
  int64_t helpers = std::min<int64_t>(world.chat.HelpersFor(room, kind), std::max<int64_t>(1, int64_t(mates) - 1));
  json body = AsSaidBy(mate);
  body.update({{"rq", helpers}, {"ap", 0}, {"ids", json::array()}});
  if (kind == PACK) body.update({{"packId", 11 + int(mix >> 28) % 3}, {"cards", json::array()}});
  world.chat.Say(change, room, mate.id, kind, body, time);
}

// A computed member tells of every tenth level, as games do for people. It happens once, on the day on which the level was
// reached, and only for levels that are open to teams.
void Mates::TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time) {
  int level = world.players.LevelOf(mate, time) / 10 * 10;
  bool isReachedToday = level > world.players.LevelOf(mate, time - DAY);
  if (level < Players::TEAMS_OPEN || !isReachedToday) return;
  json body = Noticed(REACHED_LEVEL, mate, level);
  if (database.Has("SELECT id FROM message WHERE room = ? AND author = ? AND body = ?", room, mate.id, body.dump())) return;
  world.chat.Say(change, room, mate.id, ROOM_NOTICE, body, time);
}

// Once a week, at a moment that differs from team to team, a computed member buys something for the whole team.
void Mates::BuyForAll(Transaction& change, const std::string& room, const std::vector<Player>& mates) {
  int64_t week = (Now() - FIRST_MONDAY) / WEEK, bought = FIRST_MONDAY + week * WEEK + Mix(NumberOf(room), -week) % WEEK;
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

// They help with all open requests of the room. A player gets one helper after the other within minutes; a computed member
// waits for an hour. Where friends play together, they have an hour to help each other before the computed members do.
void Mates::HelpOut(Transaction& change, const std::string& room, const std::vector<Player>& mates, bool isAmongFriends) {
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? AND type IN (?, ?)", room, HELP, PACK)) {
    try {
      HelpWith(change, room, row, mates, isAmongFriends);
    } catch (const json::parse_error&) {  // the message comes from a damaged page of the database
      change.Run("DELETE FROM message WHERE room = ? AND id = ?", room, row["id"]);
    } catch (const std::exception& error) {  // a designer's mistake in what the request brings. It is fulfilled once that is mended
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
  if (lines.empty()) return;  // the file can't be read, and there is no older state of it
  std::vector<json> fitting = FindAnswers(body["msg"]);
  bool isAlways = !fitting.empty() && fitting[0].value("always", false);
  if (room.starts_with(Chat::SUPPORT) && !isAlways)
    return answers.push_back({Now(), Now() + 3, room, {{"msg", lines.at("support").at("answer")}}});
  uint32_t mix = Mix(id, Now());
  if (!isAlways && !world.chat.IsAlone(room, player) && (mix >> 20) % 4) return;

  json answer = Choose(room, fitting, body["name"], mix);
  if (!answer.is_null()) answer["to"] = player;  // by which `Forget` finds it
  // A player who writes three lines in a hurry gets the same answer only once.
  bool isComing = std::ranges::any_of(answers, [&](const Answer& each) { return each.room == room && each.line == answer; });
  if (!answer.is_null() && !isComing) answers.push_back({Now(), Now() + (isAlways ? 3 : 4 + mix % 9), room, answer});
}

void Mates::Forget(Transaction& change, const std::string& player) {
  change.Run("DELETE FROM message WHERE json_valid(body) AND json_extract(body, '$.to') = ?", player);
  change.Then([this, player] { std::erase_if(answers, [&](const Answer& each) { return each.line.value("to", "") == player; }); });
}

// A text as words between blanks, without capitals, marks and accents: " i cant breathe ". So it is found however people write it.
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

// The answers of chat.json that fit a player's text. Each has a list `to` of phrases. The first answer with such a phrase
// counts, and all others with the same list.
std::vector<json> Mates::FindAnswers(const std::string& text) {
  const std::string words = ToWords(text);
  auto fits = [&words](const json& answer) {
    const json to = answer.value("to", json::array());
    std::string heard = words;
    if (answer.value("always", false) && !heard.ends_with("? ")) heard += "? ";  // people in a hurry leave the question mark out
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

// One of these answers that nobody has given today. If all have been given, one comes again, but only if it fits something that
// the player has said: a general one, which fits everything, would sound like a machine.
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
