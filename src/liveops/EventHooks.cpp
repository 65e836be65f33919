// EventHooks.cpp: what an event gathers, has at stake and sells, if its manager says nothing.
#include "liveops/EventHooks.h"

#include "level/balls/BallStyle.h"
#include "liveops/LevelStake.h"
#include "services/store/PackOffer.h"

BallStyle EventHooks::GatheredBall() const { return BallStyle::None; }
LevelStake EventHooks::GetLevelStake(bool) const { return {}; }
std::optional<PackOffer> EventHooks::OfferInShop(const std::string&) const { return {}; }
