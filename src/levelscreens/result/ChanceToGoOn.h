// ChanceToGoOn.h: the offer to pay and go on with a level that is about to be lost. There is one for each of two losses: more
// shots, or a chain that rolls back (OutOfMovePopup.h). Each of them comes once in a level.
#pragma once

class ChanceToGoOn {
 public:
  [[nodiscard]] bool Offer();  // Opens the offer that fits the loss. Returns false if there is none.

 private:
  bool hasShowOutOfBallPopup = false, hasShowRevivePopup = false;
};
