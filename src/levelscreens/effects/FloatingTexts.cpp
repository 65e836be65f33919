// FloatingTexts.cpp: texts appear over a level, and leave again.
#include "levelscreens/effects/FloatingTexts.h"

#include "engine/text/TextRenderer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "level/config/ComboFxConfig.h"
#include "level/effects/GamePool.h"

FIELDS_OF(ScoreUp, Text)
FIELDS_OF(ComplimentText, Contents, Text, Optional(ContentText))
FIELDS_OF(ComboText, content, textTitle, textMultiplier, canvas, showScale, zoomScale, zoomDuration, zoomEase, fadeOutDuration,
          fadeOutEase)

static void BackToPool(Object* text) {
  if (GamePool::scorePool) GamePool::scorePool->Despawn(text);
}

// ---- ScoreUp

void ScoreUp::Init(const std::string& score) {
  Text->text = score;
  StartRoutine(CRDespawn());
}

void ScoreUp::Init(const std::string& score, Vec3 position, bool) {
  object->SetPosition(position);
  Init(score);
}

void ScoreUp::SetColor(Color color) { Text->color = color; }

Routine ScoreUp::CRDespawn() {
  co_await Seconds(1);
  BackToPool(object);
}

// ---- ComplimentText

void ComplimentText::Init(int index, Vec3 position, int score) {
  constexpr float FARTHEST = 3.71f;  // A text that is farther from the middle would be cut by the edge of the screen.
  position.x = Clamp(position.x, -FARTHEST, FARTHEST);
  object->SetPosition(position);
  Text->text = std::to_string(score);
  if (ContentText && !Contents.empty()) {
    const int praise = Clamp(index, 0, int(Contents.size()) - 1);
    ContentText->text = Terms::Get(Contents[size_t(praise)] + "_Name");
  }
  StartRoutine(CRDespawn());
}

Routine ComplimentText::CRDespawn() {
  co_await Seconds(2);
  BackToPool(object);
}

// ---- ComboText

void ComboText::LoadConfig(const ComboFxConfigItem& config) {
  Paint(textTitle, config);
  Paint(textMultiplier, config);
}

void ComboText::Paint(const std::vector<Ref<Label>>& texts, const ComboFxConfigItem& config) {
  const size_t count = texts.size();
  if (count > 0) SetGradient(texts[0], config.under1Gradient);
  if (count > 1) texts[1]->color = config.under2VertexColor;
  if (count > 2) texts[2]->color = config.above1VertexColor;
  if (count > 3) SetGradient(texts[3], config.above2Gradient);
}

// Texts can only change their color from top to bottom, so each side gets the mean of its two colors.
void ComboText::SetGradient(Label* text, const ColorGradient& gradient) {
  // Other texts may use the same material, so this text gets a copy.
  auto ownMaterial = std::make_shared<Material>(text->material ? *text->material : Material());
  ownMaterial->topColor = Lerp(gradient.topLeft, gradient.topRight, 0.5f);
  ownMaterial->bottomColor = Lerp(gradient.bottomLeft, gradient.bottomRight, 0.5f);
  text->material = ownMaterial;
}

void ComboText::SetMultiplierText(int combo) {
  const std::string number = "X" + std::to_string(combo);
  for (const Ref<Label>& text : textMultiplier) text->SetText(number);
}

void ComboText::PlayShowAnim() {
  Tweens::Kill(canvas.Get());
  Tweens::Kill(content.Get());
  canvas->alpha = 1;
  content->SetLocalScale(showScale);
  Tweens::Sequence()
      .Append(Tweens::Scale(content.Get(), zoomScale, zoomDuration).SetEase(zoomEase))
      .Join(Tweens::Fade(canvas, 0, fadeOutDuration).SetEase(fadeOutEase))
      .OnComplete(Do(this, [this] { SetActive(false); }));
}
