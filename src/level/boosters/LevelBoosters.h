// LevelBoosters.h: the boosters of a running level, from the player's choice until their work is done. In a match the computer
// uses them, too. This class decides whether a booster can be used now, and takes it from the player's stock. What it then
// does, its own class tells:
//
//   booster     after UseBooster                                       class
//   Hammer      waits for a touch, and strikes there                   HammerBooster.h
//   TNT         a fuse lies on each path, and waits for ProcessBooster DynamiteBooster.h
//   Clock       holds the chains for CLOCK_TIME                        ClockBooster.h
//   ColorBomb   lies in the gun, and is shot                           BombBooster.h
//
// A hammer that waits for a touch, or dynamite that waits to be lit, is called aimed. It has cost nothing yet, and can be put
// away. Outside of matches no other booster can be used while one of these two is aimed or works.
#pragma once
#include "framework/core/Singleton.h"
#include "level/boosters/BombBooster.h"
#include "level/boosters/BoosterAtWork.h"
#include "level/boosters/ClockBooster.h"
#include "level/boosters/DynamiteBooster.h"
#include "level/boosters/HammerBooster.h"

class BaseGun;

class LevelBoosters : public SingletonMono<LevelBoosters> {
  FIELDS(LevelBoosters)
  static constexpr float CLOCK_TIME = 6;  // seconds that a clock holds the chains
  BombBooster bomb{*this};

  // A level has been loaded. `level` is its index.
  void Begin(int level);

  // ---- What the player does
  // The player may use this booster now. While the player can't shoot, no booster is accepted either.
  bool Accepts(BoosterType type) const;
  // Not yet, but soon: another booster has to finish its work first, the hammer to fly back, or a miner to pull in the hook.
  bool HasToWait(BoosterType type) const;
  // Begins to use a booster, or does nothing if it isn't accepted.
  void UseBooster(BoosterType type);
  void ProcessBooster();  // lights the dynamite
  // Ends the booster that currentBoosterType() names.
  void CancelBooster();
  // Cancels a booster that is only aimed, but lets go on what works already.
  void PutAimedAway();
  // The hammer strikes at this place of the level. The player pays for it now; the computer, with `isBot`, doesn't.
  void ActiveHammer(Vec3 place, bool isBot);

  // ---- What a booster costs
  // Takes one from the player's stock, because it is used now. It is free on the level that introduces the booster, for
  // testers and in replays.
  static void SaveBooster(BoosterType type);
  // This level introduces the booster, so the player uses it there without paying.
  static bool IsIntroducedHere(BoosterType type);

  // ---- What the computer does in a match. It has no stock, so nothing is paid
  // Begins a clock, dynamite that burns at once, or a bomb in its gun. For a hammer the computer calls ActiveHammer.
  void BotUseBooster(BoosterType type, BaseGun* gun);

  // ---- What is in use. Without another word it is the player's
  bool IsUsingBooster() const;             // any of them, from its choice on; but not dynamite that lies in a match
  BoosterType currentBoosterType() const;  // the hammer or dynamite that CancelBooster would end, or None
  static bool IsHammerAimed() { return BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Aimed); }
  static bool IsAiming() { return IsHammerAimed() || BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Aimed); }
  static bool IsUseHammer() { return IsHammerAimed() || BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Working); }
  static bool IsTNTActivation() { return BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Working); }  // It burns.
  static bool IsClockBoosterActive();  // of either side, since a clock holds all chains
  // The seconds of a clock pass now. They don't while another booster holds the chains, or the level is stopped or lost.
  static bool IsClockRunning();

  // Tours call this by its name. That finds only methods of this class.
  void SetBombActivationCounter(float points) { bomb.SetBombActivationCounter(points); }

  void OnEnable() override;

 private:
  void EndAll();

  ClockBooster clock{*this};
  HammerBooster hammer{*this};
  DynamiteBooster dynamite{*this};
  const Map<BoosterType, LevelBooster*> boosters = {{BoosterType::Clock, &clock},
                                                    {BoosterType::ColorBomb, &bomb},
                                                    {BoosterType::Hammer, &hammer},
                                                    {BoosterType::TNT, &dynamite}};
};
