// LevelBoosters.h: the boosters that are used in a level, from the touch of their button until their work is done.
//
//   booster     once it is chosen by UseBooster                    and then
//   hammer      waits for a touch of the level                     strikes there
//   dynamite    waits for its light, ProcessBooster                burns, and takes the last half of each chain
//   clock       holds all chains for CLOCK_TIME
//   bomb        lies in the gun                                    is shot
//
// What waits costs nothing yet, and can be put away. In matches boosters hold up nobody. Which one is at work, and how far it is,
// all may ask: BoosterAtWork.h.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/session/BoosterAtWork.h"

class BaseGun;

class LevelBoosters : public SingletonMono<LevelBoosters> {
  FIELDS(LevelBoosters)
  static constexpr float CLOCK_TIME = 6;  // seconds that a clock holds the chains

  void Begin(int level);                 // nothing remains of the level before
  bool Accepts(BoosterType type) const;  // now, from the bar
  void UseBooster(BoosterType type);
  void ProcessBooster();                 // the dynamite that lies there is lit
  void CancelBooster();
  void PutAimedAway();                   // what waits for a place or a light; what is at work goes on
  void SaveBooster(BoosterType type);    // takes one from the stock; they are free on the level that brings them
  void ActiveHammer(Vec3 place, bool isBot);
  void PutBombGunAway();                 // the one that shoots a miner's bombs
  void BotUseBooster(BoosterType type, BaseGun* gun);

  // Until another one has done its work, or the gun is back. One that is still to be aimed or lit is not at work.
  bool HasToWait(BoosterType type) const;
  bool IsUsingBooster() const;             // any, from its choice on
  BoosterType currentBoosterType() const;  // the hammer or dynamite that CancelBooster would end
  static bool IsHammerAimed() { return BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Aimed); }  // the next touch is its own
  static bool IsAiming() { return IsHammerAimed() || BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Aimed); }
  static bool IsUseHammer() { return IsHammerAimed() || BoosterAtWork::Is(BoosterType::Hammer, eBoosterStep::Working); }
  static bool IsTNTActivation() { return BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Working); }
  static bool IsClockBoosterActive();  // of either side: it holds all chains
  static bool IsClockRunning();  // its time stands still while another booster holds the chains, or the level is stopped

  // ---- The counter that matches fill: a full one gives a bomb for nothing
  bool isBombUnlocked = false;
  float BombActivationCounter() const { return bombActivationCounter; }
  void AddBombActivationCounter(float points);
  void SetBombActivationCounter(float points);

  void OnEnable() override;

 private:
  void LoadBomb();
  Routine ActiveClockBooster(bool isBot);
  Routine ActiveHammerBooster(bool isBot);
  Routine CRProcessDrillBooster(bool isBot);

  struct {
    BoosterAtWork aimed;
    LevelStop boosters, shots;  // none in a match
  } dynamite;  // that waits for its light
  RoutineHandle hammer;  // the player's
  float bombActivationCounter = 0;
};
