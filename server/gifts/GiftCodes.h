// GiftCodes.h: codes that players type in to get a gift. Designers write them into content/codes.json.
#pragma once
#include "Part.h"

namespace home {

class GiftCodes : public Part {
 public:
  explicit GiftCodes(World& world);

 private:
  json Apply(Transaction&, Call&);
  json MakeTester(Transaction& change, const Call& call);
};

}  // namespace home
