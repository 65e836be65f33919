// HomeTurn.h: whose turn it is to open a screen at home by itself.
//
// A day greets with its bonus, the wheel, what an event owes, and one offer; and with an invitation where there is no offer, or none has
// come today or yesterday: who plays one level a day has no other turn for it. After a level one screen opens: that with the most to claim.
// The others wait behind their buttons, which tell by a red mark, and for the next level. So a step forgets nothing before it is shown. One
// invitation comes a day, however much is claimed: else events would pass without a word. Lessons that can't come later are no reason to
// put off anything: they come besides.
#pragma once
#include "menus/main/HomeStep.h"

namespace HomeTurn {
constexpr int NOW = 10 * HomeStep::URGENT;  // the priority of lessons, and of whatever else can't be shown later

HomeStep& StepOf(eHomeStep step);
bool OpensEvent(eHomeStep step);  // the others show no screen, or sell something
// It has something to show, and nothing has opened since the last level.
bool MayOpen(eHomeStep step);
bool IsIts(eHomeStep step);  // and none of the later ones has more
// What has to come before his next level, also when he is in a hurry: until he has seen it, his wins count for none.
eHomeStep ComesFirst();
// For a step that has more to do than to open a screen: may it open one that is worth so much, too? Then it does so now.
bool Take(eHomeStep step, int priority);
void Note(int priority);  // an event's screen has opened, which was worth so much
// A level begins, or a new day, or he is back after a while: what comes next may open a screen again.
void BeginVisit();
// Today or yesterday.
bool HasInvitedLately();
// Has any step more to bring than an invitation?
bool IsOwed();
// After a level, too? Who has seen something there, or will, is offered nothing.
bool MayOffer(bool isStart);
}  // namespace HomeTurn
