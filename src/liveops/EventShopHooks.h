// EventShopHooks.h: what the manager of an event or offer says of the packs that it sells. Managers that sell nothing
// override nothing. The purchase itself is explained in sales/GameIAP.h. All managers are derived from this class, by
// way of BaseDynamicEvent.
#pragma once
#include <optional>
#include <string>

struct PackOffer;
struct PackSale;

// Where the shop shows a pack. Usual: among the others. Shown: always. Hidden: only after the player has unfolded the list.
enum class eShopPlace : int { Usual, Shown, Hidden };

class EventShopHooks {
 public:
  // Gives the goods of a pack that was paid. The payment may arrive after the event's end, so it doesn't matter whether the
  // event is available. `eventId` is the window that sold the pack: the record marks only sales of the present window.
  virtual void GrantPack(const PackSale& sale, const std::string& eventId) = 0;
  // Marks in the record that a pack was bought. `sale.content` names it. The mark is saved together with the goods, and
  // CheckAvailable follows.
  virtual void OnPackBought(const PackSale& sale) {}

  // The pack that the event sells now under this name of the shop. Empty if the shop's name belongs to somebody else.
  virtual std::string PackOf(const std::string& shopName) const { return {}; }
  virtual eShopPlace PlaceInShop(const std::string& packName) const { return eShopPlace::Usual; }
  // What the event offers on a card of the shop, and whether that is on sale now. None if the shop's name belongs to
  // somebody else.
  virtual std::optional<PackOffer> OfferInShop(const std::string& shopName) const;
  virtual bool IsOfferedInShop(const std::string& shopName) const { return true; }

 protected:
  ~EventShopHooks() = default;
  // Where the record counts the videos that were watched for a pack. None if videos can't pay for it.
  virtual int* AdsOf(const std::string& content) { return nullptr; }
};
