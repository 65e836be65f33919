// PrimitiveRewardInfo.h: one reward, such as 50 coins or two hammers. Chests, the daily bonus, offers, events and mail all
// give the player lists of these.
//
//   const std::vector<PrimitiveRewardInfo> rewards = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 50)};
//   PrimitiveRewardInfo::ClaimAll(rewards, eTLocationType::progression, eTEarnLocation::level_chest);
//
// Where a show follows, GivenRewards::Give does the same, and holds back the coins until they have landed.
#pragma once
#include "config/rewards/RewardTypes.h"

enum class eTEarnLocation : int;
enum class eTLocationType : int;

struct PrimitiveRewardInfo {
  FIELDS(PrimitiveRewardInfo)
  ePrimitiveRewardType Type{};
  int Amount = 0;  // For a gun or a card this is its number instead: see HasNumber.
  ePrimitiveRewardAddType AddType = ePrimitiveRewardAddType::Item;
  std::optional<ePrimitiveRewardType> SecondRewardType;  // The player gets the same amount of this, too.

  PrimitiveRewardInfo() = default;
  explicit PrimitiveRewardInfo(ePrimitiveRewardType type, int amount = 1,
                               ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item)
      : Type(type), Amount(amount), AddType(addType) {}
  static PrimitiveRewardInfo Gun(int index);
  static PrimitiveRewardInfo Card(int id);

  // False if the player would get nothing: only a newer version of the game may know this kind, or no album has the card any
  // more.
  bool GivesAnything() const;
  static bool GiveAnything(const std::vector<PrimitiveRewardInfo>& rewards);

  // Gives exactly this reward to the player, even if ClaimAll would pay it in coins. Chests, avatars and frames can't be given in
  // this way.
  void Claim(eTLocationType locationType, eTEarnLocation reason) const;
  // Gives a whole list to the player, as CheckListConvertToCoin turns it. Packs of cards can be opened later. Call this in the
  // same frame in which the record notes that the list was given, and before anything is shown.
  static void ClaimAll(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);
  // "1,234" or "1d2h".
  std::string GetAmountText() const;

  // Some rewards are paid in coins: a booster that the player hasn't unlocked yet, a gun that the player has already, and a card
  // if all open albums are full. For all others the answer is the reward itself. `isHasToCoin` says which.
  // Ask this before the reward is given: afterwards the player has the gun.
  static PrimitiveRewardInfo ConvertToCoin(const PrimitiveRewardInfo& data);
  static PrimitiveRewardInfo ConvertToCoin(const PrimitiveRewardInfo& data, bool& isHasToCoin);
  // The same for each reward of a list. Such coins join earlier ones of the list, and a second reward that is no booster is still
  // given. Left out are cards that no album has any more, and kinds of rewards that only a newer version of the game knows.
  static std::vector<PrimitiveRewardInfo> CheckListConvertToCoin(const std::vector<PrimitiveRewardInfo>& listData);

 private:
  void HandleRewardBooster(BoosterType boosterType, eTLocationType locationType, eTEarnLocation reason) const;
  void HandleDoubleFestival(eTLocationType locationType, eTEarnLocation reason) const;
  void GivePacks(eTLocationType locationType, eTEarnLocation reason) const;
  void GiveSingleThing(eTEarnLocation reason) const;  // a gun or a card
  void ClaimSecondReward(eTLocationType locationType, eTEarnLocation reason) const;
};

struct PrimitiveRewardSpriteInfo {
  FIELDS(PrimitiveRewardSpriteInfo)
  ePrimitiveRewardType type{-1};  // none
  Res<class Sprite> sprite;
};
