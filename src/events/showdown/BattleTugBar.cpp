// BattleTugBar.cpp: moves the marker between two scores.
#include "events/showdown/BattleTugBar.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

// Turns two scores into one place for the marker and draws the marker, both fills and both numbers
// from it. Show compares the new scores with those it showed last and hands the place from
// PlaceFor to SetMarker, at once or step by step through a tween.
FIELDS_OF(BattleTugBar, fillPlayer, fillOpponent, milestone, textQuestCountPlayer, textQuestCountOpponent, maxValue, middle,
          duration, ease)

float BattleTugBar::PlaceFor(int player, int opponent) const {
  // Also keeps 0 : 0 away from the division below.
  if (player == opponent) return middle;
  const float playersPart = Clamp01(float(player) / float(player + opponent));
  // Scores of 3 and 1 give 0.75 * 182 - 91 = 45.5.
  return playersPart * 2 * maxValue - maxValue;
}

void BattleTugBar::SetMarker(float place) {
  marker = place;
  const float part = Clamp01((place + maxValue) / (2 * maxValue));
  milestone->SetAnchoredPosition({place, milestone->AnchoredPosition().y});
  fillPlayer->fillAmount = part;
  fillOpponent->fillAmount = 1 - part;
}

void BattleTugBar::Show(int player, int opponent, eMove move) {
  auto count = [&](const Ref<Label>& text, int from, int to) {
    Tweens::Kill(text.Get());
    if (move == eMove::AtOnce) return text->SetText(std::to_string(to));
    Tweens::Value(text.Get(), from, to, duration, [text = text.Get()](int shown) { text->SetText(std::to_string(shown)); });
  };
  count(textQuestCountPlayer, lastPlayer, player);
  count(textQuestCountOpponent, lastOpponent, opponent);
  lastPlayer = player;
  lastOpponent = opponent;
  // Otherwise an earlier, slower movement would go on and pull the marker away from its new place.
  Tweens::Kill(this);
  if (move == eMove::AtOnce) return SetMarker(PlaceFor(player, opponent));
  Tweens::Value(this, marker, PlaceFor(player, opponent), duration, [this](float place) { SetMarker(place); }).SetEase(ease);
}
