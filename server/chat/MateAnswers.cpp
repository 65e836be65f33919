#include "chat/MateAnswers.h"

#include <algorithm>

#include "World.h"
#include "chat/Talk.h"

namespace home {

static constexpr const char* FILE_NAME = "chat.json";

void MateAnswers::Consider(const std::string& room, const std::string& player, int64_t id, const json& body) {
  const json& talk = world.content.Read(FILE_NAME);
  if (talk.empty()) return;  // the file can't be read, and there is no older state of it
  const Lines fitting = FindAnswers(talk.at("answers"), body["msg"]);
  const bool isAlways = !fitting.empty() && fitting[0].value("always", false);
  if (room.starts_with(Chat::SUPPORT) && !isAlways) {
    answers.push_back({Now(), Now() + 3, room, {{"msg", talk.at("support").at("answer")}}});
    return;
  }
  const uint32_t mix = Mix(id, Now());
  const bool isQuiet = (mix >> 20) % 4 != 0;
  if (!isAlways && isQuiet && !world.chat.IsAlone(room, player)) return;

  Lines all, fresh;  // as messages; `fresh` are those that nobody has given today
  const std::set<std::string> said = world.chat.TextsSince(room, Now() - DAY);
  for (const json& line : fitting) {
    all.push_back(ToBody(line, body["name"]));
    if (!said.contains(all.back()["msg"])) fresh.push_back(all.back());
  }
  // If all have been given, one comes again, but only if it fits something that the player has said: a general one, which
  // fits everything, would sound like a machine.
  if (fresh.empty() && !fitting.empty() && fitting[0].contains("to")) fresh = all;
  if (fresh.empty()) return;

  json answer = fresh[mix % fresh.size()];
  answer["to"] = player;  // by which `Forget` finds it
  // A player who writes three lines in a hurry gets the same answer only once.
  const bool isComing = std::ranges::any_of(answers, [&](const Answer& each) { return each.room == room && each.body == answer; });
  const bool isForNeed = fitting[0].value("inNeed", false);
  if (!isComing) answers.push_back({Now(), Now() + (isAlways ? 3 : 4 + mix % 9), room, answer, isForNeed});
}

// They greet the player as if the player had said hello.
void MateAnswers::Welcome(const std::string& room, const std::string& player) {
  Consider(room, player, Now(), {{"msg", "hello"}, {"name", world.players.NameOf(player)}});
}

// Takes the answers that must have come by now out of the list.
std::vector<MateAnswers::Answer> MateAnswers::TakeDue(Transaction& change, const std::string& room) {
  auto isWaiting = [&](const Answer& each) { return each.room != room || each.due > Now(); };
  auto firstDue = std::stable_partition(answers.begin(), answers.end(), isWaiting);
  std::vector<Answer> due(firstDue, answers.end());
  answers.erase(firstDue, answers.end());
  change.Otherwise([this, due] { answers.insert(answers.end(), due.begin(), due.end()); });
  return due;
}

void MateAnswers::Give(Transaction& change, const Company& company) {
  for (const Answer& each : TakeDue(change, company.room)) {
    // Only somebody who was there when the player wrote can answer.
    const auto wasThere = [&](const Player& mate) { return mate.joined <= each.asked; };
    const size_t present = size_t(std::ranges::count_if(company.mates, wasThere));  // they stand first
    if (present == 0 && each.isForNeed) world.chat.SayAsSupport(change, company.room, each.body, each.due);
    if (present == 0) continue;
    const std::string text = each.body["msg"];
    const Player& mate = company.mates[std::hash<std::string>()(text) % present];
    json body = each.body;
    Sign(body, mate);
    world.chat.Say(change, company.room, mate.id, TEXT, body, each.due);
  }
}

// In a player's support room, the support speaks.
void MateAnswers::GiveAsSupport(Transaction& change, const std::string& room) {
  std::vector<Answer> due = TakeDue(change, room);
  const bool isNew = !database.Has("SELECT id FROM message WHERE room = ?", room);
  if (isNew) due.push_back({Now(), Now(), room, {{"msg", world.content.Read(FILE_NAME).at("support").at("greeting")}}});
  for (const Answer& each : due) world.chat.SayAsSupport(change, room, each.body, each.due);
}

void MateAnswers::Forget(Transaction& change, const std::string& player) {
  change.Run("DELETE FROM message WHERE json_valid(body) AND json_extract(body, '$.to') = ?", player);
  change.Then([this, player] { std::erase_if(answers, [&](const Answer& each) { return each.body.value("to", "") == player; }); });
}

}  // namespace home
