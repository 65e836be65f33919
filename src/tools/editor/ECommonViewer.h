// ECommonViewer.h: the scores for one, two and three stars. The designer types one of them, and the others follow: each score is
// twice the one before. Scores that the designer has typed since the level was opened stay.
#pragma once
#include <array>

#include "tools/editor/RecordView.h"

class RecordBox;

class ECommonViewer : public RecordView {
  FIELDS(ECommonViewer)
  std::vector<Ref<RecordBox>> stars;
  void Awake() override;
  void GenStars(int typed);  // `typed` is the star whose score the designer has typed, from 0.

 private:
  void OnStarTyped();
  void NoteTyped();
  int StarInFocus() const;  // The box in which the designer types. Behind the last one if it is none.
  std::array<bool, 3> isTyped = {};
  int opening = 0;  // Which opening of a level isTyped belongs to: see LevelEditorUI::Openings.
};
