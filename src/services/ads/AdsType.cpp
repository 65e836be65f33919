#include "services/ads/AdsType.h"

NAMES_OF(AdsType, Banner, Interstitial, RewardedVideo, InterstitialRewardedVideo, OfferWall, AppOpen, NUM)
NAMES_OF(BannerPosition, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center, CenterLeft, CenterRight)
