// HomeTurn.h: decides which screen of an event may open by itself when the player comes home. Of all that have something to
// show, one gets the turn. The others wait behind the home's buttons, which carry a red mark.
//
// - After a level one screen opens: the one with the highest priority, that is with the most prizes to claim
//   (HomeStep::priority).
// - The first greeting of a day is longer: it ends with one offer. Mere invitations to events then wait for the first level,
//   unless there is no offer, or the player was invited neither today nor yesterday. (Somebody who plays one level a day
//   would never see one.)
// - Once a day an invitation may open, however many prizes there are. Else events would pass without a word.
// - What can't be shown later, such as a lesson, has the priority NOW. It opens besides all this and takes nobody's turn.
//
// A step forgets nothing before it has really been shown, because it may have to wait for many levels.
#pragma once
#include "menus/main/HomeStep.h"

namespace HomeTurn {
constexpr int NOW = 10 * HomeStep::URGENT;

HomeStep& StepOf(eHomeStep step);
// Does this step open a screen for which it needs the turn? (Offers and gifts have other rules.)
bool NeedsTurn(eHomeStep step);
// Has the step something to show, and has no other screen taken the turn since the last level?
bool MayOpen(eHomeStep step);
// The same, and no later step has a higher priority.
bool HasTurn(eHomeStep step);
// A step that the player must see before the next level, even in a hurry, because wins count for nothing until then. Count
// if none.
eHomeStep BeforeNextLevel();

// An event's screen has opened, with this priority.
void NoteOpened(int priority);
// For a step that does other things, too: takes the turn for a screen with this priority. False if another step is to have
// it.
bool Take(eHomeStep step, int priority);
// The turn is free again: a level begins, a new day has come, or the player is back after a while.
void BeginVisit();

// Did an invitation open today or yesterday?
bool HasInvitedLately();
// Does a prize wait that is worth a pass of its own?
bool IsPrizeWaiting();
// May an offer follow in the first greeting of a day? Not if a prize is still to come after it.
bool MayOfferInFirstGreeting();
// May an offer come after a level? Not if an event's screen has opened or is still to open.
bool MayOfferAfterLevel();
}  // namespace HomeTurn
