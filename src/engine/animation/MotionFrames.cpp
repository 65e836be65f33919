/*
 * Keeps the players that have something to play and moves them once in the phase for clips; those
 * started since then are moved again after routines and late updates.
 */
#include "engine/animation/MotionFrames.h"

#include "engine/animation/MotionPlayer.h"
#include "engine/core/Engine.h"

namespace {
std::vector<Ref<MotionPlayer>> players;      // all that have something to play
std::vector<Ref<MotionPlayer>> justStarted;  // since the last step

void MoveAll() {
  justStarted.clear();
  const size_t count = players.size();  // What is started meanwhile waits for MoveJustStarted.
  // By index, since a move may add players and so shift the memory of the list.
  for (size_t i = 0; i < count; i++)
    if (MotionPlayer* player = players[i]) player->MoveInFrame();
  std::erase_if(players, [](const Ref<MotionPlayer>& player) {
    if (!player) return true;
    player->isMovedInFrames = player->IsAnythingRunning();
    return !player->isMovedInFrames;
  });
}

void MoveJustStarted() {
  // Taken out first: what these moves start goes into the emptied list and waits for a later step.
  const std::vector<Ref<MotionPlayer>> started = std::move(justStarted);
  justStarted.clear();
  for (const Ref<MotionPlayer>& player : started)
    if (player) player->MoveInFrame();
}

constexpr int AFTER_ALL_LATE_UPDATES = 5;
Engine::Step moveAllClips(ePhase::Clips, &MoveAll);
Engine::Step moveClipsOfRoutines(ePhase::Routines, &MoveJustStarted);
Engine::Step moveClipsOfLateUpdates(ePhase::LateUpdate, &MoveJustStarted, AFTER_ALL_LATE_UPDATES);
}  // namespace

void MotionFrames::Add(MotionPlayer* player) {
  // The flag says whether the player is listed already, so it isn't moved twice by MoveAll.
  if (!player->isMovedInFrames) players.push_back(player);
  player->isMovedInFrames = true;
  justStarted.push_back(player);
}
