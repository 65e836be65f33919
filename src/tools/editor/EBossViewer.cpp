// EBossViewer.cpp: adds and removes bosses, and keeps the targets in step with them.
#include "tools/editor/EBossViewer.h"

#include "tools/editor/LevelBosses.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/RecordBox.h"

// Both buttons store a backup before they touch the level. Taken later, it would already hold the
// change.
FIELDS_OF(EBossViewer, boss, style)
METHODS_OF(EBossViewer, OnAddBoss, OnRemoveBoss)

void EBossViewer::Awake() { style->onTyped.Add(this, &EBossViewer::OnStyle); }
void EBossViewer::Show() { boss->SetActive(!Editor().levelConfig.bossInfos.empty()); }

void EBossViewer::OnStyle() { LevelBosses::Match(Editor().levelConfig); }

void EBossViewer::OnAddBoss() {
  Editor().BackupData();
  LevelBosses::Add(Editor().levelConfig);
}
void EBossViewer::OnRemoveBoss() {
  Editor().BackupData();
  // The whole list goes, not just the boss whose settings are shown, and OnRemoved then gets a
  // level without bosses.
  Editor().levelConfig.bossInfos.clear();
  LevelBosses::OnRemoved(Editor().levelConfig);
}
