/*
 * Follows how far the taps match a list, and reports the last one. An empty list always gives
 * Wrong.
 */
#include "menus/popups/TapCode.h"

TapCode::eTap TapCode::Tap(const std::vector<std::string>& list, const std::string& button) {
  const auto isNext = [&] { return count < list.size() && list[count] == button; };
  // Checked twice: with the list A, B, the taps A, A reset the count, then match A again and give
  // Next.
  if (!isNext()) count = 0;
  if (!isNext()) return eTap::Wrong;
  count++;
  if (count < list.size()) return eTap::Next;
  count = 0;
  return eTap::Last;
}
