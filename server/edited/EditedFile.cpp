/*
 * Parses a file that a designer has edited, and sorts its entries into those that pass a check and
 * those that are reported with their line. Content::Take makes the object, lets the file's check
 * work on it, and then takes `value` over. A mistake in one entry costs only that entry, while an
 * exception outside the loop over the entries reaches the caller and concerns the whole file.
 */
#include "edited/EditedFile.h"

namespace home {

using json = nlohmann::json;

static json Parse(const std::string& text) {
  // Syntax errors must throw, as Content::ReadAnew catches them to keep the last good state.
  // Remarks in the JSON text are skipped.
  constexpr bool THROWS = true, TAKES_REMARKS = true;
  return json::parse(text, nullptr, THROWS, TAKES_REMARKS);
}

EditedFile::EditedFile(const std::string& name, const std::string& text, std::function<void(const Slip&)> tell)
    : value(Parse(text)), name(name), text(text), tell(std::move(tell)) {}

void EditedFile::KeepUsable(const std::function<void(const Entry&)>& check, const std::string& list) {
  // An empty `list` means the whole file. A missing list throws here, before `value` has changed.
  json& entries = list.empty() ? value : value.at(list);
  Expect(entries.is_structured(), list + " is no list");
  const std::string way = list.empty() ? "" : list + "/";
  json usable = entries.is_array() ? json::array() : json::object();
  int number = 0;
  for (auto& [key, entry] : entries.items()) {
    const std::string place = way + (entries.is_array() ? std::to_string(number) : key);
    // Counts rejected entries too, so that places still fit the text: after a bad "teams/0", the
    // next is "teams/1".
    number++;
    try {
      // The check also sees the entries accepted so far, but not this one or later ones. If it
      // throws, the lines that add the entry are skipped.
      check({entry, usable, place});
      if (entries.is_array()) usable.push_back(entry);
      else usable[key] = entry;
    } catch (const Mistake& mistake) {
      // A mistake may name a place within the entry: "icon" in "teams/2" is looked up as
      // "teams/2/icon".
      const std::string inEntry = mistake.place.empty() ? "" : "/" + mistake.place;
      tell({name, text.LineOf(place + inEntry), mistake.what(), dynamic_cast<const UnknownName*>(&mistake)});
    } catch (const std::exception& error) {
      // Other exceptions, such as the JSON library's for a wrong type, name no place within, so
      // the line is that of the entry.
      tell({name, text.LineOf(place), error.what()});
    }
  }
  // Replaced only now, because the loop runs over `entries` itself. The accepted ones keep their
  // order in an array, but move up: their numbers may differ from those in the text.
  entries = std::move(usable);
}

void EditedFile::Tell(const std::string& place, const std::string& problem) const {
  tell({.file = name, .line = text.LineOf(place), .problem = problem});
}

// Unlike Tell, marks the slip as used, so Content doesn't add that nobody gets it.
void EditedFile::TellUsed(const std::string& place, const std::string& problem) const {
  tell({.file = name, .line = text.LineOf(place), .problem = problem, .isUsed = true});
}

}  // namespace home
