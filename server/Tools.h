// Tools.h: answers the tools of designers and testers, if the server was started for developers. It has a shelf on which the
// tools keep their files, gives out shared tables, and takes the analytics of developers' own games.
#pragma once
#include "Part.h"

namespace home {

class Tools : public Part {
 public:
  using Part::Part;
  // None if this isn't a call of a tool. Whether the caller is a developer must be clear before.
  std::optional<Reply> Answer(const Request& request, const std::string& path);

 private:
  // ---- The shelf

  Reply KeepFile(const Request&, const Query&);
  Reply GiveFile(const Request&, const Query&);
  Reply ListFiles(const Request&, const Query&);
  Reply DeleteFile(const Request&, const Query&);
  Reply DeleteFolder(const Request&, const Query&);
  // Where a folder or a file lies. Empty if there is no shelf, or if it would lie somewhere else.
  std::string FolderOnShelf(std::string folder) const;
  std::string FileOnShelf(const std::string& folder, const std::string& name) const;

  // ---- Shared tables, which lie in content/sheets/KEY/TAB.csv

  Reply GiveSheet(const Request&, const Query&);
  Reply ShowSheet(const Request&, const Query&);

  Reply KeepEvents(const Request&, const Query&);
};

}  // namespace home
