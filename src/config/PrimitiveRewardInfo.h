// PrimitiveRewardInfo.h: one reward, such as 50 coins or two hammers. Chests, the daily bonus, offers, events and mail all
// give the player lists of these.
//
//   const std::vector<PrimitiveRewardInfo> rewards = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 50)};
//   PrimitiveRewardInfo::ClaimAll(rewards, eTLocationType::progression, eTEarnLocation::level_chest);
//
// Where a show follows, GivenRewards::Give does the same, and holds back the coins until they have landed.
#pragma once

enum class BoosterType : int;
enum class ECollectionPack : int;
enum class eChestType : int;
enum class ePrimitiveRewardType : int;
enum class eRewardType : int;
enum class eTEarnLocation : int;
enum class eTLocationType : int;

NAMES(ePrimitiveRewardType)

// What the amount counts: things, seconds in which a booster is free, or packs of cards.
ENUM(ePrimitiveRewardAddType, Item, Time, CollectionPack)

struct PrimitiveRewardInfo {
  FIELDS(PrimitiveRewardInfo)
  // An amount that gives nothing. If a designer has made a slip in one row of a prize, all rewards of the prize have this
  // amount, and the player gets the whole prize as soon as the table is mended.
  static constexpr int WITHHELD = -1;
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

  // False if the player would get nothing: the table may lack an amount, or no album has the card any more.
  bool GivesAnything() const;
  static bool GiveAnything(const std::vector<PrimitiveRewardInfo>& rewards);

  // Gives this reward to the player, except packs of cards, which need ClaimAll.
  // Avatars and frames can't be given in this way.
  void Claim(eTLocationType locationType, eTEarnLocation reason) const;
  // Gives a whole list to the player. Locked boosters are paid in coins, and packs of cards can be opened later. Call this in
  // the same frame in which the record notes that the list was given, and before anything is shown.
  static void ClaimAll(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);
  // "1,234" or "1d2h".
  std::string GetAmountText() const;

  // If the player hasn't unlocked this booster yet, the answer is its worth in coins. Otherwise it is the reward itself.
  // `isHasToCoin` says which.
  static PrimitiveRewardInfo ConvertToCoin(const PrimitiveRewardInfo& data);
  static PrimitiveRewardInfo ConvertToCoin(const PrimitiveRewardInfo& data, bool& isHasToCoin);
  // The same for each reward of a list. Coins that come about in this way are added to an earlier reward of coins, if the
  // list has one. Cards that no album has any more are left out.
  static std::vector<PrimitiveRewardInfo> CheckListConvertToCoin(const std::vector<PrimitiveRewardInfo>& listData);

 private:
  void HandleRewardBooster(BoosterType boosterType, eTLocationType locationType, eTEarnLocation reason) const;
  void HandleDoubleFestival(eTLocationType locationType, eTEarnLocation reason) const;
  void ClaimSecondReward(eTLocationType locationType, eTEarnLocation reason) const;
};

struct PrimitiveRewardSpriteInfo {
  FIELDS(PrimitiveRewardSpriteInfo)
  ePrimitiveRewardType type{-1};  // none
  Res<class Sprite> sprite;
};

bool IsCoinType(ePrimitiveRewardType type);
bool IsBoosterType(ePrimitiveRewardType type);  // a booster or a power
bool IsPowerupType(ePrimitiveRewardType type);  // a power, by one of the older names
bool IsDoubleFestivalType(ePrimitiveRewardType type);
bool IsCollectionPackType(ePrimitiveRewardType type);
bool IsChestType(ePrimitiveRewardType type);
bool IsCardType(ePrimitiveRewardType type);
// Guns and cards are single things. The amount of such a reward is the number of the gun or card, so it is never added up.
bool HasNumber(ePrimitiveRewardType type);
constexpr bool IsAddTime(ePrimitiveRewardAddType addType) { return addType == ePrimitiveRewardAddType::Time; }
constexpr bool IsAddItem(ePrimitiveRewardAddType addType) { return addType == ePrimitiveRewardAddType::Item; }

// These return None, and write a line into the log, if the other enumeration has no counterpart.
BoosterType ConvertToBoosterType(ePrimitiveRewardType type);
ECollectionPack ConvertToCollectionPackType(ePrimitiveRewardType type);
eChestType ConvertToChestType(ePrimitiveRewardType type);
ePrimitiveRewardType ConvertToPrimitiveType(BoosterType type);
ePrimitiveRewardType ConvertToPrimitiveType(ECollectionPack type);
ePrimitiveRewardType ConvertToPrimitiveType(eChestType type);
ePrimitiveRewardType ConvertRewardTypeToPrimitiveRewardType(eRewardType type);
