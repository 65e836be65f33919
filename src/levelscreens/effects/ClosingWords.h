// ClosingWords.h: the words "Level complete" before the closing show of a won level, and the button that ends the show. It
// covers the screen, so that a tap anywhere is enough.
#pragma once
#include "engine/scene/Component.h"

class Label;

class ClosingWords : public Component {
  FIELDS(ClosingWords)
  Ref<Object> PreComplete;  // "Level complete"
  Ref<Object> touchToSkip;
  Ref<Label> skipText;

  void Hide();  // at once
  void Show();  // on most levels with the button
  void ShowSkipText();
  void HideSkipText();
  void Skip();  // The player has tapped.

 private:
  void ShrinkWords(float delay);
};
