// Tools.h: what the designers' and testers' tools ask for, and only of a server that was started for developers: a shelf of files
// by folder and name, shared tables, and the events of the developers' own analytics.
#pragma once
#include "Part.h"

namespace home {

class Tools : public Part {
 public:
  using Part::Part;
  // True when it was one of their calls. Only who runs the server may change something.
  bool Answer(const Request& request, const std::string& path, Reply& reply);

 private:
  // Each answer is an HTTP status.
  int KeepFile(const Request&, Query query, Reply&);
  int GiveFile(const Request&, Query query, Reply&);
  int ListFiles(const Request&, Query query, Reply&);
  int DeleteFile(const Request&, Query query, Reply&);
  int DeleteFolder(const Request&, Query query, Reply&);
  int GiveSheet(const Request&, Query query, Reply&);
  int ShowSheet(const Request&, Query query, Reply&);
  int KeepEvents(const Request&, Query query, Reply&);
  // Where this lies on the shelf; empty when it would lie elsewhere, or has no name.
  std::string OnShelf(std::string folder, const std::string& name) const;
};

}  // namespace home
