#include "liveops/LiveOpsAPIsImpl.h"

#include "engine/core/Text.h"

void LiveOpsAPIsImpl::SetData(const Map<std::string, std::string>& files) {
  rules.Load(files);
  const std::string table = files.Get("data/GOfferSettings.csv");
  offerSettings = GOfferSettings::ReadTable(table);
  hasOfferSettings = !offerSettings.empty() || (!table.empty() && Text::Trim(table).find('\n') == std::string_view::npos);
}

bool LiveOpsAPIsImpl::IsSegmentMatching(const std::string& name) {
  const std::vector<std::string>& names = rules.GetMatchingSegments();
  return std::count(names.begin(), names.end(), name) > 0;
}
