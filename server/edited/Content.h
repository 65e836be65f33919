// Content.h: gives out what designers edit in server/content.
//
//   json codes = world.content.Read("codes.json");
//
// A changed file holds from the next call on, without a restart. An entry with a mistake is left out, and the mistake is named
// with its file and line. If a whole file can't be read, its last good state goes on. Each part of the server that uses a file
// knows what may stand in it: see Watch.
#pragma once
#include <filesystem>
#include <functional>

#include "Part.h"
#include "edited/Slips.h"
#include "edited/Tables.h"

namespace home {

class EditedFile;

class Content : public Part {
 public:
  using Part::Part;

  // `check` looks for mistakes in this file whenever it has changed: see EditedFile.h. Files that nobody watches are taken
  // as they are. A check is kept as long as the server runs, so it may refer to the world and its parts only.
  using Check = std::function<void(EditedFile&)>;
  void Watch(const std::string& file, Check check);

  // What stands in a file; an empty object if it has never been readable. The result stays valid until the next `LookAnew`, even if a
  // designer saves the file meanwhile.
  const json& Read(const std::string& file);  // of the content folder, as "teams.json"
  const json& ReadJson(const std::string& path);  // anywhere

  // From now on, files that have changed are read anew. The server calls this before it answers a call of a game.
  void LookAnew() { look++; }

  std::vector<Row> Table(const std::string& name) const;

 private:
  struct File {
    int look = 0;  // the last one in which somebody has asked for the file
    std::filesystem::file_time_type changed;  // when the present value was written
    bool isRead = false;
    json value = json::object();
  };
  void ReadAnew(File& file, const std::string& name, const std::string& text);
  void KeepLastState(File& file, const Slip& slip);  // the file can't be read for this reason
  // Where the last good state of a file is kept. It lies beside the database, so that it is there after a restart, too.
  std::filesystem::path KeptFile(const std::string& name) const;
  // Tells Options::onSlip of a mistake, or prints it, together with what becomes of the file.
  void Tell(const Slip& slip, const std::string& outcome = "") const;

  std::map<std::string, Check> checks;  // by file
  std::map<std::string, File> files;  // by path
  int look = 1;  // its number
};

}  // namespace home
