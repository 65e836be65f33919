// PrimitiveRewardInfo.h: the one reward record. Chests, daily bonus, offers, events and mail all hand out lists of these.
//
//   for (const PrimitiveRewardInfo& reward : PrimitiveRewardInfo::CheckListConvertToCoin(rewards))
//     reward.Claim(eTLocationType::progression, eTEarnLocation::level_chest);
#pragma once

enum class BoosterType : int;
enum class ECollectionPack : int;
enum class eChestType : int;
enum class ePrimitiveRewardType : int;
enum class eRewardType : int;
enum class eTEarnLocation : int;
enum class eTLocationType : int;

NAMES(ePrimitiveRewardType)

// What the amount counts: things, seconds of free use, or packs of cards.
ENUM(ePrimitiveRewardAddType, Item, Time, CollectionPack)

struct PrimitiveRewardInfo {
  FIELDS(PrimitiveRewardInfo)
  // The amount of each reward of a prize in whose rows a designer has made a slip: nobody gets any of it until the table is mended.
  static constexpr int WITHHELD = -1;
  ePrimitiveRewardType Type{};
  int Amount = 0;  // of a gun or card its number: see HasNumber
  ePrimitiveRewardAddType AddType = ePrimitiveRewardAddType::Item;
  std::optional<ePrimitiveRewardType> SecondRewardType;  // granted too, as many as of the first

  PrimitiveRewardInfo() = default;
  explicit PrimitiveRewardInfo(ePrimitiveRewardType type, int amount = 1,
                               ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item)
      : Type(type), Amount(amount), AddType(addType) {}
  static PrimitiveRewardInfo Gun(int index);
  static PrimitiveRewardInfo Card(int id);

  // Would he get anything? In a table its amount may be missing, and an album may have lost its card.
  bool GivesAnything() const;
  static bool GiveAnything(const std::vector<PrimitiveRewardInfo>& rewards);

  // Gives it to the player. Packs of cards are given by ClaimAll; avatars and frames are no rewards.
  void Claim(eTLocationType locationType, eTEarnLocation reason) const;
  // Gives all of a list, whatever it holds: locked boosters as coins, packs of cards to be opened later. In the same frame as
  // the mark that says so, and before anything is shown.
  static void ClaimAll(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);
  // "1,234" or "1d2h".
  std::string GetAmountText() const;

  // A booster that the player has not unlocked yet is paid in coins, together with its second reward.
  static PrimitiveRewardInfo ConvertToCoin(const PrimitiveRewardInfo& data);
  static PrimitiveRewardInfo ConvertToCoin(const PrimitiveRewardInfo& data, bool& isHasToCoin);
  // The same for a list: those coins are added to the first ones before them, if there are any. Cards that no album has any more
  // are left out.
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
bool IsBoosterType(ePrimitiveRewardType type);  // powers, too
bool IsPowerupType(ePrimitiveRewardType type);  // by the older names
bool IsDoubleFestivalType(ePrimitiveRewardType type);
bool IsCollectionPackType(ePrimitiveRewardType type);
bool IsChestType(ePrimitiveRewardType type);
bool IsCardType(ePrimitiveRewardType type);
// Is it one certain thing? Then its amount says which one, and is never added up or multiplied.
bool HasNumber(ePrimitiveRewardType type);
constexpr bool IsAddTime(ePrimitiveRewardAddType addType) { return addType == ePrimitiveRewardAddType::Time; }
constexpr bool IsAddItem(ePrimitiveRewardAddType addType) { return addType == ePrimitiveRewardAddType::Item; }

// What has no counterpart gives None, with a log line.
BoosterType ConvertToBoosterType(ePrimitiveRewardType type);
ECollectionPack ConvertToCollectionPackType(ePrimitiveRewardType type);
eChestType ConvertToChestType(ePrimitiveRewardType type);
ePrimitiveRewardType ConvertToPrimitiveType(BoosterType type);
ePrimitiveRewardType ConvertToPrimitiveType(ECollectionPack type);
ePrimitiveRewardType ConvertToPrimitiveType(eChestType type);
ePrimitiveRewardType ConvertRewardTypeToPrimitiveRewardType(eRewardType type);
