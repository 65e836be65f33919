// AdsType.h: the kinds of ads.
#pragma once
#include "engine/core/Fields.h"

enum class AdsType : int { Banner, Interstitial, RewardedVideo, InterstitialRewardedVideo, OfferWall, AppOpen, NUM };
NAMES(AdsType)
constexpr size_t ADS_TYPES = size_t(AdsType::NUM);

enum class BannerPosition : int { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center, CenterLeft, CenterRight };
NAMES(BannerPosition)
