// BotPlayerData.h: one place of a ranking, the player's or that of a player whom the game makes up, and the rules by which those
// score; and the rows of tables that say who plays and what each rank wins.
#pragma once
#include "config/LiveOpsEnums.h"
#include "liveops/EventItemInfo.h"

enum class eChestType : int;
enum class eLeagueType : int;

// How well a made-up player does: A at a pace of his own, B by the player's.
ENUM(eBotLevelType, Fake = -1, Player, A1, A2, A3, A4, A5, A6, A7, B1 = 101, B2)

// How one kind of them scores. Ranges are from, to.
struct BotScoreConfig {
  FIELDS(BotScoreConfig)
  eBotLevelType Bot = eBotLevelType::Player;
  Int2 StartPts, IncreasePtsActive;
  Vec2 MultiplyPtsLow, MultiplyPtsHigh;  // of the player's pace, for those behind him and ahead of him
  int FrequencyActive = 0;               // seconds between two steps while the game runs
  Int2 IncreasePtsOffline;
  int FrequencyOffline = 0;              // and while it does not
};

struct BotPlayerData {
  FIELDS(BotPlayerData)
  int Rank = 0;  // from 1
  std::string Name;
  int AvatarId = 0, FrameId = 0;
  int64_t LastTimeUpdate = 0;  // on the player's clock
  int Score = 0, OldScore = 0;
  eMultiBonusScore MultiBonusScore = eMultiBonusScore::x1;
  std::string Team;
  int FlagId = 0, Id = 0;
  int LevelBot = 0;

  bool IsPlayer() const { return LevelBot == 0; }
  bool IsFake() const { return LevelBot < 0; }
  eBotLevelType LevelBotType() const { return eBotLevelType(LevelBot); }

  void SetPlayerLooks();  // his name and picture of now
  void PlusMultiBonusScore();  // the next step: 1, 2, 4, 6, 10
  void SetLevelBot(const std::vector<float>& percentList);
  // So many whole periods later. `now` is the end of the window when that has passed.
  void CalculateBotScoreOffline(const BotScoreConfig& scoreConfig, int64_t now);
  void CalculateBotScoreOffline(const BotScoreConfig& scoreConfig);
  // One step while the game runs.
  void CalculateBotScoreOnline(const BotScoreConfig& scoreConfig, int playerRank, float playerVelocity);
  BotPlayerData Clone() const;  // with an ordinary score
};

namespace EventBotRuleConfig {
constexpr eBotLevelType BOT_LEVEL_LIST[] = {eBotLevelType::A1, eBotLevelType::B1, eBotLevelType::B2};  // by place in percentages
constexpr eBotLevelType BOT_TYPE_A_LIST[] = {eBotLevelType::A1};
constexpr eBotLevelType BOT_TYPE_B_LIST[] = {eBotLevelType::B1, eBotLevelType::B2};
constexpr int MAX_PLAYER_AMOUNT_DEFAULT = 100, BOT_AMOUNT_DEFAULT = 99;
constexpr int BOT_AMOUNT_DUCK_RACE = 4, BOT_AMOUNT_WEEKLY_CONTEST = 9, BOT_AMOUNT_GOLDEN_CROWN = 3;
constexpr int BOT_AMOUNT_CHECK_TYPE_B = 2, BOT_AMOUNT_GOLDEN_CROWN_CHECK_TYPE_B = 1;
constexpr float AVATAR_BOT_DEFAULT_PERCENT = 80, FRAME_BOT_DEFAULT_PERCENT = 80;
constexpr int FREQUENCY_ACTIVE_DEFAULT = 150;
}  // namespace EventBotRuleConfig

// ---- Who plays

struct BaseLevelBot {
  FIELDS(BaseLevelBot)
  Vec2 NameGuestBot;                     // percent with a guest's name, and without
  std::vector<float> LevelBot, LevelBot2;  // percent of each kind
};
struct BaseLevelBotType2 {
  FIELDS(BaseLevelBotType2)
  Vec2 NameGuestBot;
  std::vector<float> LevelBot;
  int userLevel = 0;  // players from this level on
};

// A range of ranks. In tables it is one column, in records two fields.
template <class T>
struct WithRanks : T {
  Int2 rank;
  int rankTo = 0, rankFrom = 0;  // the first and the last one

  void SetData() {
    rankTo = rank.x;
    rankFrom = rank.y;
  }
  void UpdateData() { rank = {rankTo, rankFrom}; }
};
struct BaseLevelBotRank : WithRanks<BaseLevelBot> {
  FIELDS(BaseLevelBotRank)
  int userLevel = 0;
};

// ---- What they win

struct BaseBoxConfig : EventItemInfoWithReward {
  FIELDS(BaseBoxConfig)
  eChestType chestType = eChestType(-1);
};
struct BaseBoxWithLeagueConfig : BaseBoxConfig {
  FIELDS(BaseBoxWithLeagueConfig)
  eLeagueType leagueType = eLeagueType(0);
};
struct BaseBoxWithRankConfig : WithRanks<BaseBoxConfig> {
  FIELDS(BaseBoxWithRankConfig)
};
struct BaseBoxWithLeagueAndRankConfig : WithRanks<BaseBoxConfig> {
  FIELDS(BaseBoxWithLeagueAndRankConfig)
  eLeagueType leagueType = eLeagueType(0);
};
