// TeamHeads.h: chooses who leads the teams that players have founded. Players call this member the captain.
#pragma once

namespace home {

class Transaction;
class World;

// Gives each founded team one of its players as a head. A head who hasn't played for three whole months, which is longer than
// any summer, hands the team on to somebody who has. Then a line in the team's chat names the new one.
void ChooseHeads(World& world, Transaction& change);

}  // namespace home
