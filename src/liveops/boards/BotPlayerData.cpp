// BotPlayerData.cpp: how opponents in a ranking score.
#include "liveops/boards/BotPlayerData.h"

#include "config/rewards/ChestConfig.h"
#include "engine/core/Random.h"
#include "framework/util/GameHelper.h"
#include "liveops/EventArtConfigs.h"
#include "player/GameDataProfile.h"
#include "services/server/TimeOnline.h"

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

static int DrawPoints(Int2 range) { return Random::Game().Range(range.x, range.y + 1); }
// Scales both ends by the pace before drawing, then rounds: a range of 0.5 to 1.5 at pace 4 draws
// between 2 and 6.
static int DrawPartOfPace(Vec2 range, float pace) {
  return int(std::nearbyint(Random::Game().Range(range.x * pace, range.y * pace)));
}

void BotPlayerData::SetPlayerLooks() {
  Name = GameDataProfile::I->SeenName();
  AvatarId = GameDataProfile::I->AvatarId();
}

// Climbs one step per call and stays at x10. None stays None, so an entry without a multiplier
// doesn't gain one here.
void BotPlayerData::PlusMultiBonusScore() {
  switch (MultiBonusScore) {
    case eMultiBonusScore::x1: MultiBonusScore = eMultiBonusScore::x2; break;
    case eMultiBonusScore::x2: MultiBonusScore = eMultiBonusScore::x4; break;
    case eMultiBonusScore::x4: MultiBonusScore = eMultiBonusScore::x6; break;
    case eMultiBonusScore::x6: MultiBonusScore = eMultiBonusScore::x10; break;
    case eMultiBonusScore::x10:
    case eMultiBonusScore::None: break;
  }
}

// The drawn index is a place in BOT_LEVEL_LIST, so the percentages must stand in that list's
// order. An empty list takes the first level; a place outside the list gives A1.
void BotPlayerData::SetLevelBot(const std::vector<float>& percentList) {
  int place = percentList.empty() ? 0 : GameHelper::GetRandomIndexBasedOnPercent(percentList);
  bool known = place >= 0 && place < int(std::size(EventBotRuleConfig::BOT_LEVEL_LIST));
  LevelBot = int(known ? EventBotRuleConfig::BOT_LEVEL_LIST[place] : eBotLevelType::A1);
}

void BotPlayerData::CalculateBotScoreOffline(const BotScoreConfig& scoreConfig) {
  CalculateBotScoreOffline(scoreConfig, TimeOnline::Stopwatch());
}

// Pays whole periods only. With a period of 600 and 1500 seconds elapsed, 2 periods count and
// LastTimeUpdate becomes now - 300, so the remaining 300 seconds count next time.
void BotPlayerData::CalculateBotScoreOffline(const BotScoreConfig& scoreConfig, int64_t now) {
  constexpr int64_t MOST_PERIODS = 100000;
  const int64_t secondsOfPeriod = scoreConfig.FrequencyOffline;
  if (LevelBot < 1 || secondsOfPeriod <= 0) return;
  const int64_t elapsed = now - LastTimeUpdate;
  // If a clock was set back, the opponent waits until it has caught up, so no time counts twice.
  if (elapsed < secondsOfPeriod) return;
  // The cap keeps the count within an int. Time beyond it is lost, since LastTimeUpdate still
  // moves past all elapsed periods.
  const int periods = int(std::min(elapsed / secondsOfPeriod, MOST_PERIODS));
  // One draw covers all periods: 3 to 5 points over 2 periods is a draw from 6 to 10.
  Score += std::max(0, DrawPoints({scoreConfig.IncreasePtsOffline.x * periods, scoreConfig.IncreasePtsOffline.y * periods}));
  LastTimeUpdate = now - elapsed % secondsOfPeriod;  // The period that has begun goes on.
}

// Levels below B1 score at their own pace; the others follow the player's. Behind or level with
// the player they gain at least 1 point, while those ahead may gain none. Rank must be up to date
// before the call, as it decides which range applies.
void BotPlayerData::CalculateBotScoreOnline(const BotScoreConfig& scoreConfig, int playerRank, float playerVelocity) {
  if (LevelBot < 1) return;
  const bool hasOwnPace = LevelBot < int(eBotLevelType::B1);
  const bool isAheadOfPlayer = Rank < playerRank;
  if (hasOwnPace) Score += std::max(0, DrawPoints(scoreConfig.IncreasePtsActive));
  else if (playerVelocity <= 0) Score += DrawPoints({0, 1});
  else if (isAheadOfPlayer) Score += std::max(0, DrawPartOfPace(scoreConfig.MultiplyPtsHigh, playerVelocity));
  else Score += std::max(1, DrawPartOfPace(scoreConfig.MultiplyPtsLow, playerVelocity));
  // Offline scoring counts from this moment, so time already played online isn't paid again.
  LastTimeUpdate = TimeOnline::Stopwatch();
}

// The copy starts at x1 whatever the multiplier was, even None; a plain copy would keep it.
BotPlayerData BotPlayerData::Clone() const {
  BotPlayerData copy = *this;
  copy.MultiBonusScore = eMultiBonusScore::x1;
  return copy;
}
