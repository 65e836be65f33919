// FloatingTexts.h: texts that appear over a level for a moment: points, praise and combos. They go back to their pool by
// themselves.
#pragma once
#include "engine/render/Material.h"
#include "engine/scene/Component.h"
#include "engine/tweens/Ease.h"

class CanvasGroup;
class Label;
class TextRenderer;
struct ColorGradient;
struct ComboFxConfigItem;

// ScoreUp: points.
class ScoreUp : public Component {
  FIELDS(ScoreUp)
  Ref<TextRenderer> Text;

  void Init(const std::string& score);
  void Init(const std::string& score, Vec3 position, bool focusShow);  // `focusShow` has no effect.
  void SetColor(Color color);

 private:
  Routine CRDespawn();
};

// ComplimentText: praise for a good shot, with its points.
class ComplimentText : public Component {
  FIELDS(ComplimentText)
  std::vector<std::string> Contents;  // the words of praise, as terms without their ending "_Name"
  Ref<TextRenderer> Text;  // the points
  Ref<TextRenderer> ContentText;  // the praise

  void Init(int index, Vec3 position, int score);  // `index`: which praise

 private:
  Routine CRDespawn();
};

// ComboText: "Combo X3". Each combo has colors of its own. The word and the number each consist of up to four texts that lie
// over one another, and so get an outline and a shine.
class ComboText : public Component {
  FIELDS(ComboText)
  Ref<Object> content;
  std::vector<Ref<Label>> textTitle, textMultiplier;  // the texts of the word and of the number, the rearmost first
  Ref<CanvasGroup> canvas;
  float showScale = 1;  // as it appears
  float zoomScale = 1.2f, zoomDuration = 0.2f;  // It grows to this scale, in so many seconds.
  eEase zoomEase = eEase::OutQuad;
  float fadeOutDuration = 0.5f;
  eEase fadeOutEase = eEase::OutQuad;

  void LoadConfig(const ComboFxConfigItem& config);  // its colors
  void SetMultiplierText(int combo);
  void PlayShowAnim();

 private:
  void Paint(const std::vector<Ref<Label>>& texts, const ComboFxConfigItem& config);
  void SetGradient(Label* text, const ColorGradient& gradient);
};
