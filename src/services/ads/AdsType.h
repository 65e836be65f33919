// AdsType.h: the kinds of ads.
#pragma once
#include "engine/core/Fields.h"

ENUM(AdsType, Banner, Interstitial, RewardedVideo, InterstitialRewardedVideo, OfferWall, AppOpen, NUM)
constexpr size_t ADS_TYPES = size_t(AdsType::NUM);

ENUM(BannerPosition, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center, CenterLeft, CenterRight)
