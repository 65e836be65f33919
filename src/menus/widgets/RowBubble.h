// RowBubble.h: what can be done with a row of a list: a bubble that stands in front of everything until the next tap.
//
//   bubble->Lift(Do(this, [this] { ShowMarks(); }));             // the row hears of that tap
//   void MemberTeamView::OnRecycled() { bubble->Return(); }       // a row that goes takes it along; so in OnDisable
//   if (!RowBubble::IsOpenIn(object)) list->ReloadInPlace();      // what the player chooses is about the row that he has seen
//
// Its buttons name the row's methods: click="Choose(Block)".
#pragma once
#include "framework/ui/BaseUIComp.h"

class RowBubble : public BaseUIComp {
  FIELDS(RowBubble)
  void Lift(Action<> onTap = {});
  static bool IsOpenIn(const Object* list);
  // At once. Does nothing when it is in its row.
  void Return();
  void Choose(const std::string& method);

 private:
  Ref<Object> row;  // while it is lifted
  Vec2 place;
  static inline Ref<RowBubble> lifted;  // there is one at most
};
