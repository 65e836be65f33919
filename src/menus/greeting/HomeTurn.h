// HomeTurn.h: decides which screen of an event may open by itself when the player comes home. Of all that have something to
// show, one gets the turn. The others wait behind the home's buttons, which carry a red mark.
//
// - After a level one screen opens: the one with the highest priority, that is with the most prizes to claim
//   (HomeStep::priority).
// - The first greeting of a day is longer: it ends with one offer. Mere invitations to events then wait for the first level,
//   unless there is no offer, or the player was invited neither today nor yesterday. (Somebody who plays one level a day
//   would never see one.)
// - One invitation a day may open. Prizes that have opened don't count as one, else events would pass without a word. The event
//   that hasn't invited for the longest time comes first.
// - What can't be shown later has the priority NOW. It opens besides all this and takes nobody's turn.
// - So does a LESSON, but only one each time the player comes home: several may be overdue after many levels without a visit.
//
// A step forgets nothing before it has really been shown, because it may have to wait for many levels.
#pragma once
#include "menus/greeting/HomeStep.h"

enum class eGreeting : int {
  FirstOfDay,  // since the game was started or the day began, and before any level
  Later,
};

namespace HomeTurn {
constexpr int NOW = 10 * HomeStep::URGENT;
constexpr int LESSON = NOW + 1;  // explains something that has opened

// Does this step open a screen for which it needs the turn? (Offers and gifts have other rules.)
bool NeedsTurn(eHomeStep step);
// Has the step something to show, and has no other screen taken the turn since the last level?
bool MayOpen(eHomeStep step);
// The same, and no later step has a higher priority, nor must this one wait for the first level of the day.
bool HasTurn(eHomeStep step, eGreeting greeting);
// A step that the player must see before the next level, even in a hurry, because wins count for nothing until then.
std::optional<eHomeStep> BeforeNextLevel();

// The screen of this step has opened, or the popup with all gifts. This was its priority.
void NoteOpened(eHomeStep step, int priority);
// For a step that does other things, too: takes the turn for a screen with this priority. False if another step is to have
// it.
[[nodiscard]] bool Take(eHomeStep step, int priority);
// The turn is free again: a level begins, a new day has come, or the player is back after a while.
void BeginVisit();

// Does a prize wait that is worth a greeting of its own?
bool IsPrizeWaiting();
// May the popup with all gifts open now? `priority` is the highest one among them.
bool MayGive(int priority, eGreeting greeting);
// May an offer open now? Not if an event's screen has opened or is still to open. In the first greeting of a day only a
// prize that is still to come keeps it away.
bool MayOffer(eGreeting greeting);
}  // namespace HomeTurn
