// PaidHelp.h: what the player has paid for in the running level, and what has not helped him yet: a bomb that lies in the gun, a
// clock before the next shot, coins for going on after a loss. It stands in the save from the payment on, so that it comes back
// once, however the level ends, and also when the game does:
//
//   PaidHelp::I->Use();        // a shot
//   PaidHelp::I->GiveBack();   // the level was lost or left without one
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

enum class BoosterType : int;
NAMES(BoosterType)

class PaidHelp : public SingletonMono<PaidHelp>, public ISaveData {
  FIELDS(PaidHelp)
  struct SaveData {
    FIELDS(SaveData)
    std::vector<BoosterType> boosters;  // from the stock
    int coins = 0;                      // for going on
  } saveData;
  static inline constinit Event<> OnWentOn;  // his coins have helped: he plays on, so the loss before them counts no more

  void Add(BoosterType type);
  void AddCoins(int amount);
  // All of it has helped.
  void Use();
  // A hammer, dynamite or a win has come before the next shot: a bomb still lies in the gun.
  void UseWithoutShot();
  // Boosters that a win has overtaken.
  void GiveBackBoosters();
  // A clock has helped by now.
  void GiveBack();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  void Keep(const SaveData& left);
};
