// HandIn.h: runs a function before the game starts. With it, code on an upper floor hands functions to the code below that
// asks them (docs/code.md, "The map"), so that these are always there.
//
//   static const HandIn cards = [] { RewardKeepers::HasCard = [](int id) { return …; }; };
//
// It stands at the head of a .cpp file.
#pragma once

struct HandIn {
  template <class F>
  HandIn(F give) {
    give();
  }
};
