// CardPacks.h: when packs of cards are opened. The packs of the player wait in CollectionManager. They are opened one after another,
// each in a CollectionOpenPackPopup, as soon as other shows of rewards have ended.
#pragma once
#include "engine/routines/Routine.h"

struct PrimitiveRewardInfo;

namespace CardPacks {
// Opens the waiting packs. `onEnd` comes once, even if there are none.
void ShowWaiting(Action<> onEnd = {});
// Opens the packs that are among these rewards. RewardTurns runs this at the end of a show that has listed the rewards.
Routine CROpenListed(std::vector<PrimitiveRewardInfo> rewards);
// Lets the home screen open packs that still wait.
void HandInStep();
}  // namespace CardPacks
