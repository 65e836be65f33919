// ECommonViewer.cpp: works out the scores for stars.
#include "tools/editor/ECommonViewer.h"

#include "engine/ui/InputField.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/RecordBox.h"

FIELDS_OF(ECommonViewer, stars)

void ECommonViewer::Awake() {
  for (RecordBox* box : stars) box->onTyped.Add(this, &ECommonViewer::OnStarTyped);
}

void ECommonViewer::OnStarTyped() {
  for (int i = 0; i < int(stars.size()); i++)
    if (stars[size_t(i)]->input->Focused()) return GenStars(i);
}

void ECommonViewer::GenStars(int typed) {
  std::vector<int>& score = Editor().levelConfig.starScore;
  if (score.size() < 3) return;
  switch (typed) {
    case 0:
      score[1] = score[0] * 2;
      score[2] = score[1] * 2;
      return;
    case 1:
      score[0] = score[1] / 2;
      score[2] = score[1] * 2;
      return;
    case 2:
      score[1] = score[2] / 2;
      score[0] = score[1] / 2;
      return;
  }
}
