/*
 * Shows short-lived texts: points, praise and combos. ScoreUp and ComplimentText are filled by
 * Init, which starts a routine that hands them back to the pool after one or two seconds.
 * ComboText takes its colours and number first and then PlayShowAnim, which switches the object
 * off at its end; switching it on is left to the caller.
 */
#include "gameplay/interface/FloatingTexts.h"

#include "engine/animation/Tween.h"
#include "engine/render/TextRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/chain/GamePool.h"
#include "gameplay/session/GameplayConfigs.h"

FIELDS_OF(ScoreUp, Text)
FIELDS_OF(ComplimentText, Contents, Text, Optional(ContentText))
FIELDS_OF(ComboText, content, textTitle, textMultiplier, canvas, showScale, zoomScale, zoomDuration, zoomEase, fadeOutDuration,
          fadeOutEase)

namespace {
constexpr float SEEN_TO = 3.71f;  // texts farther aside would be cut by the edge of the screen

void BackToPool(Object* text) {
  // The pool may be gone by the time a text has finished waiting; then the text is left where it
  // is.
  if (GamePool::scorePool) GamePool::scorePool->Despawn(text);
}
}  // namespace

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
  position.x = Clamp(position.x, -SEEN_TO, SEEN_TO);
  object->SetPosition(position);
  Text->text = std::to_string(score);
  // The index is held within Contents: with three terms, -1 gives the first and 7 the last.
  if (ContentText && !Contents.empty())
    ContentText->text = Terms::Get(Contents[std::min(size_t(std::max(index, 0)), Contents.size() - 1)] + "_Name");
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
  size_t count = texts.size();
  if (count > 0) SetGradient(texts[0], config.under1Gradient);
  if (count > 1) texts[1]->color = config.under2VertexColor;
  if (count > 2) texts[2]->color = config.above1VertexColor;
  if (count > 3) SetGradient(texts[3], config.above2Gradient);
}

// Lines of text run from one colour down to another. The material is the text's own from then on.
void ComboText::SetGradient(Label* text, const ColorGradient& gradient) {
  // A copy, since recolouring a shared material would change the other texts that use it.
  auto own = std::make_shared<Material>(text->material ? *text->material : Material());
  own->topColor = Lerp(gradient.topLeft, gradient.topRight, 0.5f);
  own->bottomColor = Lerp(gradient.bottomLeft, gradient.bottomRight, 0.5f);
  text->material = own;
}

void ComboText::SetMultiplierText(int combo) {
  std::string number = "X" + std::to_string(combo);
  for (const Ref<Label>& text : textMultiplier) text->SetText(number);
}

void ComboText::PlayShowAnim() {
  // A new combo can come while the last still fades, so the old tweens go before alpha and scale
  // are reset.
  Tweens::Kill(canvas.Get());
  Tweens::Kill(content.Get());
  canvas->alpha = 1;
  content->SetLocalScale(showScale);
  // Zoom and fade start together; with the default 0.2 s and 0.5 s the object is hidden after 0.5
  // s, when the longer one ends.
  Tweens::Sequence()
      .Append(Tweens::Scale(content.Get(), zoomScale, zoomDuration).SetEase(zoomEase))
      .Join(Tweens::Fade(canvas, 0, fadeOutDuration).SetEase(fadeOutEase))
      .OnComplete(Do(this, [this] { SetActive(false); }));
}
