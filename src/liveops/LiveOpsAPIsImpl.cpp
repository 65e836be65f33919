#include "liveops/LiveOpsAPIsImpl.h"

void LiveOpsAPIsImpl::SetData(const Map<std::string, std::string>& files) {
  rules.Load(files);
  offerSettings = GOfferSettings::ReadTable(files.Get("data/GOfferSettings.csv"));
}

bool LiveOpsAPIsImpl::IsSegmentMatching(const std::string& name) {
  const std::vector<std::string>& names = rules.GetMatchingSegments();
  return std::count(names.begin(), names.end(), name) > 0;
}
