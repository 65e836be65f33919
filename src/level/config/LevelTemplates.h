// LevelTemplates.h: the objects from which everything in a level is made. Prefabs/Level/RollixGlobalConfig names them. Those
// that aren't drawn yet are null.
#pragma once
#include "engine/core/Ref.h"
#include "engine/types/Fields.h"
#include "level/config/LevelConfig.h"

class Sprite;

// A thing that stands on the map.
struct DecoInfo {
  FIELDS(DecoInfo)
  AdornmentStyle id = AdornmentStyle::Tower;
  Res<Sprite> sprite;
  Ref<Object> prefab;
};

// Covers of balls.
struct ExtraObstacle {
  FIELDS(ExtraObstacle)
  Ref<Object> chain, vine, snow, ice;

  Object* Find(ExtraObstacleType type) const;
};

struct RollixObject {
  FIELDS(RollixObject)
  Ref<Object> path, ballHolder, TNTBombBall, bombBooster, hammerBooster, coinBall, hole, prop, normalBall, grassBall, sandBall,
      stone, blastFairyBall, circleBall, discolourBall, diamondBall, lavaBall, cloudBall, bubbleBall, boomerangBall, gainBombBall,
      coloursBall, randomBall, gainRocketBall, shellBall, octopusBall, arrowBall, barrel, boneycombBall, ghostBall, crystalBall,
      thunderBall;
  ExtraObstacle extraObstacle;
  Ref<Object> comboBoomerangRocket, gunHolder, gunGoldMining, slideLine, ballBreakNormal, deco, bugBall, thunderBullet, startGate,
      endGate;
  std::vector<DecoInfo> decoList;
  Ref<Object> mapItem;

  const DecoInfo* GetDeco(AdornmentStyle id) const;  // null if there is none
  Object* FindBall(BallStyle style) const;  // null if balls of this style have no field here
};

struct RollixFx {
  FIELDS(RollixFx)
  Ref<Object> bossDie, bossDie2, explosiveEndGame, holeWarningFx, shootFx, bombExplosive, FillBombFx, BombBoosterCreateFx,
      BombSpawnedFx, AceClearTxt, GapClearTxt, ComboTxt;
  std::vector<Ref<Object>> changeFx;
};
