/*
 * Hands the archive's files to the rules and the offer list, and looks up segments by name.
 */
#include "liveops/LiveOpsAPIsImpl.h"

#include "engine/core/Text.h"

void LiveOpsAPIsImpl::SetData(const Map<std::string, std::string>& files) {
  rules.Load(files);
  offerTable = files.Get("data/GOfferSettings.csv");
  offerSettings = GOfferSettings::ReadTable(offerTable);
  // A table of a single line counts as present, even without offers.
  hasOfferSettings = !offerSettings.empty() || (!offerTable.empty() && Text::Trim(offerTable).find('\n') == std::string_view::npos);
}

bool LiveOpsAPIsImpl::IsSegmentMatching(const std::string& name) {
  const std::vector<std::string>& names = rules.GetMatchingSegments();
  return std::count(names.begin(), names.end(), name) > 0;
}
