// OfferFiles.h: the files in content/liveops, which games download as one: the rules by which offers come to players, and those
// that sort players into groups.
#pragma once
#include "Part.h"
#include "edited/GoodFiles.h"

namespace home {

class OfferFiles : public Part {
 public:
  using Part::Part;
  // Takes over what designers have changed.
  void Update();
  // The last good state of each file, by its path in that folder.
  GoodFiles::Texts Read();

 private:
  GoodFiles::Group Rules() const;
  GoodFiles::Group Players() const;
};

}  // namespace home
