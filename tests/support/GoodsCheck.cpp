// GoodsCheck.cpp: reads codes.json, rewards.json and the texts that the chat sends.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // A false alarm of GCC 12 in <regex>.
#include "support/GoodsCheck.h"

#include <climits>
#include <filesystem>
#include <regex>

#include "World.h"
#include "edited/Content.h"
#include "edited/Files.h"
#include "edited/JsonText.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "support/TableRules.h"

namespace fs = std::filesystem;

namespace {
// Holds references to the world and to the content's path, so both must outlive it. CheckGoods
// makes one for a single pass.
class GoodsCheck : public FaultFinder {
 public:
  GoodsCheck(home::World& world, const std::string& content, std::vector<ContentFault>& faults)
      : FaultFinder(faults), world(world), content(content) {}

  // Goes through both tables entry by entry, then through the two texts of the chat. The raw text
  // of each file is kept beside the parsed values, because JsonText finds the line of a fault in
  // it.
  void LookAtGoods() {
    static const std::regex TYPED("[A-Z0-9]{1,30}");
    for (const char* file : {"codes.json", "rewards.json"}) {
      std::string text = home::ReadFile(fs::path(content) / file);
      // Broken JSON gives a discarded value here instead of an exception, and comments in the file
      // are allowed.
      const json values = json::parse(text, nullptr, false, true);
      if (!values.is_object()) continue;  // The server reports this.
      home::JsonText written(text);
      for (const auto& [name, goods] : values.items()) {
        // The first letter of the file's name tells codes.json from rewards.json. The whole code
        // must match: "summer-24" is a fault, and the message offers "SUMMER24".
        if (std::string typed = AsTyped(name); *file == 'c' && !std::regex_match(name, TYPED))
          Add(ServerFile(file), size_t(written.LineOf(name)),
              "nobody can type the code \"" + name + "\": up to 30 capital letters and digits, as \"" + typed + "\"");
        LookAtGoods(file, written, name, goods);
        double worth = 0;
        // Only lists in codes.json are added up; for rewards.json the loop gets an empty list, so
        // `worth` stays 0. Types are tested first, since the conversions below would throw on
        // others.
        for (const json& each : goods.is_array() && *file == 'c' ? goods : json::array())
          if (each.is_object() && each.value("rewardType", json()).is_string() && each.value("amount", json()).is_number())
            worth += WorthOf(each["rewardType"], each["amount"], each.value("addType", json()) == "Time");
        if (worth > MOST_FREE)
          Add(ServerFile(file), size_t(written.LineOf(name)), Text::Format("things worth {0} coins are free here", int64_t(worth)),
              true);
      }
      static const std::vector<std::string> NEEDED = {"places", "help", "teamGift", "pass", "version"};
      // Codes may have any name, so the checks for missing and unknown names, and for places, are
      // for rewards.json alone.
      if (*file == 'c') continue;
      for (const std::string& name : NEEDED)
        if (!values.contains(name)) Add(ServerFile(file), 0, "\"" + name + "\" is missing");
      for (const auto& [name, goods] : values.items())
        if (!std::ranges::count(NEEDED, name))
          Add(ServerFile(file), size_t(written.LineOf(name)), "nobody reads \"" + name + "\"; " + Fits(name, NEEDED));
      LookAtPlaces(file, written, values.value("places", json::array()));
    }
    for (const char* part : {"greeting", "answer"}) {
      // Without a "support" object or this part of it, `term` is empty, and that is no fault.
      std::string file = "chat.json", term = world.content.Read(file).value("support", json::object()).value(part, "");
      if (!term.empty() && !Terms::Has(term))
        Add(ServerFile(file),
            size_t(home::JsonText(home::ReadFile(fs::path(content) / file)).LineOf(std::string("support/") + part)),
            "no text is called \"" + term + "\"; " + Fits(term, Terms::All()));
    }
  }

 private:
  // Prizes of the monthly ranking. A player gets the first prize whose last place isn't above the player's own. The last prize
  // is for all others.
  void LookAtPlaces(const std::string& file, const home::JsonText& written, const json& places) {
    // The last place that has a prize so far. It starts at 0, so the first "to" must be at least
    // 1. With "to" of 1, 10 and 5, the third is a fault, and `last` stays 10 for the entries after
    // it.
    int last = 0;
    for (size_t i = 0; places.is_array() && i < places.size(); i++) {
      std::string way = "places/" + std::to_string(i);
      // An entry without "to" reaches down to INT_MAX, so any entry after it is reported as one
      // that nobody gets.
      const json to = places[i].is_object() ? places[i].value("to", json(INT_MAX)) : json(INT_MAX);
      if (last == INT_MAX)
        Add(ServerFile(file), size_t(written.LineOf(way)),
            "nobody gets this: the place above has no \"to\", so it is for all others");
      else if (!to.is_number_integer() || to <= last)
        Add(ServerFile(file), size_t(written.LineOf(way)),
            Text::Format("\"to\" is {0}, so nobody gets this; the places above end with {1}", to.dump(), last));
      else last = to;
    }
  }

  // The field in which players type gift codes accepts only these letters.
  static std::string AsTyped(const std::string& code) {
    // Drops all but letters and digits, turns the rest into capitals and stops at 30. The casts to
    // uint8_t are needed because the C functions don't accept negative values.
    std::string typed;
    for (char letter : code)
      if (::isalnum(uint8_t(letter)) && typed.size() < 30) typed += char(::toupper(uint8_t(letter)));
    return typed;
  }

  // Walks down through nested goods. `way` is the path to the current value, such as
  // "places/0/items/1", from which JsonText finds the line.
  void LookAtGoods(const std::string& file, const home::JsonText& written, const std::string& way, const json& goods) {
    static const std::vector<std::string> MEMBERS = {"rewardType", "amount", "addType", "to", "items", "tester"};
    if (goods.is_object())
      for (const auto& [name, value] : goods.items())
        if (!std::ranges::count(MEMBERS, name))
          Add(ServerFile(file), size_t(written.LineOf(way + "/" + name)), "nobody reads \"" + name + "\"; " + Fits(name, MEMBERS));
    // A list, or an object without "rewardType", is a container whose parts are looked at in turn.
    // An object with a "rewardType" is one reward, and the walk ends there.
    if (goods.is_array() || (goods.is_object() && !goods.contains("rewardType"))) {
      for (const auto& [key, each] : goods.items()) LookAtGoods(file, written, way + "/" + key, each);
    } else if (goods.is_object() && goods["rewardType"].is_string()) {
      const json amount = goods.value("amount", json(0)), how = goods.value("addType", json("Item"));
      static const std::vector<std::string> WAYS = {"Item", "Time", "CollectionPack"};
      // "addType" may be a name or a position in WAYS: 1 becomes "Time", and a missing one counts
      // as "Item". A number outside of WAYS becomes an empty name, and SlipOfReward gets that.
      std::string named = how.is_number_unsigned() && how < WAYS.size() ? WAYS[how.get<size_t>()]
                          : how.is_string()                             ? how.get<std::string>()
                                                                        : "";
      RewardSlip slip = SlipOfReward(goods["rewardType"], amount.dump(), named);
      if (!slip.text.empty()) Add(ServerFile(file), size_t(written.LineOf(way)), slip.text, slip.isWarning);
    }
  }

  home::World& world;
  const std::string& content;
};
}  // namespace

void CheckGoods(home::World& world, const std::string& content, std::vector<ContentFault>& faults) {
  GoodsCheck check(world, content, faults);
  check.LookAtGoods();
}
