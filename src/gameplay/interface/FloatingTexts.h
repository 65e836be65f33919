// FloatingTexts.h: texts that rise over a level and go by themselves.
#pragma once
#include "engine/animation/Ease.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

class CanvasGroup;
class Label;
class TextRenderer;
struct ColorGradient;
struct ComboFxConfigItem;

// ScoreUp: points, where they were made.
class ScoreUp : public Component {
  FIELDS(ScoreUp)
  Ref<TextRenderer> Text;

  void Init(const std::string& score);
  void Init(const std::string& score, Vec3 position, bool focusShow);
  void SetColor(Color color);

 private:
  Routine CRDespawn();
};

// ComplimentText: praise for a good shot, with its points.
class ComplimentText : public Component {
  FIELDS(ComplimentText)
  std::vector<std::string> Contents;  // terms without their ending "_Name"
  Ref<TextRenderer> Text;
  Ref<TextRenderer> ContentText;

  void Init(int index, Vec3 position, int score);

 private:
  Routine CRDespawn();
};

// ComboText: "Combo X3", in the colours of the combo. Title and number are each drawn by up to four texts that lie on
// one another.
class ComboText : public Component {
  FIELDS(ComboText)
  Ref<Object> content;
  std::vector<Ref<Label>> textTitle, textMultiplier;  // from the lowest
  Ref<CanvasGroup> canvas;
  float showScale = 1;
  float zoomScale = 1.2f, zoomDuration = 0.2f;
  eEase zoomEase = eEase::OutQuad;
  float fadeOutDuration = 0.5f;
  eEase fadeOutEase = eEase::OutQuad;

  void LoadConfig(const ComboFxConfigItem& config);
  void SetMultiplierText(int combo);
  void PlayShowAnim();

 private:
  void Paint(const std::vector<Ref<Label>>& texts, const ComboFxConfigItem& config);
  void SetGradient(Label* text, const ColorGradient& gradient);
};
