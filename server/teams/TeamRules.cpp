/*
 * Checks the entries of both edited files one by one, with a message that shows the designer the
 * wrong value. CheckTeams and CheckTalk hand a check to KeepUsable, which runs it on the entries
 * of a list. The checks share NeededText for texts that must be there and ExpectNumber for numbers
 * that may be left out.
 */
#include "teams/TeamRules.h"

#include <set>

#include "chat/Moments.h"
#include "edited/EditedFile.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"
#include "online/api/TeamSize.h"
#include "teams/Team.h"

namespace home {

using json = nlohmann::json;

// How a team's computed members talk.
static const std::set<std::string> MOODS = {"merry", "calm", "keen"};

// A member that must be a text.
static std::string NeededText(const json& entry, const char* name) {
  // A missing entry, one that is no text and an empty text all count as missing. The last line
  // relies on Expect not returning when the condition is false.
  auto found = entry.find(name);
  const bool isText = found != entry.end() && found->is_string() && !found->get_ref<const std::string&>().empty();
  Expect(isText, std::string(name) + " is missing");
  return *found;
}

static void ExpectNumber(const json& entry, const char* name, int least, int most) {
  // A number left out counts as `least` and passes. The default is json, not int, so that a text
  // in its place reaches the check and its message instead of failing in the conversion. Both
  // limits are allowed, but 3.0 is refused, since it is no integer.
  const json number = entry.value(name, json(least));
  Expect(number.is_number_integer() && number >= least && number <= most,
         std::string(name) + " " + number.dump() + "; from " + std::to_string(least) + " to " + std::to_string(most));
}

// ---- Teams

static void CheckTeam(const json& team, const json& others) {
  Expect(team.is_object(), "no team");
  const std::string id = NeededText(team, "id"), name = NeededText(team, "name");
  // `others` are the entries before this one, so of two teams with the same id it is the later one
  // that fails.
  for (const json& other : others) Expect(other["id"] != id, "the id " + id + " stands twice");
  Expect(MOODS.contains(NeededText(team, "mood")), "the mood " + team["mood"].dump() + "; merry, calm or keen");
  for (const auto& [key, value] : team.items()) {
    const bool isText = key == "description" || key.size() == 2;  // a translation has the key of its language, as "de"
    Expect(!isText || value.is_string(), "the " + key + " is no text");
  }
  ExpectNumber(team, "icon", 0, Team::LAST_ICON);
  ExpectNumber(team, "type", Team::Public, Team::Private);
  ExpectNumber(team, "requiredLevel", 0, Team::HIGHEST_LEVEL);
  ExpectNumber(team, "requiredLeague", 0, Team::HIGHEST_LEAGUE);
  ExpectNumber(team, "members", 0, MOST_TEAM_MEMBERS);
}

void CheckTeams(EditedFile& file) {
  file.KeepUsable([](const EditedFile::Entry& team) { CheckTeam(team.value, team.before); });
}

// ---- Their talk

static void CheckLineOfTalk(const json& line) {
  Expect(line.is_object(), "no line");
  NeededText(line, "text");
  if (line.contains("mood"))
    Expect(MOODS.contains(NeededText(line, "mood")), "the mood " + line["mood"].dump() + "; merry, calm or keen");
  if (line.contains("when"))
    Expect(IsMoment(NeededText(line, "when")), "when: " + line["when"].dump() + "; morning, noon, evening, late or weekend");
  for (const auto& [key, text] : line.items()) {
    // "to" has two letters like a language, but holds a list of words, which is checked below.
    const bool isTranslation = key.size() == 2 && key != "to";  // as "de"
    if (key != "text" && !isTranslation) continue;
    const size_t letters = Text::Characters(NeededText(line, key.c_str())).size();
    // The 80 is written out in the message, so it doesn't follow LONGEST_MESSAGE by itself.
    Expect(letters <= PlayerText::LONGEST_MESSAGE, key + " has " + std::to_string(letters) + " letters; 80 at most");
  }
  for (const char* list : {"to", "but"})
    for (const json& word : line.value(list, json::array()))
      Expect(word.is_string(), std::string(list) + ": " + word.dump() + " is no word");
  // A mark left out passes; 1 or "true" in quotes doesn't.
  for (const char* mark : {"always", "inNeed"})
    Expect(line.value(mark, json(true)).is_boolean(),
           std::string(mark) + " is " + line.value(mark, json()).dump() + "; true or false");
}

void CheckTalk(EditedFile& file) {
  for (const char* list : {"lines", "answers"})
    file.KeepUsable([](const EditedFile::Entry& line) { CheckLineOfTalk(line.value); }, list);
  // These stand outside the lists, so a mistake here isn't handled by KeepUsable but leaves this
  // function. "captain" may be missing, and then TeamHeads.cpp says nothing in the chat; "support"
  // must be there with both texts.
  if (file.value.contains("captain")) CheckLineOfTalk(file.value["captain"]);
  for (const char* term : {"greeting", "answer"}) NeededText(file.value.at("support"), term);
}

}  // namespace home
