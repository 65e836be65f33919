// TutorialSteps.h: what the lessons of the game teach. Statistics hear of each step once for a device. The device remembers the
// step by its number, so a number never changes its meaning.
#pragma once
#include "engine/types/Fields.h"

namespace GameTracking {
ENUM(eTutorialStep, None = -1,
     // Shooting
     TapShoot, TapSwitchBall, TapSwitchGun,
     // Boosters
     TapUseBomb = 20, TapIntroChargeBomb, TapChargeBomb, TapUseChargeBomb, TapUseClock = 30, TapChooseHammer = 40, TapUseHammer,
     TapChooseTNT = 50, TapUseTNT,
     // Balls and obstacles
     SandBall = 110, PropellerBall = 120, CoinBall = 130, ChainBall = 140, GrassBall = 150, Stones = 160, ClayPot = 170,
     SnowBall = 180, Discolour = 190, Diamond = 200, LavaBall = 210, LavaCrust = 215, Cloud = 220, Bubble = 230, Fish = 240,
     Shell = 250, Ice = 260, Vines = 265, Crystal = 270, Ghost = 275, Honeycomb = 280, Octopus = 285, Barrel = 290, BombBall = 320,
     BoomerangBall = 335, RingBall = 345,
     // Powers that a level begins with, and those in balls
     PowerThunder = 400, PowerColours = 410, PowerRocket = 420, PowerUpSlow = 500, PowerUpStop = 510, PowerUpBack = 520,
     PowerUpStrike = 530, PowerUpThunder = 540, PowerUpColor = 550, PowerUpBomb = 560,
     // Special levels
     Portal = 600, TwoChains = 605, CountedShots = 610, HoldOut = 615, SlidingGun = 620, Tunnel = 625, Miner = 630, Combos = 635,
     Drill = 640, LevelBoss = 1000)
}  // namespace GameTracking
