// AttributionData.h: through which ad the player found the game: on which page, and in which campaign. Some facts come in
// one of two fields, so ask the functions below.
#pragma once
#include "engine/types/Fields.h"

struct AttributionData {
  FIELDS(AttributionData)
  std::string adgroup_id, af_adgroup_id, adset, af_adset, adset_id, af_adset_id, af_siteid, af_status, af_sub1, af_sub2, af_sub3,
      af_sub4, af_sub5, agency, c, campaign, campaign_id, af_c_id, click_time, http_referrer, install_time;
  bool is_first_launch = false;
  std::string media_source, retargeting_conversion_type, ad, af_ad, af_ad_id, af_ad_type, af_channel, channel, af_click_lookback,
      af_cost_currency, cost_currency;

  const std::string& AdGroupID() const { return First(adgroup_id, af_adgroup_id); }
  const std::string& Adset() const { return First(adset, af_adset); }
  const std::string& AdsetID() const { return First(adset_id, af_adset_id); }
  const std::string& Campaign() const { return First(c, campaign); }
  const std::string& CampaignID() const { return First(campaign_id, af_c_id); }
  const std::string& Ad() const { return First(af_ad, ad); }
  const std::string& Channel() const { return First(af_channel, channel); }
  const std::string& CostCurrency() const { return First(af_cost_currency, cost_currency); }

 private:
  static const std::string& First(const std::string& one, const std::string& other) { return one.empty() ? other : one; }
};
