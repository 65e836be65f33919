// GoodFiles.h: the tables of events and the rules of offers, as games get them. Designers edit these files while people play.
// The server never hands out a file with a mistake, but goes on with the last good one. That lies beside the database, so that
// it is there after a restart, too.
//
//   world.goodFiles.Update({{.files = {"tables/pass.csv", "tables/pass_chests.csv"}, .check = …}});
//   const std::string* csv = world.goodFiles.Find("tables/pass.csv");
#pragma once
#include <map>
#include <set>

#include "Part.h"
#include "edited/Slips.h"

namespace home {

class GoodFiles : public Part {
 public:
  using Part::Part;

  // The texts of files, by their path in the content folder, as "tables/pass.csv".
  using Texts = std::map<std::string, std::string>;
  // Files that belong together, such as the tables of one event. If one of them has a mistake, all stay as they were.
  struct Group {
    std::set<std::string> files;
    std::function<std::vector<Slip>(const Texts&)> check;  // gives the mistakes in these files
    // The same for what a designer has edited: also names of things elsewhere that aren't there, such as a level. If such a thing
    // goes away later, the file stays good. Without this function, `check` looks at both.
    std::function<std::vector<Slip>(const Texts&)> checkEdited = {};
  };
  // Takes over what designers have changed since the last call, and tells them of mistakes. A file may be in several groups.
  void Update(const std::vector<Group>& groups);

  // What games get. Null if the file has never been good.
  const std::string* Find(const std::string& file);
  // Whether games get all files of a group, and these fit together.
  bool IsGood(const Group& group);

 private:
  std::optional<std::string> Read(const std::string& file);
  enum class eTexts { Good, Edited };
  std::vector<Slip> SlipsIn(const Group& group, const Texts& texts, eTexts kind) const;
  std::set<std::string> FindHeld(const std::vector<Group>& groups, const Texts& edited);
  void Keep(const std::string& file, const std::string& text);

  struct Refused {
    Slip slip;
    std::string text;  // that has the slip
    bool hasGoodState;  // games go on with an older one. A newer server may refuse what an older one has kept
  };
  void Tell(const Refused& each);

  Texts good;
  Texts refused;  // texts with mistakes that designers have been told of
};

}  // namespace home
