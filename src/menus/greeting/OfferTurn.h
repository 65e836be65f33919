// OfferTurn.h: decides which offer may open without being asked for: one a day at home, one a day around levels (before or
// after one), and never two before the next level begins.
//
// At home these rules choose, one after another, until one offer is left:
//
//   1. The club's weekly invitation (FIRST) comes before a popup that the player hasn't seen in its present window (NEW),
//      and that before one that was seen (SEEN).
//   2. Then the offer comes that the player hasn't been shown for the longest time.
//   3. Then the one that ends soonest. Between two offers by rules (DynamicLiveOpsManager.h) their DisplayOrder decides
//      instead.
//   4. Then the order of the steps in HomeStep.h.
//
// The same offer never greets on two days in a row.
#pragma once
enum class eDynamicEventType : int;
enum class eHomeStep : int;

namespace OfferTurn {
constexpr int GREETS_FROM = 20;       // Players who have won fewer levels are offered nothing unasked.
enum : int { SEEN = 1, NEW, FIRST };  // What HomeStep::priority returns for offers; 0 if there is nothing to sell now.

// ---- At home
// Before Choose, once in each pass: the rules of the live-ops manager are asked anew.
void BeginPass();
// The offer that may greet now; Count if none may.
eHomeStep Choose();
void NoteGreeting(eDynamicEventType offer);
bool HasGreetedToday();
// Is the offer running, for a player who may be offered things?
bool IsOn(eDynamicEventType offer);
// The priority of most offers: they greet once in each window.
int OnceInAWindow(eDynamicEventType offer);

// ---- Around levels: all kinds of offers together come once a day
// Takes the turn for this offer. False if it may not come now.
bool TakeAtLevel(eDynamicEventType offer);
bool MayTakeAtLevel(eDynamicEventType offer);
// The player has bought it: neither this offer nor another one comes around levels again today.
void NoteBought(eDynamicEventType offer);
// Was this offer shown unasked today? HasComeLately: today or yesterday?
bool HasComeToday(eDynamicEventType offer);
bool HasComeLately(eDynamicEventType offer);

// ---- The turn between two levels: taken until the next level begins or the day ends, also if the game starts anew meanwhile
void Take();
bool IsTaken();
void BeginLevel();
}  // namespace OfferTurn
