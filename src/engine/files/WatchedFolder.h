// WatchedFolder.h: the files below a folder, and which of them have changed since they were read. Resources uses it for the
// assets.
//
// A file is named by its path below the folder, as in "UI/Panel.xml".
#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class WatchedFolder {
 public:
  void Open(std::string newPath);
  bool IsOpen() const { return !path.empty(); }
  // Ends with "/".
  const std::string& Path() const { return path; }
  // Looks for files that are new or gone. Until then only those count that were there before.
  void LookAgain();

  bool Has(std::string_view file) const { return files.contains(file); }
  // All files whose names begin like this, sorted.
  std::vector<std::string> StartingWith(std::string_view start) const;

  // From now on the functions below tell when this file changes.
  void Watch(const std::string& file);
  // Those that have changed since they were last looked at. The first function looks at a few files only, and goes on with
  // the next ones when it is called again.
  std::vector<std::string> ChangedAmongNext(int count);
  std::vector<std::string> Changed();

 private:
  bool TakeChange(const std::string& file);

  std::string path;
  std::set<std::string, std::less<>> files;
  std::map<std::string, std::filesystem::file_time_type> watched;  // and when they were changed last
  std::string lastLookedAt;
};
