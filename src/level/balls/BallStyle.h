// BallStyle.h: the kinds of balls. The styles up to White are plain balls of a color, all others are special. Levels store
// the numbers, so they never change. A new style stands behind all others whose numbers are below that of Energy.
//
// Only .cpp files include this header. For other headers BallColors.h declares the type.
#pragma once
#include "level/balls/BallColors.h"

enum class BoosterType : int;

ENUM(BallStyle, None = -1, Orange = 0, Yellow, Blue, Red, Green, Purple, White, Sprite = 100, Stone, Cloud, Sand, Lava, Lava2,
     MiniBomb, Discolour, Diamonds, Bubble, Shell, Mole, Crystall, Ghost, Barrel, Barrel2, WhiteCloud, Thunder, GainBomb,
     GainRocket, Grass, Honeycomb, CupidBow, CupidLove, FlashBall, Sky, Owl1, Owl2, Owl3, Machine, MagnetBlue, MagnetRed, GoldBall,
     GunBall, DonutBall, BreadBall, CakeBall, JellyBall, CookieBall, BadDonutBall = 143, BadBreadBall, BadCakeBall, BadJellyBall,
     CookieOneBall, MagicHatBall, DesertStone, BlindBox, EggBox, DinosaurEgg, FishBall0, FishBall1, FishBall2, ChomperBall,
     BottleBall, ColoursBall, CircleBall, FireBall, BurrowBall, BurrowEliteBall, GuardBall, CrownBall, DragonEyes, OctopusBall,
     ChristmasBall, ChristmasBox, BuldBall, GingerManBall, GingerBall, Energy = 200, Bomb = 201, Arrow = 301, Random = 2000,
     FairyRandom = 2001,  // These two are only found in records: the ball chooses its color when it comes into the level.
     Coin = 3000, Bommerang = 3001, SpotOut = 9998, JokerBall = 9999, Butterfly = 10006, SceneSnow, Praise, Anger, Rabbit,
     TargetBlindBox, Bear, Fish, Stele)

namespace BoosterTypeExtension {
// Some boosters bring a power ball into the chain. These functions say which one, and the other way round; None for all
// others.
BallStyle ToBallStyle(BoosterType type);
BoosterType FromBallStyle(BallStyle style);
}  // namespace BoosterTypeExtension
