// PackGiver.h: gives the goods of a pack to the player, in the frame in which it was paid. If an event sells the pack,
// GrantPack of the event's manager gives them, and calls OnPackBought, which marks the pack as bought. Without an event, the
// PackSale says what to give.
#pragma once
#include "sales/PackGoods.h"

enum class eDynamicEventType : int;

class PackGiver : public PackGoods {
 public:
  // Gives a pack that was paid with coins or watched ads. GameIAP gives what was paid with money.
  static void UnlockPack(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType = {});
  // Does the same for a sale without a pack of the store, such as a gift, or goods that cost coins.
  static void GiveSale(const PackSale& sale, eDynamicEventType eventType);
  // The transaction whose goods are being given; "" if they were not paid with money.
  static const std::string& PaidBy() { return paidBy; }

 protected:
  // While this object exists, PaidBy names the payment whose goods are being given. The reports of events read it.
  class PaidByScope {
   public:
    explicit PaidByScope(const std::string& transactionId) { paidBy = transactionId; }
    ~PaidByScope() { paidBy.clear(); }
    PaidByScope(const PaidByScope&) = delete;
  };
  static void GivePack(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType, const std::string& eventId);
  static void RemoveAds();
  // Reports a sale to the statistics of events. A pack that puts several together is reported as its parts.
  static void ReportEventSale(eDynamicEventType eventType, const PackSale& sale, const std::string& name);

 private:
  static void HandOver(const PackSale& sale, eDynamicEventType eventType, const std::string& eventId);
  static inline std::string paidBy;
};
