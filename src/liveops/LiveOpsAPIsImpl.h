// LiveOpsAPIsImpl.h: decides on this device to which segments a player belongs, by rules that the server sends, and keeps
// the offers that came with them.
//
//   LiveOpsAPIsImpl::I->GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT)      "Heavy_Payer"
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/GOfferSettings.h"
#include "liveops/SegmentRules.h"

// The values that the game writes; they exist when the rules ask for them.
namespace GProfileInt32Keys {
constexpr const char* Pay_TotalDay = "UserInfor/Pay/TotalDay";          // days since the first one
constexpr const char* Pay_PurchaseTime = "UserInfor/Pay/PurchaseTime";  // purchases
constexpr const char* Pay_PayLastMonth = "UserInfor/Pay/PayLastMonth";  // cents
constexpr const char* Pay_PayPerMonth = "UserInfor/Pay/PayPerMonth";    // cents
constexpr const char* Act_AvgTime = "UserInfor/Act/AvgTime";            // minutes a day
}  // namespace GProfileInt32Keys

class LiveOpsAPIsImpl : public Singleton<LiveOpsAPIsImpl> {
 public:
  // The files of a live-ops archive, by their names in it.
  void SetData(const Map<std::string, std::string>& files);
  void ClearData() { rules.Clear(); }
  const std::vector<GOfferSettings>& GetOfferSettings() const { return offerSettings; }
  const std::string& OfferTable() const { return offerTable; }  // as it has come
  bool HasOfferSettings() const { return hasOfferSettings; }  // else their table was missing or broken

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
