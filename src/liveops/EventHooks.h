// EventHooks.h: what the manager of an event or offer can do while the player plays levels, what it says of the packs that it
// sells, and what few events have: a look and avatars of their own, and a part in the player's profile on the server. A
// manager overrides what it needs. All managers are derived from this class, by way of BaseDynamicEvent.
#pragma once
#include <optional>
#include <string>

#include "config/LiveOpsEnums.h"
#include "engine/core/Event.h"

enum class BallStyle : int;
enum class ePrimitiveRewardType : int;
struct LevelStake;
struct PackOffer;
struct PackSale;
struct ProfileFullInfo;

// What a player loses for an event by leaving a level, apart from the things that were gathered in it. `Items` stands for
// things that only the win would have brought: the game doesn't ask before it lets them go.
enum class eLevelLoss : int { None, Items, FullTrack, Duel, Streak };
// What an event has hidden at a level of the home's map.
enum class eLevelMark : int { None, Chest, Key };
// Where the shop shows a pack. Usual: among the others. Shown: always. Hidden: only after the player has unfolded the list.
enum class eShopPlace : int { Usual, Shown, Hidden };

class EventHooks {
 public:
  // ---- The end of a level
  // OnLevelWon and OnLevelLost are called only for the player's newest level in normal play, and only while the event is
  // available. Managers count wins here and nowhere else: other notices also come for old levels and matches, or too late
  // to be saved with the win.

  // What it changes is saved together with the win. GameData::MaxLevelPlayed doesn't include the level yet.
  virtual void OnLevelWon(bool isFirstTry) {}
  // True if wins count for the event now: usually while it is available. Some events also count the wins of a player who has
  // everything, since their table may be longer tomorrow.
  virtual bool CountsWins() const = 0;
  virtual bool CountsOfflineWins() const { return false; }
  // Would each win bring the event something now, whatever the level has gathered? Then the game says so if the event misses a win
  // for lack of a network.
  virtual bool CountsEachWin() const { return false; }
  virtual void OnLevelLost() {}  // The player has lost or left the level, with or without a network.
  // The game was ended while it offered the player to go on after a loss. The next start calls this. No level runs then, so
  // only the record may change.
  virtual void OnLossFound() { OnLevelLost(); }
  virtual void OnPreWin() {}  // The newest level is as good as won. The manager adds what the win itself gathers.
  virtual void OnLevelsLeft() {}  // The player has gone home, or to another scene.

  // ---- Before a level
  // The popup from which the player starts a level has opened.
  virtual void OnLevelCard(int levelIndex, bool isHard, bool isFirstTry) {}
  // Opens something before a level begins, such as an offer, and returns true. The manager then calls `start` when that is
  // closed. False if it opens nothing: then the caller starts the level.
  virtual bool ShowBeforeLevel(int difficulty, const Action<>& start) { return false; }
  virtual void OnLevelStart() {}  // Any level in normal play begins. This is also called while the event isn't available.

  // ---- What is gathered, and at stake
  // The balls that the event gathers. LevelEventCollect counts each that bursts while IsAvailableToCollect().
  virtual BallStyle GatheredBall() const;
  // May the event gather things in levels? It must be available, the player online, and its pictures downloaded.
  virtual bool IsAvailableToCollect() const = 0;
  // Has the running level gathered something for the event?
  virtual bool HasGathered() const = 0;
  // What else the player would lose for the event by leaving the running level. The game warns of it.
  virtual eLevelLoss LostByLeaving() const { return eLevelLoss::None; }
  // What the running level has brought for the event, or would bring: a picture with a number. See LevelStake.h.
  virtual LevelStake GetLevelStake(bool isWon) const;

  // ---- The home's map
  virtual eLevelMark MarkAt(int levelIndex) const { return eLevelMark::None; }
  static inline constinit Event<> OnMarksChanged;

  // ---- Packs. The purchase itself is explained in sales/GameIAP.h
  // Gives the goods of a pack that was paid. The payment may arrive after the event's end, so it doesn't matter whether the
  // event is available. `eventId` is the window that sold the pack: the record marks only sales of the present window.
  virtual void GrantPack(const PackSale& sale, const std::string& eventId) = 0;
  // Marks in the record that a pack was bought. `sale.content` names it. The mark is saved together with the goods, and
  // CheckAvailable follows.
  virtual void OnPackBought(const PackSale& sale) {}

  // The pack that the event sells now under this name of the shop. Empty if the shop's name belongs to somebody else.
  virtual std::string PackOf(const std::string& shopName) const { return {}; }
  virtual eShopPlace PlaceInShop(const std::string& packName) const { return eShopPlace::Usual; }
  // What the event offers on a card of the shop, and whether that is on sale now. None if the shop's name belongs to
  // somebody else.
  virtual std::optional<PackOffer> OfferInShop(const std::string& shopName) const;
  virtual bool IsOfferedInShop(const std::string& shopName) const { return true; }

  // ---- A look of its own
  // The theme that the event's settings name. None if the event looks like the rest of the game.
  virtual const std::string* OwnTheme() const { return nullptr; }
  // Avatars and frames of the season: does the event have any, can this one be won in it, and has the player won it?
  virtual bool HasSeasonLooks() const { return false; }
  virtual bool OffersLook(ePrimitiveRewardType type, int id) const { return false; }
  virtual bool HasGivenLook(ePrimitiveRewardType type, int id) const { return false; }

  // The part of the event that the server keeps in the player's profile.
  virtual void WriteProfile(ProfileFullInfo& profile) const {}
  virtual void ReadProfile(const ProfileFullInfo& profile) {}

 protected:
  ~EventHooks() = default;
  // Where the record counts the videos that were watched for a pack. None if videos can't pay for it.
  virtual int* AdsOf(const std::string& content) { return nullptr; }
};
