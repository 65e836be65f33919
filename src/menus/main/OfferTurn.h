// OfferTurn.h: which offer comes to the player unasked: one a day at home, one around levels, and never two before
// the next level begins.
//
// Whatever may greet at home hands in a step of the kind Offer; which one does so is decided here alone. First the club's weekly
// invitation. Then a popup that he hasn't seen in its present window; of several the offer that hasn't come to him for longest, over all
// windows; then the one that ends soonest; last the order of the steps. Of two by rules (DynamicLiveOpsManager.h) their DisplayOrder decides
// instead of their ends. None greets on two days in a row.
#pragma once
enum class eDynamicEventType : int;
enum class eHomeStep : int;

namespace OfferTurn {
constexpr int GREETS_FROM = 20;  // levels won: earlier nobody is offered anything unasked
enum : int { SEEN = 1, NEW, FIRST };  // the priorities of offers at home; 0 when there is nothing to sell now

// ---- At home
void BeginPass();  // in each pass the rules of the live-ops manager are asked once
eHomeStep Choose();  // Count when none may greet now
void NoteGreeting(eDynamicEventType offer);
bool HasGreetedToday();
// Is it on, for somebody who may be offered things?
bool IsOn(eDynamicEventType offer);
// The priority of most: once in each window.
int OnceInAWindow(eDynamicEventType offer);

// ---- Around levels: what belongs to one comes with it, one a day of all kinds together
bool TakeAtLevel(eDynamicEventType offer);  // false when the turn is taken
bool MayTakeAtLevel(eDynamicEventType offer);
bool HasComeToday(eDynamicEventType offer);
bool HasComeLately(eDynamicEventType offer);  // or yesterday: what could come on every day comes on every second one

// ---- Whose turn it was: taken until the next level begins, or the next day, also by who starts the game anew
void Take();
bool IsTaken();
void BeginLevel();
}  // namespace OfferTurn
