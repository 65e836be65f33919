// ePrimitiveRewardType.h: everything that a reward can be, by the names that tables use. Saved games store the
// numbers: a new kind takes the number behind Gun. Only .cpp files include this. Headers include
// PrimitiveRewardInfo.h, which declares the enumeration.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"

// Three boosters have an older name, too, which stored lists may hold: Rainbow is Hammer, Thunder is TNT, and Laser is Clock.
ENUM(ePrimitiveRewardType, None = -1, Coin, Bomb, Rainbow, Thunder, Laser, ThunderBolt, Rocket, ColorBrush, DoubleFestival, Shooter,
     Bronze, Silver, Gold, Diamond,
     Mystery,  // packs of cards
     Chest01, Chest02, Chest03, Chest04, Chest05, Chest06, Chest07, Chest08, Hammer, Clock, TNT, Horseshoe, Colours, RocketBall,
     DoubleCollect, Live, Gun, Avatar = 100, Frame, Star,
     Card  // a single one of the collection
)
