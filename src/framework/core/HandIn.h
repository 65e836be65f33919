// HandIn.h: gives a lower floor the functions that it asks, before the game starts. So they are always there.
//
//   static const HandIn cards = [] { RewardKeepers::HasCard = [](int id) { return …; }; };     // at the head of the .cpp file
#pragma once

struct HandIn {
  template <class F>
  HandIn(F give) {
    give();
  }
};
