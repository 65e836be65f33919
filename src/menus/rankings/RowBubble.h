// RowBubble.h: a bubble with what the player can do with a row of a list. It belongs to the row, but while it is open it is
// lifted in front of everything else. The next tap closes it.
//
//   bubble->Lift(Do(this, [this] { ShowMarks(); }));             // ShowMarks runs at that tap
//   void MemberTeamView::OnRecycled() { bubble->Return(); }       // when the row is used again; also in OnDisable
//   if (!RowBubble::IsOpenIn(object)) list->ReloadInPlace();      // the player is choosing for the row in sight
//
// The buttons in the bubble name methods of the row: click="Choose(Block)" calls Block.
#pragma once
#include "framework/ui/BaseUIComp.h"

class RowBubble : public BaseUIComp {
  FIELDS(RowBubble)
  // Opens the bubble. Does nothing while another one is open, or the server is asked. `onTap` runs at the tap that closes it.
  void Lift(Action<> onTap = {});
  static bool IsOpenIn(const Object* list);
  // Closes the bubble at once, and puts it back into its row. Does nothing if it is there already.
  void Return();
  void Choose(const std::string& method);

 private:
  Ref<Object> row;                      // the row to which the bubble returns; empty while it is there
  Vec2 place;                           // where the bubble stands in its row
  static inline Ref<RowBubble> lifted;  // the last one that was lifted
};
