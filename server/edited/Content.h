// Content.h: gives out what designers edit in server/content.
//
//   json codes = world.content.Read("codes.json");
//
// A changed file holds from the next call on, without a restart. An entry with a mistake is left out, and the mistake is named
// with its file and line. If a whole file can't be read, its last good state goes on. Each part of the server that uses a file
// knows what may stand in it: see Watch. Files that games download as they are have other rules: see GoodFiles.h.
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
  // as they are. A check is kept as long as the server runs, so it may refer to the world and its parts only. If it also looks
  // at other files, `folders` are where they lie: then a change of any of them counts as a change of this file.
  using Check = std::function<void(EditedFile&)>;
  void Watch(const std::string& file, Check check, std::vector<std::string> folders = {});

  // What stands in a file; an empty object if it has never been readable. The result stays valid until the next `LookAnew`, even if a
  // designer saves the file meanwhile.
  const json& Read(const std::string& file);  // of the content folder, as "teams.json"
  const json& ReadJson(const std::string& path);  // anywhere

  // From now on, files that have changed are read anew. The server calls this before it answers a call of a game.
  void LookAnew() { look++; }

  std::vector<Row> Table(const std::string& name) const;

  // ---- For the parts that check files

  // Where the last good state of a file is kept. It lies beside the database, so that it is there after a restart, too.
  std::filesystem::path KeptFile(const std::string& name) const;
  void KeepCopy(const std::string& name, const std::string& text) const;
  // Tells Options::onSlip of a mistake, or prints it, together with what becomes of the file.
  void Tell(const Slip& slip, const std::string& outcome = "") const;

 private:
  struct File {
    int look = 0;  // the last one in which somebody has asked for the file
    size_t state = 0;  // in which the file was read; it differs whenever anything is different
    bool isRead = false;
    json value = json::object();
  };
  struct Watched {
    Check check;
    std::vector<std::string> folders;
  };
  size_t StateOf(const std::string& path, const std::string& name) const;
  void ReadAnew(File& file, const std::string& name, const std::string& path);
  void Take(File& file, const std::string& name, const std::string& text, const std::function<void(const Slip&)>& tell);
  void KeepLastState(const File& file, const Slip& slip) const;  // the file can't be read for this reason

  std::map<std::string, Watched> watched;  // by file
  std::map<std::string, File> files;  // by path
  int look = 1;  // its number
};

}  // namespace home
