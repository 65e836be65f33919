/*
 * Gives points to the made-up players of a ranking, for time that passed with the game closed or
 * running. LevelBot steers this: SetLevelBot draws it, values from 1 to 100 score from fixed
 * ranges, higher ones by the player's pace, and entries below 1 gain nothing. Both ways of scoring
 * move LastTimeUpdate on, so that the same time isn't paid twice. Rank is only read here, so
 * callers must sort again after scores change.
 */
#include "liveops/BotPlayerData.h"

#include "config/ChestConfig.h"
#include "engine/core/Random.h"
#include "framework/util/GameHelper.h"
#include "liveops/EventArtConfigs.h"
#include "online/transport/TimeOnline.h"
#include "player/GameDataProfile.h"

ENUM_NAMES(eBotLevelType)
FIELDS_OF(BotScoreConfig, Bot, StartPts, IncreasePtsActive, MultiplyPtsLow, MultiplyPtsHigh, FrequencyActive, IncreasePtsOffline,
          FrequencyOffline)
FIELDS_OF(BotPlayerData, Rank, Name, AvatarId, FrameId, LastTimeUpdate, Score, OldScore, MultiBonusScore, Team, FlagId, Id,
          LevelBot)
FIELDS_OF(BaseLevelBot, NameGuestBot, LevelBot, LevelBot2)
FIELDS_OF(BaseLevelBotType2, NameGuestBot, LevelBot, userLevel)
FIELDS_OF(BaseLevelBotRank, userLevel, rank, rankTo, rankFrom)
FIELDS_OF(BaseBoxConfig, chestType)
FIELDS_OF(BaseBoxWithLeagueConfig, leagueType)
FIELDS_OF(BaseBoxWithRankConfig, rank, rankTo, rankFrom)
FIELDS_OF(BaseBoxWithLeagueAndRankConfig, leagueType, rank, rankTo, rankFrom)

// Both ends included.
static int Draw(Int2 range) { return Random::Game().Range(range.x, range.y + 1); }
// Halves go to the even neighbour.
static int Draw(Vec2 range, float pace) { return int(std::nearbyint(Random::Game().Range(range.x * pace, range.y * pace))); }

void BotPlayerData::SetPlayerLooks() {
  Name = GameDataProfile::I->UserName();
  AvatarId = GameDataProfile::I->AvatarId();
}

void BotPlayerData::PlusMultiBonusScore() {
  constexpr eMultiBonusScore listMultiBonusScore[] = {eMultiBonusScore::x1, eMultiBonusScore::x2, eMultiBonusScore::x4,
                                                      eMultiBonusScore::x6, eMultiBonusScore::x10};
  // The last step, x10, and a value that isn't in the list both stay as they are, since neither
  // has a next step to read.
  auto step = std::find(std::begin(listMultiBonusScore), std::end(listMultiBonusScore), MultiBonusScore);
  if (step < std::end(listMultiBonusScore) - 1) MultiBonusScore = step[1];
}

void BotPlayerData::SetLevelBot(const std::vector<float>& percentList) {
  int place = percentList.empty() ? 0 : GameHelper::GetRandomIndexBasedOnPercent(percentList);
  // Places 0, 1 and 2 give A1, B1 and B2. An empty list or a place outside these gives A1, so a
  // drawn entry can't end up as 0, which would make it the player's.
  bool known = place >= 0 && place < int(std::size(EventBotRuleConfig::BOT_LEVEL_LIST));
  LevelBot = int(known ? EventBotRuleConfig::BOT_LEVEL_LIST[place] : eBotLevelType::A1);
}

void BotPlayerData::CalculateBotScoreOffline(const BotScoreConfig& scoreConfig) {
  CalculateBotScoreOffline(scoreConfig, TimeOnline::Stopwatch());
}

void BotPlayerData::CalculateBotScoreOffline(const BotScoreConfig& scoreConfig, int64_t now) {
  if (LevelBot < 1 || scoreConfig.FrequencyOffline <= 0) return;
  int64_t elapsed = now - LastTimeUpdate;
  if (elapsed < scoreConfig.FrequencyOffline) return;  // also where a clock was set back: no time counts twice
  int periods = int(std::min<int64_t>(elapsed / scoreConfig.FrequencyOffline, 100000));
  // One draw covers the whole pause. With periods of 600 seconds, 1500 seconds elapsed and 1 to 3
  // points a period, 2 periods give 2 to 6 points, and the last update is set to 300 seconds ago.
  Score += std::max(0, Draw({scoreConfig.IncreasePtsOffline.x * periods, scoreConfig.IncreasePtsOffline.y * periods}));
  LastTimeUpdate = now - elapsed % scoreConfig.FrequencyOffline;  // the begun period goes on
}

void BotPlayerData::CalculateBotScoreOnline(const BotScoreConfig& scoreConfig, int playerRank, float playerVelocity) {
  if (LevelBot < 1) return;
  // Kinds up to 100 ignore the player's pace. Of the others, those behind him gain at least 1
  // point a step, while those ahead may gain none.
  if (LevelBot <= 100) Score += std::max(0, Draw(scoreConfig.IncreasePtsActive));
  else if (playerVelocity <= 0) Score += Draw({0, 1});
  else if (Rank < playerRank) Score += std::max(0, Draw(scoreConfig.MultiplyPtsHigh, playerVelocity));
  else Score += std::max(1, Draw(scoreConfig.MultiplyPtsLow, playerVelocity));
  LastTimeUpdate = TimeOnline::Stopwatch();
}

BotPlayerData BotPlayerData::Clone() const {
  BotPlayerData copy = *this;
  copy.MultiBonusScore = eMultiBonusScore::x1;
  return copy;
}
