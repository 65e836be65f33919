// Tools.h: answers the tools of designers and testers, if the server was started for developers. It has a shelf on which the
// tools keep their files, gives out shared tables, and takes the analytics of developers' own games.
#pragma once
#include "Part.h"

namespace home {

class Tools : public Part {
 public:
  using Part::Part;
  // False: this isn't a call of a tool. Whether the caller is a developer must be clear before.
  bool Answer(const Request& request, const std::string& path, Reply& reply);

 private:
  // Each of these fills the reply, and gives its HTTP status.
  int KeepFile(const Request&, Query query, Reply&);
  int GiveFile(const Request&, Query query, Reply&);
  int ListFiles(const Request&, Query query, Reply&);
  int DeleteFile(const Request&, Query query, Reply&);
  int DeleteFolder(const Request&, Query query, Reply&);
  int GiveSheet(const Request&, Query query, Reply&);
  int ShowSheet(const Request&, Query query, Reply&);
  int KeepEvents(const Request&, Query query, Reply&);
  // The path of a file on the shelf. Empty if there is no shelf or no name, or if the file would lie somewhere else.
  std::string OnShelf(std::string folder, const std::string& name) const;
};

}  // namespace home
