// LevelEventCollect.h: what the level being played gathers for running events. Their managers take it when the newest level
// has been won; a level that is lost or left loses it.
//
//   LevelEventCollect::AddCollect(eDynamicEventType::Festival, 1);
#pragma once
#include <string_view>
#include <vector>

#include "config/LiveOpsEnums.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"

class BaseDynamicEvent;
enum class BallStyle : int;
enum class eLevelLoss : int;
struct LevelStake;

namespace LevelEventCollect {
inline Map<eDynamicEventType, int> CollectInfo;

// Counts burst balls, and bombs, for the events that gather them. What a win itself gives they add in their OnPreWin.
void Init();
// What festivals and quests of this kind gather, as their tables name it: "Red", "Pink", "Laser"; else None.
BallStyle BallOf(std::string_view kind);
// Only the newest level gathers, and only in normal play.
bool CanCollect();
// Would a win count for it now? Some events also take those without a network.
bool CountsWins(const BaseDynamicEvent& event);
inline int GetCollectAmount(eDynamicEventType type) { return CollectInfo.Get(type); }
void AddCollect(eDynamicEventType type, int amount);
void SetCollect(eDynamicEventType type, int amount);
void MultiplyCollect(eDynamicEventType type, int multiply);
void ClearCollectInfo();
// Would the player lose anything by leaving now? What only the win would have brought is nothing.
bool HasCollectInCurrentGameplay();
bool IsFestivalFullInCurrentGameplay();
// Would one of the events lose this, too?
bool WouldLose(eLevelLoss loss);
// The words for leaving a duel.
std::string DuelWords();
// What the level holds, the dearest first: for events, its coins, and what its win has brought besides. None when that is a
// hammer at most.
std::vector<LevelStake> GetStakes(bool isWon);
// An event has begun or ended, or the network has come or gone: whoever shows what is at stake asks again.
inline constinit Event<> OnStakesChanged;
}  // namespace LevelEventCollect
