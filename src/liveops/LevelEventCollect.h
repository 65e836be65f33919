// LevelEventCollect.h: counts what the running level gathers for events, such as burst balls of a color. The events'
// managers take it over when the player has won the newest level. If the player loses or leaves the level, it is lost.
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
inline Map<eDynamicEventType, int> CollectInfo;  // What the level has gathered for each event.

// Begins to count burst balls and bombs for events that gather them. Events add what the win itself brings in their
// OnPreWin.
void Init();
// The ball that festivals and quests gather, by the name in their tables: "Red", "Pink", "Laser". None if the name is
// unknown.
BallStyle BallOf(std::string_view kind);
// True in the player's newest level, in normal play. No other level gathers anything.
bool CanCollect();
// Would a win count for the event now? Without a network it does so for some events, and for those for which the level has
// gathered something.
bool CountsWins(const BaseDynamicEvent& event);
inline int GetCollectAmount(eDynamicEventType type) { return CollectInfo.Get(type); }
void AddCollect(eDynamicEventType type, int amount);
void SetCollect(eDynamicEventType type, int amount);
void MultiplyCollect(eDynamicEventType type, int multiply);
void ClearCollectInfo();

// ---- What the player would lose by leaving the level
// Things that only the win would have brought don't count as a loss.
bool HasCollectInCurrentGameplay();
bool IsFestivalFullInCurrentGameplay();
// Would any event lose this?
bool WouldLose(eLevelLoss loss);
// The text that warns the player who leaves a duel.
std::string DuelWords();
// What events have at stake in the level, and its coins, the most important first. After a win (`isWon`), what the win has
// brought. That may include a hammer for the town, but a hammer alone isn't shown.
std::vector<LevelStake> GetStakes(bool isWon);
// An event has begun or ended, or the network has come or gone. Whoever shows stakes must ask for them again.
inline constinit Event<> OnStakesChanged;
}  // namespace LevelEventCollect
