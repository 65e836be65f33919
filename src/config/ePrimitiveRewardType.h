// ePrimitiveRewardType.h: what rewards can be, by the names in tables. Saved games store the numbers: a new one gets the one behind
// Gun. Only .cpp files include this: headers pass a kind on, and PrimitiveRewardInfo.h declares it for them.
#pragma once
#include "config/PrimitiveRewardInfo.h"

// The four basic boosters have two sets of names; the older one (1 to 4) is still found in stored lists.
ENUM(ePrimitiveRewardType, None = -1, Coin, Bomb, Rainbow, Thunder, Laser, ThunderBolt, Rocket, ColorBrush, DoubleFestival, Shooter,
     Bronze, Silver, Gold, Diamond,
     Mystery,  // packs of cards
     Chest01, Chest02, Chest03, Chest04, Chest05, Chest06, Chest07, Chest08, Hammer, Clock, TNT, Horseshoe, Colours, RocketBall,
     DoubleCollect, Live, Gun, Avatar = 100, Frame, Star,
     Card  // a single one of the collection
)
