// EBossViewer.h: adds and removes bosses, and shows the settings of the first one.
#pragma once
#include "tools/editor/RecordView.h"

class RecordBox;

class EBossViewer : public RecordView {
  FIELDS(EBossViewer)
  Ref<Object> boss;  // The settings of the first boss.
  Ref<RecordBox> style;
  void Awake() override;
  void OnAddBoss();
  void OnRemoveBoss();

 protected:
  void Show() override;

 private:
  void OnStyle();
};
