// PackPictures.h: the pictures of the rewards on a PackCard. They stand in one or two rows, which are scaled to the room
// that they have.
#pragma once
#include "menus/rewards/GlobalRewards.h"

class PackPictures {
 public:
  // Where they stand, as the card's layout says.
  struct Place {
    Object* card;     // becomes taller for a second row
    Object* rewards;  // the room for the rows
    Object* hero;     // the room for the first reward, in layouts that show it apart; else null
    int rowLength;    // how many stand in a row, in cards that can grow
    float growth;     // how much taller the card becomes for a second row; at 0 it keeps its height
  };
  void Show(const std::vector<PrimitiveRewardInfo>& infos, const Place& place);
  // Lets them jump up one after another, after `delay` seconds.
  void Arrive(float delay);
  const GlobalRewards::Items& All() const { return items; }

 private:
  void Make(const std::vector<PrimitiveRewardInfo>& infos, const Place& place);
  void GrowCard(const Place& place, bool hasSecondRow);
  void ScaleRows(const Object* rewards);

  GlobalRewards::Items items;
  std::vector<PrimitiveRewardInfo> shown;  // What each of them shows.
  float rowGap = -1;                       // The space between two rows at their usual size; -1 before it is known.
  float grown = 0;                         // The height that the card has gained: 0 or Place::growth.
};
