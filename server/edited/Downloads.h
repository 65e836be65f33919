// Downloads.h: the files that games download: pictures, levels, films, tables, settings, and the rules of offers.
#pragma once
#include "Part.h"

namespace home {

class Downloads : public Part {
 public:
  using Part::Part;

  // Fills the reply with the file at this address, as "/tables/pinatas.csv". "/liveops.zip" gives the folder "liveops" in
  // one piece. False: there is no such file.
  bool Find(const std::string& path, Reply& reply) const;

 private:
  bool FindFile(const std::string& path, Reply& reply) const;
};

}  // namespace home
