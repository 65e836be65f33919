// RankList.h: any ranking: players or teams by their place, with the chests that places win. It opens at the own row, which
// stays pinned below while it is out of view.
//
//   ranks->prizesOf = [](int rank) { return EventArcheryArenaManager::I->GetListRewardConfigByRank(rank); };
//   ranks->Show(places);                            // again whenever something has changed
//   ranks->Climb(rankBefore, scoreBefore, Do(this, [this] { isAnimating = false; }));
//
// Layout: <RankList name="ranks" use="Parts/RankList"/> in the frame Parts/RanksPanel. Rows with another score icon, or more in
// them, are a layout of their own, from Parts/RankRow: row="UI/Parts/…".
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

struct RankPlace {
  // Of an event against made-up players. The own row has the name and the face that the player has now.
  static RankPlace Of(const BotPlayerData& player, int rank, eChestType chest = eChestType(-1));

  int rank = 0;               // from 1
  int64_t score = 0;
  bool isOwn = false;
  eChestType chest = eChestType(-1);
  std::string id, name;
  std::string teamId, teamName;
  int avatarId = 0, frameId = 0;  // also the player's own
  int flagId = -1;            // a team's row: it shows its flag in place of a face
  int level = 0;              // stands below the name where there is no team
  int64_t gap = 0;            // stands there instead: points to this next place, or ahead of the second; see RankList::isRunning
  int next = 0;
};

class RankRow : public ListRow {
  FIELDS(RankRow)
  Ref<AvatarItem> avatar;
  Ref<Image> board, flag;
  Ref<Image> numberRankBG;    // the medal of the first three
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
};

class RankList : public Component, public IListSource {
  FIELDS(RankList)
  Ref<ListView> list;
  Ref<RankRow> row;           // a template, for all rows
  Ref<Object> front;          // before the list: the pinned row, and the one that climbs
  Ref<InstantDuelRewardColumn> rewardColumn;

  // A contest that goes on: the own row tells how far the next place is.
  bool isRunning = false;
  // The player stands before all who have as many points, or shares their place: so to draw level is enough.
  bool isOwnFirst = false;
  // Places before those of the list, which stand elsewhere. They count for what is missing to the next one.
  std::vector<RankPlace> before;

  // In their order. While it is open rows change in place, and a running climb goes on. `beyond`: the own place where it is not
  // among them. New ones wait while the bubble of a row is open.
  void Show(std::vector<RankPlace> to, std::optional<RankPlace> beyond = {});
  // The own row flies from where the player saw it last to its place. Ends at once when that is the same.
  void Climb(int fromRank, int64_t fromScore, Action<> done = {});
  bool IsClimbing() const { return climbing; }
  void ShowOwn();  // where its place has changed while he was away
  // What a place wins; a tap on its chest shows it.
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
  void ShowPinned();
  Routine CRClimb(int fromRank, int64_t fromScore);
  void EndClimb();
  void RollIn();

  std::vector<RankPlace> places;
  std::optional<RankPlace> ownBeyond;
  int own = -1;               // its index
  bool opened = false, climbing = false;
  Ref<RankRow> pinned, flying;
  RoutineHandle crClimb;
  Action<> onClimbed, waiting;
};
