// LiveOpsAPIsImpl.cpp: takes the rules and the table of offers out of a live-ops archive.
#include "liveops/rules/LiveOpsAPIsImpl.h"

#include "engine/core/Text.h"

void LiveOpsAPIsImpl::SetData(const Map<std::string, std::string>& files) {
  rules.Load(files);
  offerTable = files.Get("data/GOfferSettings.csv");
  offerSettings = GOfferSettings::ReadTable(offerTable);
  // A table with nothing but its first row is fine: there are no offers now.
  const bool isOnlyFirstRow = !offerTable.empty() && Text::Trim(offerTable).find('\n') == std::string_view::npos;
  hasOfferSettings = !offerSettings.empty() || isOnlyFirstRow;
}

bool LiveOpsAPIsImpl::IsSegmentMatching(const std::string& name) {
  const std::vector<std::string>& names = rules.GetMatchingSegments();
  return std::count(names.begin(), names.end(), name) > 0;
}
