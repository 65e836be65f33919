/*
 * Gives the ball styles their names and translates between boosters and the balls that stand for
 * them. The switch in ToBallStyle is the one table of pairs, and FromBallStyle searches it
 * backwards, so a new pair is entered only once.
 */
#include "gameplay/balls/BallStyle.h"

#include "startup/config/BoosterType.h"

NAMES_OF(BallStyle, None, Orange, Yellow, Blue, Red, Green, Purple, White, Sprite, Stone, Cloud, Sand, Lava, Lava2, MiniBomb,
         Discolour, Diamonds, Bubble, Shell, Mole, Crystall, Ghost, Barrel, Barrel2, WhiteCloud, Thunder, GainBomb, GainRocket,
         Grass, Honeycomb, CupidBow, CupidLove, FlashBall, Sky, Owl1, Owl2, Owl3, Machine, MagnetBlue, MagnetRed, GoldBall, GunBall,
         DonutBall, BreadBall, CakeBall, JellyBall, CookieBall, BadDonutBall, BadBreadBall, BadCakeBall, BadJellyBall,
         CookieOneBall, MagicHatBall, DesertStone, BlindBox, EggBox, DinosaurEgg, FishBall0, FishBall1, FishBall2, ChomperBall,
         BottleBall, ColoursBall, CircleBall, FireBall, BurrowBall, BurrowEliteBall, GuardBall, CrownBall, DragonEyes, OctopusBall,
         ChristmasBall, ChristmasBox, BuldBall, GingerManBall, GingerBall, Energy, Bomb, Arrow, Random, FairyRandom, Coin,
         Bommerang, SpotOut, JokerBall, Butterfly, SceneSnow, Praise, Anger, Rabbit, TargetBlindBox, Bear, Fish, Stele)

BallStyle BoosterTypeExtension::ToBallStyle(BoosterType type) {
  switch (type) {
    case BoosterType::Boomerang: return BallStyle::Thunder;
    case BoosterType::ColourBall: return BallStyle::ColoursBall;
    case BoosterType::RocketBall: return BallStyle::GainRocket;
    default: return BallStyle::None;
  }
}

// Tries the powers in turn until one translates to `style`: GainRocket leads to RocketBall. A
// booster is found only if AllPowers lists it, and if two shared a style, the first would win.
BoosterType BoosterTypeExtension::FromBallStyle(BallStyle style) {
  for (BoosterType type : AllPowers())
    if (ToBallStyle(type) == style) return type;
  // Reached by styles that no power translates to, such as Stone.
  return BoosterType::None;
}
