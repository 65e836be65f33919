// EBossViewer.cpp: adds and removes bosses, and keeps the targets in step with them.
#include "tools/editor/EBossViewer.h"

#include "tools/editor/LevelBosses.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/RecordBox.h"

FIELDS_OF(EBossViewer, boss, style)
METHODS_OF(EBossViewer, OnAddBoss, OnRemoveBoss)

void EBossViewer::Awake() { style->onTyped.Add(this, &EBossViewer::OnStyle); }
void EBossViewer::Show() { boss->SetActive(!LevelEditorUI::I->levelConfig.bossInfos.empty()); }

void EBossViewer::OnStyle() { LevelBosses::Match(LevelEditorUI::I->levelConfig); }

void EBossViewer::OnAddBoss() {
  LevelEditorUI::I->BackupData();
  LevelBosses::Add(LevelEditorUI::I->levelConfig);
}
void EBossViewer::OnRemoveBoss() {
  LevelEditorUI::I->BackupData();
  LevelEditorUI::I->levelConfig.bossInfos.clear();
  LevelBosses::OnRemoved(LevelEditorUI::I->levelConfig);
}
