// LevelConfig.h: the record of one level, as level files hold it.
//
// Places are whole numbers, LEVEL_SCALE for one unit of the world. The game doesn't read all fields. The others are kept, so
// that files pass through the level editor unchanged.
#pragma once
#include "config/LevelKinds.h"
#include "level/balls/BallColors.h"

constexpr int LEVEL_SCALE = 8533;

ENUM(GunType, Static, Slide, GoldMiner, Pvp)
ENUM(LevelMode, Normal, Pvp, Boss)
ENUM(ExtraObstacleType, None = -1, VineOneLayer, VineTowLayer, Snow, ChainOneLayer, ChainTowLayer, Ice, Butterfly, CandyPaper)
ENUM(BossStyle, ForestMonster, DesertMonster, SnowMonster, LavaMonster, SeabedMonster, MineMonster, ForgetMonster, StormBirdMonster,
     MechanicalMonster, CowboyMonster, ChefMonster, JokerMonster, HermitMonster, MooseMonster)
ENUM(MapStyle, RainForest1, RainForest2, RainForest3, Desert1, Desert2, Desert3, Snow1, Snow2, Snow3, Lava1, Lava2, Lava3, Seabed1,
     Seabed2, Seabed3, Mine1, Mine2, Mine3, HuoShan1, HuoShan2, Sky1, temple, Sky2, Machine, Christmas, Machine2, West1, Candies,
     Joker, Dinosaur1, Magic, Dragon, Christmas1, Temple1, GoldMiner1, Beach1, Jungle1, Dinosaur2, Coral1, GoldMiner2, Egypt1,
     Jungle2)

ENUM(AdornmentStyle, Tower = 0, Bridge, TreeHole, ExitHole, EnterHole, Plant1, Plant2, Plant3, Plant4, Plant5, Plant6, Plant7,
     Plant8, Plant9, Plant10, Stone1, Stone2, Stone3, MapGrass1 = 90, MapGrass2, MapGrass3, Landmine = 99, Tower_Desert = 100,
     Bridge_Desert, TreeHole_Desert, ExitHole_Desert, EnterHole_Desert, Hole1_Desert, Hole2_Desert, Hole3_Desert, Hole4_Desert,
     Hole5_Desert, Bone_Desert, Jar1_Desert, Jar2_Desert, Jar3_Desert, Stone1_Desert, Stone2_Desert, Stone3_Desert, Fruits1_Desert,
     Fruits2_Desert, Fruits3_Desert, Fruits4_Desert, Fruits5_Desert, Fruits6_Desert, Box1_Desert, Box2_Desert, Box3_Desert,
     Plant1_Desert, Plant2_Desert, Plant3_Desert, Plant4_Desert, Plant5_Desert, Plant6_Desert, Plant7_Desert, Plant8_Desert,
     Plant9_Desert, SpotOutBall, MapTree1 = 190, MapTree2, MapTree3, SceneEffect_Sand = 199, Tower_Snow = 200, Bridge_Snow,
     TreeHole_Snow, ExitHole_Snow, EnterHole_Snow, TreeHole2_Snow = 219, SceneEffect_Snow = 299, Tower_Lava = 300, Bridge_Lava,
     TreeHole_Lava, ExitHole_Lava, EnterHole_Lava, TreeHole2_Lava, Lava_Lava = 390, Tower_Seabed = 400, Bridge_Seabed,
     TreeHole_Seabed, ExitHole_Seabed, EnterHole_Seabed, SeaGrass1 = 481, SeaGrass2, SeaGrass3, SeaGrass4, SeaGrass5, SeaGrass6,
     SeaGrass7, SeaGrass8, SeaGrass9, SeaGrass10, Bubble1, Bubble2, Bubble3, Bridge_Mine = 501, TreeHole_Mine, ExitHole_Mine,
     EnterHole_Mine, ScreenEffectStar = 580, ScreenEffectStar2, Bridge_Forget = 601, TreeHole_Forget, ExitHole_Forget, GuBao1 = 605,
     GuBao2, GuBao3, GuBao4, GuBao5, HuoShan1, HuoShan2, HuoShan3, HuoShan4, HuoShan5, HuoShan6, HuoShan7, SceneEffect_Forget = 699,
     TreeHole_Sky = 702, SceneEffect_7 = 799, Bridge_Machine = 901, TreeHole_Machine, ExitHole_Machine, Bridge_West = 951,
     TreeHole_West, ExitHole_West, SceneEffect_9 = 998, SceneEffect_8 = 999, Wall1 = 1001, Wall2, Birdcage = 1010, Wood, SceneSnow,
     BreadMake, WoodBlue, WoodRed, WoodOrange, WoodGreen, SceneBear = 1020, Alchemy, BurrowBoss, SceneStele, Bridge_Candies = 1101,
     TreeHole_Candies, ExitHole_Candies, Bridge2_Candies = 1105, Foal_Candies = 1150, Bridge_Circus = 1201, TreeHole_Circus,
     ExitHole_Circus, Bridge_Dinosaur = 1301, TreeHole_Dinosaur, ExitHole_Dinosaur, Bridge_Magic = 1401, TreeHole_Magic,
     ExitHole_Magic, Bridge_Dragon = 1501, TreeHole_Dragon, ExitHole_Dragon, Bridge_Christmas = 1601, TreeHole_Christmas,
     ExitHole_Christmas, Bridge_Relic = 1701, TreeHole_Relic, ExitHole_Relic)

// A place in level units.
struct LevelPlace {
  FIELDS(LevelPlace)
  int x = 0, y = 0;

  Vec3 GetPosition() const { return {float(x) / float(LEVEL_SCALE), float(y) / float(LEVEL_SCALE), 0}; }
  void SetPosition(Vec3 position) {
    x = int(position.x * float(LEVEL_SCALE));
    y = int(position.y * float(LEVEL_SCALE));
  }
};

// One control point of a curve; see RollixCurve for their order.
struct NodeInfo : LevelPlace {
  FIELDS(NodeInfo)
  int layer = 0;  // sorting order of what moves on the section that begins here
  int type = 0, cd = 0, times = 0, param1 = 0, param2 = 0, param3 = 0, param4 = 0;
  std::vector<int> extraParams;
};

struct NodeGroup {
  FIELDS(NodeGroup)
  std::vector<NodeInfo> nodeInfos;
};

struct BallInfo {
  FIELDS(BallInfo)
  BallStyle style{};
  int count = 0;
};

// One ball of a chain.
struct FixedBallInfo {
  FIELDS(FixedBallInfo)
  BallStyle style = NO_BALL;
  BallStyle clearStyle{};  // the color that it counts as
  ExtraObstacleType obstacle = ExtraObstacleType::None;
  int guide = 0;
  std::vector<int> extraParams;
};

struct FixedBallInfos {
  FIELDS(FixedBallInfos)
  int count = 0;
  std::vector<FixedBallInfo> fixedBallInfos;
};

struct PattenInfoItem {
  FIELDS(PattenInfoItem)
  int patternId = 1;
  int weight = 100;
  std::vector<FixedBallInfo> fixedBalls;  // If there are none, the pattern's file has them.
};

struct PatternInfo {
  FIELDS(PatternInfo)
  int maxBall = 0;
  std::vector<PattenInfoItem> patternIds;
};

struct StyleCount {
  FIELDS(StyleCount)
  int style = 0, count = 0;
};
struct ExtraObstacleInfo {
  FIELDS(ExtraObstacleInfo)
  ExtraObstacleType type = ExtraObstacleType::None;
  int count = 0;
};
struct ExtraPropInfo {
  FIELDS(ExtraPropInfo)
  ExtraPropType type = ExtraPropType::Slow;
  int count = 0;
};

struct BallInfoList {
  FIELDS(BallInfoList)
  std::vector<FixedBallInfo> fixedBallInfos;
  bool fixedBallsIsLoop = false;
  std::vector<BallInfo> ballInfos;
  std::vector<StyleCount> seriesInfos;
  std::vector<FixedBallInfos> centerFixedBallInfos;
  std::vector<StyleCount> comboInfos;
  std::vector<ExtraObstacleInfo> extraObstacleInfos;
  std::vector<FixedBallInfo> fixedBallInfos_2;
  bool fixedBallsIsLoop_2 = false;
};

struct EnterTargetItem {
  FIELDS(EnterTargetItem)
  int type = 0, subType = 0, value = 0;
};
struct EnterTargetInfo {
  FIELDS(EnterTargetInfo)
  int style = 0, x = 0, y = 0, r = 0, layer = 0;
  std::vector<EnterTargetItem> enterTargetInfos;
};

// One path, and the lists of balls that come onto it: see BallFeed.h.
struct PathInfo {
  FIELDS(PathInfo)
  std::vector<FixedBallInfo> fixedBalls;
  PatternInfo patternInfo;
  std::vector<NodeGroup> nodeGroups;
  std::vector<BallInfo> ballInfos;
  std::vector<StyleCount> seriesInfos, comboInfos;
  std::vector<ExtraObstacleInfo> extraObstacleInfos;
  std::vector<FixedBallInfo> fixedBallInfos;
  bool fixedBallsIsLoop = false;
  std::vector<FixedBallInfo> fixedBallInfos_1;
  std::vector<FixedBallInfos> centerFixedBallInfos;
  int fixedBallNext = 0;
  std::vector<FixedBallInfo> fixedBallInfos_2;
  bool fixedBallsIsLoop_2 = false;
  std::vector<BallInfoList> ballInfoList;
  int layer = 0;
  float startCount = 0;  // how far the opening push goes, in balls; 0 for three tenths of the path
  int accelerateCount = 0;
  float pushCount = 0;
  float aceCount = 0, aceSpeed = 0;  // how far a rush goes, in balls, and how fast; 0 for the usual values
  float acePoint = 0;                // what the announcement of a rush adds to the counter of bombs, as a part of it
  float dangerLength = 0;            // distance from the path's start where the danger begins; 0 for four fifths of the path
  EnterTargetInfo enterTargetInfo;
};

struct LevelTargetInfo {
  FIELDS(LevelTargetInfo)
  TargetType type = TargetType::ClearAll;
  BallStyle subType{};
  int value = 0;
};

struct ParamList {
  FIELDS(ParamList)
  std::vector<int> extraParams;
};

struct AdornmentInfo : LevelPlace {
  FIELDS(AdornmentInfo)
  AdornmentStyle style = AdornmentStyle::Tower;
  int r = 0;      // degrees
  int layer = 0;  // sorting order
  int param1 = 0, param2 = 0;
  double param3 = 0, param4 = 0;
  std::vector<BallInfo> paramList;
  std::vector<ParamList> multParamList;
};

struct MapItemConfig {
  FIELDS(MapItemConfig)
  std::string spriteName;
  Vec3 p, a, s = {1, 1, 1};
  int l = -12;
};

struct BossInfos : LevelPlace {
  FIELDS(BossInfos)
  BossStyle style = BossStyle::ForestMonster;
  int r = 0, layer = 0, id = 0, hp = 0;
  std::vector<LevelPlace> places;  // where the boss goes after each hit, in turn; without any it stays
};

struct TowerInfo : LevelPlace {
  FIELDS(TowerInfo)
};
struct TowerBallInfo {
  FIELDS(TowerBallInfo)
  BallStyle style{};
};
struct TriggerInfo : LevelPlace {
  FIELDS(TriggerInfo)
  int style = 0, r = 0, width = 0, height = 0, hEnterValue = 0, hExitValue = 0, vEnterValue = 0, vExitValue = 0;
};

struct LevelConfig {
  FIELDS(LevelConfig)
  float cameraScale = 1;
  int botLevel = 0, levelIndex = 0, abThemeIndex = 0, abLevelIndex = 0;
  MapStyle mapStyle = MapStyle::RainForest1;
  int pathStyle = 0;
  int difficulty = 0;  // 0 for a normal level; 2 to 4 are shown in yellow, red and purple
  GunType towerMoveType = GunType::Static;
  int stepCount = 0;
  bool stepLimit = false;
  int energyFull = 0, minerFull = 0;
  int ballSpeed = 0, nearSpeed = 0;  // of the chains, before the danger point and from there on, in hundredths
  int towerSpeed = 0, towerRotate = 0, extraPropFull = 0;
  bool towerLock = false;
  float scoreFactor = 1;
  float aceClearScoreFactor = 0.25f;
  std::vector<int> starScore = {1, 2, 3};
  std::vector<LevelTargetInfo> levelTargetInfos;
  std::vector<PathInfo> pathInfos;
  std::vector<AdornmentInfo> adornmentInfos;
  std::vector<ExtraPropInfo> extraPropInfos;
  std::vector<BossInfos> bossInfos;
  int levelBossTime = 60;  // seconds
  // Each list of a path is an act of the fight, and comes when its share of the hearts is lost.
  bool actsFollowHearts = false;
  bool endless = false;  // The hole only swallows balls, and nothing is lost there.
  std::vector<TowerInfo> towerInfos;
  std::vector<TriggerInfo> triggerInfos;
  std::vector<TowerBallInfo> towerBallInfos;  // the gun's first balls, of which the last one comes first
  float gunStartAngle = 0;
  std::vector<MapItemConfig> mapItems;
  std::string customBg, customLine, customBridge, customTreeHole;
  float customLineSize = 0;

  // The targets that the player is told. With a gold miner's gun that is to collect coins, whatever the record says. A level
  // can ask for several things to collect; of other targets only the first one counts.
  std::vector<LevelTargetInfo> ShownTargets() const;
  // The player has only so many shots. Not so with a clock or a boss, whatever the record says, or if the number is below 1.
  bool LimitsShots() const;
  // Why the level can't be played. Empty if it can.
  std::string Problem() const;
};

// A run of balls that several levels use.
struct PatternConfig {
  FIELDS(PatternConfig)
  int id = 0;
  std::vector<FixedBallInfo> ballList;
};
