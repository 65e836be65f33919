// EFileInfo.cpp: shows a file in the desktop's file browser.
#include "tools/editor/EFileInfo.h"

#include "engine/core/DeviceInfo.h"
#include "engine/ui/Label.h"

FIELDS_OF(EFileInfo)

void EFileInfo::OnPointerClick(PointerEvent&) { DeviceInfo::ShowFile(Get<Label>()->Shown()); }
