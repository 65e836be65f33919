// OwedPrizes.h: prizes that an event gave without a tap of the player, since its last window still owed them when the next
// one began, or since the player went on before a show. The player owns them at once; this class keeps the list until the home
// shows it, also if the game is closed before. Offers show theirs by themselves: see TrackOffer.h.
#pragma once
#include "config/rewards/GivenRewards.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

struct HomeGift;
enum class eDynamicEventType : int;

class OwedPrizes : public ManualSingletonMono<OwedPrizes>, public ISaveData {
  FIELDS(OwedPrizes)
  struct SaveData {
    FIELDS(SaveData)
    std::vector<PrimitiveRewardInfo> rewards;
    std::vector<std::string> names;  // of the events that gave them, as terms
  };

  // The home shows these rewards as soon as it has time, together with all others that wait. `given` may be empty.
  void Add(eDynamicEventType event, const GivenRewards& given);
  // Decides whether the coin counter leaves out the coins of `given` until the home has shown them. It does so only while
  // the player is at home, or on the way there. Everywhere else the counter must show what the player can spend.
  static GivenRewards ForHome(GivenRewards given);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
  void Awake() override;

 private:
  static HomeGift TakeGift();
  static int GiftPriority();
  void OnStartPlayLevel();

  GivenRewards owed;                                                    // Not shown yet.
  std::vector<std::string> names;                                       // Terms with the names of the events that gave them.
  static inline std::vector<std::weak_ptr<CoinsOnTheWay>> hiddenCoins;  // Coins that the counter leaves out.
};
