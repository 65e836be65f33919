// Content.h: gives out what designers edit in server/content.
//
//   json codes = world.content.Read("codes.json");
//
// A changed file holds at once, without a restart. An entry with a mistake is left out, and the mistake is named with its
// file and line. If a whole file can't be read, its last good state goes on. Each part of the server that uses a file knows
// what may stand in it: see Watch.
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
  // as they are.
  using Check = std::function<void(EditedFile&)>;
  void Watch(const std::string& file, Check check);

  // What stands in a file now; an empty object if it has never been readable.
  const json& Read(const std::string& file);  // of the content folder, as "teams.json"
  const json& ReadJson(const std::string& path);  // anywhere

  std::vector<Row> Table(const std::string& name) const;

 private:
  struct File {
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
};

}  // namespace home
