// EIngameTab.cpp: colors a tab as the open one, or as one of the others.
#include "tools/editor/EIngameTab.h"

#include "engine/ui/Graphic.h"

FIELDS_OF(EIngameTab, background, normalColor, activeColor)

void EIngameTab::SetNormal() { background->SetColor(normalColor); }
void EIngameTab::SetActive() { background->SetColor(activeColor); }
