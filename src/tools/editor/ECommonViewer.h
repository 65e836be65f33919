// ECommonViewer.h: the scores for one, two and three stars. The designer types one of them, and the other two follow: each score is
// twice the one before.
#pragma once
#include "tools/editor/RecordView.h"

class RecordBox;

class ECommonViewer : public RecordView {
  FIELDS(ECommonViewer)
  std::vector<Ref<RecordBox>> stars;
  void Awake() override;
  void GenStars(int typed);  // `typed` is the star whose score the designer has typed, from 0.

 private:
  void OnStarTyped();
};
