// LiveOpsAPIsImpl.h: works out to which segments (groups of players with similar habits) the player belongs. The rules come
// from the live-ops server, but are applied on this device. The table of offers that arrives with them is kept here, too.
//
//   LiveOpsAPIsImpl::I->GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT)      "Heavy_Payer"
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/rules/GOfferSettings.h"
#include "liveops/rules/SegmentRules.h"

// The names of the habits that the game tells the rules. SetProfile does nothing for a name that the rules don't have.
namespace GProfileInt32Keys {
constexpr const char* Pay_TotalDay = "UserInfor/Pay/TotalDay";          // Days since the first one.
constexpr const char* Pay_PurchaseTime = "UserInfor/Pay/PurchaseTime";  // Number of purchases.
constexpr const char* Pay_PayLastMonth = "UserInfor/Pay/PayLastMonth";  // Cents.
constexpr const char* Pay_PayPerMonth = "UserInfor/Pay/PayPerMonth";    // Cents.
constexpr const char* Act_AvgTime = "UserInfor/Act/AvgTime";            // Minutes a day.
}                                                                       // namespace GProfileInt32Keys

class LiveOpsAPIsImpl : public Singleton<LiveOpsAPIsImpl> {
 public:
  // Takes the contents of the files in a live-ops archive, by their names.
  void SetData(const Map<std::string, std::string>& files);
  void ClearData() { rules.Clear(); }
  const std::vector<GOfferSettings>& GetOfferSettings() const { return offerSettings; }
  const std::string& OfferTable() const { return offerTable; }  // The table as it has arrived.
  bool HasOfferSettings() const { return hasOfferSettings; }    // False if the table was missing or broken.

  // ---- The profile
  bool IsProfileReady() const { return rules.IsReady(); }
  int GetProfile(const std::string& key) const { return rules.GetValInt32(key); }
  void SetProfile(const std::string& key, int value) { rules.SetValInt32(key, value); }

  // ---- Segments
  size_t GetSegmentRuleCount() const { return rules.GetSegmentRuleCount(); }
  bool IsSegmentMatching(const std::string& name);
  std::vector<std::string> AllocateSegmentList() { return rules.GetMatchingSegments(); }
  std::string GetCurrentSegmentByType(USER_SEGMENT_TYPE type) { return rules.GetCurrentSegmentByType(int(type)); }

 private:
  SegmentRules rules;
  std::string offerTable;
  std::vector<GOfferSettings> offerSettings;
  bool hasOfferSettings = false;
};
