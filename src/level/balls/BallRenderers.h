// BallRenderers.h: all that is drawn of a ball, with its cover and its token. These parts come from pools, and change when
// the ball does. This class lets them share one sorting layer, one order in it, and one mask.
#pragma once
#include "engine/core/Ref.h"

class Object;
class Renderer;
enum class eMaskInteraction : int;

class BallRenderers {
 public:
  // The ball has got other parts.
  void FindAll(const Object& ball);
  // Parts that come later get this order, too.
  void SetLayer(int layer);
  void ShowInLayer(int layer);  // until Refresh, or until they get another layer
  void Refresh() { ShowInLayer(currentLayer); }
  void SetLayerName(std::string_view name);
  void SetMaskInteraction(eMaskInteraction interaction);
  void ForgetMask();  // for a new ball, before FindAll

 private:
  std::vector<Ref<Renderer>> renders;
  std::vector<Ref<Renderer>> layered;  // those of `renders` that no sorting group of the ball draws
  int currentLayer = 0;
  eMaskInteraction maskInteraction{};
};
