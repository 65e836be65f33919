// ChallengeDay.cpp: draws the levels of a day, and opens them one after the other.
#include "events/challenge/ChallengeDay.h"

#include "engine/core/Random.h"

// Keeps a day's levels and their states in two lists that share positions. Begin empties both and
// Draw fills them. Win then moves the single UNLOCK one place on, which is where NextLevel finds
// the level to play.
ENUM_NAMES(CHALLENGELEVEL_STATE)
FIELDS_OF(ComboConfig, packName, levelList)

void ChallengeDay::Begin(DateTime today) {
  saveCurDay = today.Seconds();
  isClearMapChallenge = false;
  isCanClaimReward = canCounterPlay = true;
  levelIds.clear();
  levelStateList.clear();
}

bool ChallengeDay::Draw(const std::vector<ComboConfig>& sets) {
  // A set matches only with the same levels in the same order.
  const bool hasSet = std::ranges::count(sets, levelIds, &ComboConfig::levelList) > 0;
  if (sets.empty() || hasSet) return false;
  levelIds = Random::Game().Pick(sets).levelList;
  // Begin has emptied the states, so a new day goes on below. When a set of equal length replaces
  // today's, the states stay; another length starts them afresh.
  const bool hasBegunDay = levelStateList.size() == levelIds.size();
  if (hasBegunDay) return true;

  // The player's first day is blue, each later one red or yellow.
  if (!isFirstPlay) titleBannerType = Random::Game().Range(0, 2) == 1 ? eTitleBannerType::Red : eTitleBannerType::Yellow;
  isFirstPlay = false;
  levelStateList.assign(levelIds.size(), CHALLENGELEVEL_STATE::LOCK);
  levelStateList.at(0) = CHALLENGELEVEL_STATE::UNLOCK;
  return true;
}

int ChallengeDay::NextLevel() const {
  const auto next = std::ranges::find(levelStateList, CHALLENGELEVEL_STATE::UNLOCK);
  return next == levelStateList.end() ? -1 : int(next - levelStateList.begin());
}

CHALLENGELEVEL_STATE ChallengeDay::StateOf(int level) const {
  const bool isKnown = level >= 0 && level < int(levelStateList.size());
  return isKnown ? levelStateList[size_t(level)] : CHALLENGELEVEL_STATE::LOCK;
}

bool ChallengeDay::Win(int level) {
  levelStateList.at(size_t(level)) = CHALLENGELEVEL_STATE::CLEAR;
  const size_t next = size_t(level) + 1;
  // Of five levels, winning level 4 gives next = 5, so nothing is left to open.
  const bool wasLast = next >= levelStateList.size();
  if (!wasLast) levelStateList[next] = CHALLENGELEVEL_STATE::UNLOCK;
  return wasLast;
}

void ChallengeDay::CountPlay() {
  // Counts once a day, until Begin sets the flag again.
  if (canCounterPlay) counterPlay++;
  canCounterPlay = false;
}
