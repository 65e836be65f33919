// RankList.h: a ranking of players or teams, with the chests that its places win. The list opens at the player's own row.
// While that row is out of view, a copy of it stays pinned below the list.
//
//   ranks->prizesOf = [](int rank) { return EventArcheryArenaManager::I->GetListRewardConfigByRank(rank); };
//   ranks->Show(places);                            // again whenever something has changed
//   ranks->Climb(rankBefore, scoreBefore, Do(this, [this] { isAnimating = false; }));
//
// Layout: <RankList name="ranks" use="Parts/RankList"/> in the frame Parts/RanksPanel. If the rows need another score icon,
// or more in them, they get a layout of their own, made from Parts/RankRow: row="UI/Parts/…".
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "engine/ui/ListView.h"

class AvatarItem;
class Button;
class CanvasGroup;
class ChestItem;
class Image;
class InstantDuelRewardColumn;
class Label;
struct BotPlayerData;

// RankPlace: what one row shows.
struct RankPlace {
  // For events against players whom the game makes up. The player's own row gets the name and the face that the player has
  // now.
  static RankPlace Of(const BotPlayerData& player, int rank, eChestType chest = eChestType(-1));

  int rank = 0;  // from 1
  int64_t score = 0;
  bool isOwn = false;
  eChestType chest = eChestType(-1);
  std::string id, name;
  std::string teamId, teamName;
  int avatarId = 0, frameId = 0;
  int flagId = -1;  // from 0 on the row is that of a team, and shows its flag in place of a face

  // Below the name stands the first of these that is set: the gap, the team's name, the level.
  int64_t gap = 0;  // the points to the place `next`; if `next` is 0, the player's lead on the second place
  int next = 0;
  int level = 0;
};

// RankRow: a row of the ranking.
class RankRow : public ListRow {
  FIELDS(RankRow)
  Ref<AvatarItem> avatar;
  Ref<Image> board, flag;
  Ref<Image> numberRankBG;  // the medal of the first three
  Ref<Label> textRank, textName, textInfo, textScore;
  Ref<ChestItem> chest;
  Ref<Button> buttonChest;
  Ref<CanvasGroup> viewCanvasGroup;
  RankPlace place;

  virtual void Show(const RankPlace& to);
  void ShowNumbers(int rank, int64_t score);
  void OnChest();

 private:
  void Dress();
  void ShowFace();
  void ShowInfo();
};

// RankList: the ranking as a whole.
class RankList : public Component, public IListSource {
  FIELDS(RankList)
  Ref<ListView> list;
  Ref<RankRow> row;   // a template, for all rows
  Ref<Object> front;  // lies above the list, and holds the pinned row and the one that climbs
  Ref<InstantDuelRewardColumn> rewardColumn;

  // The contest still goes on, so the player's own row tells how far the next place is.
  bool isRunning = false;
  // With as many points as others the player stands before them. So for the next place it is enough to have as many points
  // as its owner.
  bool isOwnFirst = false;
  // Places above those of the list, which the screen shows elsewhere. The gap to the next place may be the gap to one of
  // them.
  std::vector<RankPlace> before;

  // Shows these places, in this order. `beyond` is the player's own place if it isn't among them. If the list is open, its
  // rows change where they are, and a running climb goes on. While a bubble is open on a row, the new places wait.
  void Show(std::vector<RankPlace> to, std::optional<RankPlace> beyond = {});
  // The player's own row flies from where the player saw it last to its present place, then `done` is called. If both places
  // are the same, `done` is called at once.
  void Climb(int fromRank, int64_t fromScore, Action<> done = {});
  bool IsClimbing() const { return climbing; }
  // Scrolls to the player's own row.
  void ShowOwn();
  // Answers what a place wins. A tap on its chest shows that.
  std::function<std::vector<PrimitiveRewardInfo>(int rank)> prizesOf;
  void ShowPrizes(const RankRow& of);

  int RowCount(ListView* list) override { return int(places.size()); }
  float RowSize(ListView* list, int index) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  void Open();
  void FindOwn();
  void FindGap();
  void RefreshRows();
  RankRow* OwnRow() const;
  void ShowPinned();
  Routine CRClimb(int fromRank, int64_t fromScore);
  void EndClimb();
  void PulseOwnChest();
  void RollIn();

  std::vector<RankPlace> places;
  std::optional<RankPlace> ownBeyond;  // the player's own place, if it isn't in `places`
  int own = -1;                        // the index of the player's own place in `places`; -1: it isn't there
  bool opened = false, climbing = false;
  Ref<RankRow> pinned, flying;
  RoutineHandle crClimb;
  Action<> onClimbed;
  Action<> waiting;  // Shows places that came while a bubble was open.
};
