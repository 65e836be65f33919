// PaidHelp.h: what the player has paid for in the running level, but had no use of yet: a bomb that lies in the gun, a clock
// that waits for the next shot, a hammer or dynamite that has struck nothing yet, coins for going on after a loss. It is saved
// from the payment on. If the level or the game ends before it has helped, the player gets it back, and only once. A clock
// comes back only if the level is won.
//
//   PaidHelp::I->Use();        // The player has shot, so nearly everything has helped.
//   PaidHelp::I->GiveBack();   // The level was lost or left before a shot.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

enum class BoosterType : int;
NAMES(BoosterType)

class PaidHelp : public SingletonMono<PaidHelp>, public ISaveData {
  FIELDS(PaidHelp)
  struct SaveData {
    FIELDS(SaveData)
    std::vector<BoosterType> boosters;  // taken from the player's stock
    int coins = 0;                      // paid for going on after a loss
  } saveData;
  // The coins have helped: the player plays on, and the loss before them doesn't count any more.
  static inline constinit Event<> OnWentOn;

  // The caller has just taken the booster or the coins from the player.
  void Add(BoosterType type);
  void AddCoins(int amount);
  // The player has shot: everything has helped, except a hammer or dynamite that is still on its way.
  void Use();
  // The player's hammer or dynamite has struck something, and has helped. So have coins and clocks, but a bomb still lies in the
  // gun. To be called at each blow; only the first one changes anything.
  void UseByStrike(BoosterType type);
  // The player has won, or holds out under a clock: the same without a blow.
  void UseWithoutShot();
  // The player's hammer or dynamite has done its work and struck nothing: it comes back. If it has struck, nothing happens.
  void GiveBackUnused(BoosterType type);
  // The level is won: boosters that were not needed any more come back.
  void GiveBackBoosters();
  // The level is lost or left: boosters and coins come back, except clocks, which have helped by then.
  void GiveBack();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  void KeepOnly(const SaveData& unused);
  static void Return(BoosterType type);
};
