// AdsType.h: the kinds of ads, and where on the screen a banner can lie. NUM is no kind, but their number.
#pragma once
#include "engine/types/Fields.h"

ENUM(AdsType, Banner, Interstitial, RewardedVideo, InterstitialRewardedVideo, OfferWall, AppOpen, NUM)
constexpr size_t ADS_TYPES = size_t(AdsType::NUM);

ENUM(BannerPosition, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center, CenterLeft, CenterRight)
