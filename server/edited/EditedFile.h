// EditedFile.h: a JSON file as a designer has just saved it. The part of the server that uses the file looks here for
// mistakes:
//
//   void CheckTeams(EditedFile& file) {
//     Expect(file.value.is_array(), "teams stand in [ and ]");                      // a mistake in the whole file
//     file.KeepUsable([](const EditedFile::Entry& team) { CheckTeam(team.value); });  // mistakes in single entries
//   }
#pragma once
#include <functional>
#include <nlohmann/json.hpp>
#include <string>

#include "edited/JsonText.h"
#include "edited/Slips.h"

namespace home {

class EditedFile {
 public:
  // `tell` hears of the mistakes in single entries. Throws if the text is no JSON.
  EditedFile(const std::string& name, const std::string& text, std::function<void(const Slip&)> tell);

  nlohmann::json value;
  nlohmann::json last;  // the last good state of the file; an empty object if there is none

  struct Entry {  // valid as long as its check runs
    nlohmann::json& value;         // the check may change it, such as names into numbers
    const nlohmann::json& before;  // the usable entries before it
    std::string place;             // the way to it in the file, as "lines/3"
  };
  // Takes those entries out of a list that the check refuses by throwing, and tells what is wrong with them. `list` is the
  // list's name in the file; without it, the whole file is the list.
  void KeepUsable(const std::function<void(const Entry&)>& check, const std::string& list = "");

  // Tell of a mistake that leaves the entry in the file: one because of which it does nothing, and one of an entry that
  // still works.
  void Tell(const std::string& place, const std::string& problem) const;
  void TellUsed(const std::string& place, const std::string& problem) const;

 private:
  const std::string name;
  const JsonText text;
  const std::function<void(const Slip&)> tell;
};

}  // namespace home
