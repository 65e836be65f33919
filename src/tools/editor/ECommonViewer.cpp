// ECommonViewer.cpp: works out the scores for stars.
#include "tools/editor/ECommonViewer.h"

#include <algorithm>

#include "engine/ui/InputField.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/RecordBox.h"

// Typing in a star's box marks that star, and its score then spreads to the stars without a mark,
// doubled upwards and halved downwards.
FIELDS_OF(ECommonViewer, stars)

void ECommonViewer::Awake() {
  for (RecordBox* box : stars) {
    // A designer may also type the very number that stands there already, or confirm it with Return.
    box->input->onChanged.Add(this, &ECommonViewer::NoteTyped);
    box->input->onSubmit.Add(this, &ECommonViewer::NoteTyped);
    box->onTyped.Add(this, &ECommonViewer::OnStarTyped);
  }
}

int ECommonViewer::StarInFocus() const {
  return int(std::ranges::find_if(stars, [](const Ref<RecordBox>& box) { return box->input->Focused(); }) - stars.begin());
}

void ECommonViewer::NoteTyped() {
  const bool isOtherLevel = opening != Editor().Openings();
  // Marks from another opening would hold back scores in this level.
  if (isOtherLevel) isTyped = {};
  opening = Editor().Openings();
  const size_t star = size_t(StarInFocus());
  if (star < isTyped.size()) isTyped[star] = true;
}

void ECommonViewer::OnStarTyped() {
  NoteTyped();
  const int star = StarInFocus();
  if (star < int(stars.size())) GenStars(star);
}

void ECommonViewer::GenStars(int typed) {
  std::vector<int>& scores = Editor().levelConfig.starScore;
  if (scores.size() < isTyped.size()) return;
  // If 100 is typed for the first star, the others become 200 and 400. A marked score stays, and
  // the next one builds on it.
  for (size_t star = size_t(typed) + 1; star < isTyped.size(); star++)
    if (!isTyped[star]) scores[star] = scores[star - 1] * 2;
  // Halves round down: 25 for the third star gives 12, then 6.
  for (size_t star = size_t(typed); star-- > 0;)
    if (!isTyped[star]) scores[star] = scores[star + 1] / 2;
}
