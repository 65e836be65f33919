// LevelBoosters.h: how the player uses boosters in a level, from their choice until their work is done. In a match the
// computer does, too. Only this class takes boosters from the player's stock.
//
//   booster             after UseBooster                 then
//   Hammer              waits for a touch                strikes there
//   TNT, the dynamite   a fuse lies on each path, and    burns, and destroys the balls on the last half of the path
//                       waits for ProcessBooster
//   Clock               holds the chains for CLOCK_TIME
//   ColorBomb           lies in the gun                  is shot: see BombBooster.h
//
// A hammer that waits for a touch, or dynamite that waits to be lit, has cost nothing yet, and CancelBooster puts it away.
// Outside of matches no other booster can be used while one of these two waits or works. See also BoosterAtWork.h.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/session/BombBooster.h"
#include "gameplay/session/BoosterAtWork.h"

class BaseGun;

class LevelBoosters : public SingletonMono<LevelBoosters>, public BombBooster {
  FIELDS(LevelBoosters)
  static constexpr float CLOCK_TIME = 6;  // seconds that a clock holds the chains

  // A level has been loaded. `level` is its index.
  void Begin(int level);

  // ---- What the player does
  // The player may use this booster now. While the player can't shoot, no booster is accepted either.
  bool Accepts(BoosterType type) const;
  // Not yet, but soon: another booster has to finish its work first, the hammer to fly back, or a miner to pull in the hook.
  bool HasToWait(BoosterType type) const;
  // Begins to use a booster, or does nothing if it isn't accepted.
  void UseBooster(BoosterType type);
  // Lights the dynamite.
  void ProcessBooster();
  // Ends the booster that currentBoosterType() names. What hasn't begun its work costs nothing.
  void CancelBooster();
  // Cancels a hammer or dynamite that still waits, but lets go on what works already.
  void PutAimedAway();
  // Takes one from the player's stock, because it is used now. It is free on the level that introduces the booster, for
  // testers and in replays.
  void SaveBooster(BoosterType type);
  // This level introduces the booster, so the player uses it there without paying.
  static bool IsIntroducedHere(BoosterType type);
  // The hammer strikes at this place of the level. The player pays for it now; the computer, with `isBot`, doesn't.
  void ActiveHammer(Vec3 place, bool isBot);

  // ---- What the computer does in a match. It has no stock, so nothing is paid
  // Begins a clock, dynamite that burns at once, or a bomb in its gun. For a hammer the computer calls ActiveHammer.
  void BotUseBooster(BoosterType type, BaseGun* gun);

  // ---- What is in use. Without another word it is the player's
  bool IsUsingBooster() const;             // any of them, from its choice on
  BoosterType currentBoosterType() const;  // the hammer or dynamite that CancelBooster would end, or None
  // It waits for a touch.
  static bool IsHammerAimed() { return BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Aimed); }
  static bool IsAiming() { return IsHammerAimed() || BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Aimed); }
  static bool IsUseHammer() { return IsHammerAimed() || BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Working); }
  static bool IsTNTActivation() { return BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Working); }  // It burns.
  static bool IsClockBoosterActive();  // of either side, since a clock holds all chains
  // The seconds of a clock pass now. They don't while another booster holds the chains, or the level is stopped.
  static bool IsClockRunning();

  // Tours call this by its name. That finds only methods of this class.
  void SetBombActivationCounter(float points) { BombBooster::SetBombActivationCounter(points); }

  void OnEnable() override;

 private:
  void LayDynamite();
  void PayForBomb() override { SaveBooster(BoosterType::ColorBomb); }
  Routine ActiveClockBooster(bool isBot);
  Routine ActiveHammerBooster();
  Routine CRProcessDrillBooster(bool isBot);  // The dynamite burns.

  // The player's dynamite, from its choice until it is lit. The two stops are empty in a match.
  struct {
    BoosterAtWork aimed;
    LevelStop boosters, shots;
  } unlitDynamite;
  RoutineHandle playersHammer;  // waits for the touch
};
