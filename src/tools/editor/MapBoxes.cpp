// MapBoxes.cpp: shows and changes the layer of a thing and the width of lines.
#include "tools/editor/MapBoxes.h"

#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/pathtool/MoveableManager.h"

// Keeps two input fields in step with what is being edited: the layer held by MoveableManager and
// the line width of the path tool's level. Each box reads its value anew when it is enabled and
// when its source reports a change, and writes typed text back only if it is a number in range.
FIELDS_OF(LayerBox, inputLayer)
METHODS_OF(LayerBox, OnLower, OnHigher)
FIELDS_OF(LineWidthBox)

// ---- The layer

void LayerBox::Awake() { inputLayer->onChanged.Add(this, &LayerBox::OnLayerTyped); }

void LayerBox::OnEnable() {
  Listen(MoveableManager::OnSelectedChanged, &LayerBox::ShowLayer);
  ShowLayer();
}

void LayerBox::ShowLayer() {
  if (MoveableManager::I) inputLayer->SetText(std::to_string(MoveableManager::I->GetOrderInLayer()), false);
}

void LayerBox::ShiftLayer(int by) {
  MoveableManager::I->SetOrderInLayer(MoveableManager::I->GetOrderInLayer() + by);
  ShowLayer();
}

void LayerBox::OnLayerTyped(const std::string& text) {
  constexpr int TOO_HIGH = 1000;
  const auto layer = Text::ToInt(text);
  // Takes -999 to 999; for "1000" or "-" the layer stays as it was.
  if (layer && std::abs(*layer) < TOO_HIGH) MoveableManager::I->SetOrderInLayer(int(*layer));
}

// ---- The width of lines

void LineWidthBox::Awake() {
  Get<InputField>()->onChanged.Add(this, &LineWidthBox::OnWidthTyped);
  Get<InputField>()->onEndEdit.Add(this, &LineWidthBox::ShowWidth);
}

void LineWidthBox::OnEnable() {
  Listen(Tool().OnReloaded, &LineWidthBox::ShowWidth);
  ShowWidth();
}

void LineWidthBox::ShowWidth() {
  auto* box = Get<InputField>();
  // A reload must not overwrite text that is still being typed.
  if (!box->Focused()) box->SetText(Text::Number(Tool().level.customLineSize, "0.##"), false);
}

void LineWidthBox::OnWidthTyped(const std::string& text) {
  constexpr float WIDEST = 5;
  const auto width = Text::ToFloat(text);
  const bool isWidth = width && *width >= 0 && *width <= WIDEST;
  // Without the focus, a changed text leaves the level alone; with it, 5 is taken and 5.1 is not.
  if (isWidth && Tool().isEditing && Get<InputField>()->Focused())
    Tool().Change([&](LevelConfig& level) { level.customLineSize = float(*width); });
}
