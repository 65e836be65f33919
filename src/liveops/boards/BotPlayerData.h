// BotPlayerData.h: an entry of a ranking: the player, or an opponent whom the game makes up. Also rows of tables that say
// which opponents play and what each rank wins.
//
// Most events let their opponents score by EventBots. The rules here are those of the "score" configurations, by which some
// opponents follow the player's pace.
#pragma once
#include "config/LiveOpsEnums.h"
#include "liveops/tables/EventItemInfo.h"

enum class eChestType : int;
enum class eLeagueType : int;

// How an opponent scores: A at a pace of its own, B by the player's pace.
ENUM(eBotLevelType, Fake = -1, Player, A1, A2, A3, A4, A5, A6, A7, B1 = 101, B2)

// How one kind of opponents scores. Each range holds its lowest and its highest value.
struct BotScoreConfig {
  FIELDS(BotScoreConfig)
  eBotLevelType Bot = eBotLevelType::Player;
  Int2 StartPts, IncreasePtsActive;
  Vec2 MultiplyPtsLow, MultiplyPtsHigh;  // Parts of the player's pace: for opponents behind the player, and ahead.
  int FrequencyActive = 0;               // Seconds between two steps while the game runs.
  Int2 IncreasePtsOffline;
  int FrequencyOffline = 0;              // Seconds between two steps while the game is closed.
};

struct BotPlayerData {
  FIELDS(BotPlayerData)
  int Rank = 0;  // From 1 on.
  std::string Name;
  int AvatarId = 0, FrameId = 0;
  int64_t LastTimeUpdate = 0;  // When the score was last brought up to date, by TimeOnline::Stopwatch.
  int Score = 0, OldScore = 0;
  eMultiBonusScore MultiBonusScore = eMultiBonusScore::x1;
  std::string Team;
  int FlagId = 0, Id = 0;
  int LevelBot = 0;  // 0 for the player. An opponent has an eBotLevelType, or the level that EventBots has given.

  bool IsPlayer() const { return LevelBot == 0; }
  bool IsFake() const { return LevelBot < 0; }
  eBotLevelType LevelBotType() const { return eBotLevelType(LevelBot); }

  void SetPlayerLooks();       // Takes over the player's present name and picture.
  void PlusMultiBonusScore();  // Goes on to the next step of 1, 2, 4, 6, 10.
  void SetLevelBot(const std::vector<float>& percentList);
  // Scores for all whole periods until `now`. If the window is over, `now` is its end.
  void CalculateBotScoreOffline(const BotScoreConfig& scoreConfig, int64_t now);
  void CalculateBotScoreOffline(const BotScoreConfig& scoreConfig);
  // Scores for one step while the game runs. `playerVelocity` is the player's pace, in points for each step.
  void CalculateBotScoreOnline(const BotScoreConfig& scoreConfig, int playerRank, float playerVelocity);
  BotPlayerData Clone() const;  // Without a multiplied score.
};

namespace EventBotRuleConfig {
// The kinds of opponents, in the order in which tables give their percentages.
constexpr eBotLevelType BOT_LEVEL_LIST[] = {eBotLevelType::A1, eBotLevelType::B1, eBotLevelType::B2};
constexpr eBotLevelType BOT_TYPE_A_LIST[] = {eBotLevelType::A1};
constexpr eBotLevelType BOT_TYPE_B_LIST[] = {eBotLevelType::B1, eBotLevelType::B2};
constexpr int MAX_PLAYER_AMOUNT_DEFAULT = 100, BOT_AMOUNT_DEFAULT = 99;
constexpr int BOT_AMOUNT_DUCK_RACE = 4, BOT_AMOUNT_WEEKLY_CONTEST = 9, BOT_AMOUNT_GOLDEN_CROWN = 3;
constexpr int BOT_AMOUNT_CHECK_TYPE_B = 2, BOT_AMOUNT_GOLDEN_CROWN_CHECK_TYPE_B = 1;
constexpr float AVATAR_BOT_DEFAULT_PERCENT = 80, FRAME_BOT_DEFAULT_PERCENT = 80;
constexpr int FREQUENCY_ACTIVE_DEFAULT = 150;
}  // namespace EventBotRuleConfig

// ---- Which opponents play

struct BaseLevelBot {
  FIELDS(BaseLevelBot)
  Vec2 NameGuestBot;                       // Percent of opponents with a guest's name, and without.
  std::vector<float> LevelBot, LevelBot2;  // Percent of each kind.
};
struct BaseLevelBotType2 {
  FIELDS(BaseLevelBotType2)
  Vec2 NameGuestBot;
  std::vector<float> LevelBot;
  int userLevel = 0;  // The row is for players from this level on.
};

// A range of ranks. Tables have it in one column, saved records in two fields. Against their names, rankTo is the first
// rank and rankFrom the last one.
template <class T>
struct WithRanks : T {
  Int2 rank;
  int rankTo = 0, rankFrom = 0;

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

// ---- What each rank wins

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
