// TeamGifts.h: some packs also bring something to the whole team of the player who buys them.
//
// The game reports such a purchase. Each payment counts once, even if several devices report it, and it may come weeks late.
// The server can't check a payment, so only a few of each pack count while an offer is on.
#pragma once
#include <optional>

#include "calendar/Calendar.h"

namespace home {

class TeamGifts : public Part {
 public:
  explicit TeamGifts(World& world);

 private:
  // What a player has bought for all, as the player's game tells it.
  struct Purchase {
    std::string buyer;
    std::string team;     // in which the buyer was when ordering
    std::string pack;     // the name of the pack
    std::string offer;    // the id that the offer had in the calendar then
    std::string payment;  // by which it is known, so that it counts once
    bool isPass = false;  // a Season Pass; else a pack of the event TeamGift
  };
  Purchase ReadPurchase(const json& report, const std::string& buyer);
  std::string TeamOf(const std::string& buyer, const std::string& named);
  void Share(Transaction& change, const Call& call, const Purchase& purchase);
  void GiveToMates(Transaction& change, const Purchase& purchase, const json& goods);

  Running FindOffer(const Purchase& purchase) const;  // with an empty id if there is none
  Running LatestOffer(const Purchase& purchase, const std::string& id = "") const;
  json GoodsForMates(const Purchase& purchase, const Running& offer) const;

  json PostLogs(Transaction&, Call&);
};

}  // namespace home
