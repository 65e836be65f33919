// LevelTemplates.cpp: which template a ball, a cover or a decoration of a level's record is made from.
#include "level/config/LevelTemplates.h"

#include "engine/pictures/Sprite.h"
#include "level/balls/BallStyle.h"

// Maps the styles and types that a level's record names to the templates held in these tables.
// FindBall answers for balls, Find for covers and GetDeco for decorations. Nothing is created
// here: a caller gets a pointer to what the table holds and makes its own object from it. Null
// comes back both for a style without a field and for a field that is still empty, so callers
// can't tell the two apart and have to check.
FIELDS_OF(DecoInfo, id, sprite, prefab)
FIELDS_OF(ExtraObstacle, Optional(chain), Optional(vine), Optional(snow), Optional(ice))
FIELDS_OF(RollixObject, path, ballHolder, Optional(TNTBombBall), Optional(bombBooster), Optional(hammerBooster), Optional(coinBall),
          Optional(hole), Optional(prop), normalBall, Optional(grassBall), Optional(sandBall), Optional(stone),
          Optional(blastFairyBall), Optional(circleBall), Optional(discolourBall), Optional(diamondBall), Optional(lavaBall),
          Optional(cloudBall), Optional(bubbleBall), Optional(boomerangBall), Optional(gainBombBall), Optional(coloursBall),
          Optional(randomBall), Optional(gainRocketBall), Optional(shellBall), Optional(octopusBall), Optional(arrowBall),
          Optional(barrel), Optional(boneycombBall), Optional(ghostBall), Optional(crystalBall), Optional(thunderBall),
          extraObstacle, Optional(comboBoomerangRocket), gunHolder, Optional(gunGoldMining), Optional(slideLine),
          Optional(ballBreakNormal), Optional(deco), Optional(bugBall), Optional(thunderBullet), startGate, endGate, decoList,
          Optional(mapItem))
FIELDS_OF(RollixFx, Optional(bossDie), Optional(bossDie2), Optional(explosiveEndGame), Optional(holeWarningFx), Optional(shootFx),
          Optional(bombExplosive), Optional(FillBombFx), Optional(BombBoosterCreateFx), Optional(BombSpawnedFx),
          Optional(AceClearTxt), Optional(GapClearTxt), Optional(ComboTxt), changeFx)

const DecoInfo* RollixObject::GetDeco(AdornmentStyle id) const {
  // The result points into decoList, so it holds only as long as that list isn't changed. If two
  // entries share an id, the first one wins.
  for (const DecoInfo& deco : decoList)
    if (deco.id == id) return &deco;
  return nullptr;
}

// One and two layers of chain or vine share a template, so the object that comes back doesn't tell
// how many layers were asked for.
Object* ExtraObstacle::Find(ExtraObstacleType type) const {
  switch (type) {
    case ExtraObstacleType::ChainOneLayer:
    case ExtraObstacleType::ChainTowLayer: return chain;
    case ExtraObstacleType::VineOneLayer:
    case ExtraObstacleType::VineTowLayer: return vine;
    case ExtraObstacleType::Snow: return snow;
    case ExtraObstacleType::Ice: return ice;
    default: return nullptr;
  }
}

Object* RollixObject::FindBall(BallStyle style) const {
  // All colors share one template, so whoever uses it has to set the color. Colors have no case in
  // the switch; without this line they would end at the default and give null.
  if (IsColor(style)) return normalBall;
  switch (style) {
    case BallStyle::Sprite:
    case BallStyle::FairyRandom: return blastFairyBall;
    case BallStyle::Lava:
    case BallStyle::Lava2: return lavaBall;
    case BallStyle::Cloud:
    case BallStyle::WhiteCloud: return cloudBall;
    case BallStyle::Barrel:
    case BallStyle::Barrel2: return barrel;
    // A bomb comes from bombBooster. TNTBombBall is a separate field that this method doesn't
    // return.
    case BallStyle::Bomb: return bombBooster;
    case BallStyle::Coin: return coinBall;
    case BallStyle::Stone: return stone;
    case BallStyle::Grass: return grassBall;
    case BallStyle::GainBomb: return gainBombBall;
    case BallStyle::Sand: return sandBall;
    case BallStyle::CircleBall: return circleBall;
    case BallStyle::Discolour: return discolourBall;
    case BallStyle::Diamonds: return diamondBall;
    case BallStyle::Bubble: return bubbleBall;
    case BallStyle::Thunder: return thunderBall;
    case BallStyle::Shell: return shellBall;
    case BallStyle::OctopusBall: return octopusBall;
    case BallStyle::GainRocket: return gainRocketBall;
    case BallStyle::ColoursBall: return coloursBall;
    case BallStyle::Random: return randomBall;
    case BallStyle::Arrow: return arrowBall;
    case BallStyle::Honeycomb: return boneycombBall;
    case BallStyle::Ghost: return ghostBall;
    case BallStyle::Crystall: return crystalBall;
    case BallStyle::Bommerang: return boomerangBall;
    // RollixGlobalConfig::BallTemplate asks its ballDict before it comes here, so a style without
    // a case can still get a template from the layout.
    default: return nullptr;
  }
}
