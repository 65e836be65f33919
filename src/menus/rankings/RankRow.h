// RankRow.h: a row of a ranking (RankList.h), with the chest that its place wins.
#pragma once
#include "engine/lists/ListView.h"
#include "menus/rankings/RankPlace.h"

class AvatarItem;
class Button;
class CanvasGroup;
class ChestItem;
class Image;
class Label;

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
