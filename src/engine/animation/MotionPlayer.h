// MotionPlayer.h: plays clips on an object and its children. ClipPlayer, Animator and Skeleton are its three faces.
//
// A clip writes only while it runs, last its end pose. Several can run at once, one on each layer; higher layers write
// later. A long frame raises every event that it passes, in order.
#pragma once
#include "engine/scene/Component.h"

class Clip;
class ClipSet;
class MotionPlayer;
enum class eWrapMode : int;

// A clip that was started. When there was none to play, it has ended at once.
class Playing {
 public:
  Playing() = default;
  Playing(const MotionPlayer* player, uint32_t run, float length) : player(player), run(run), length(length) {}

  bool Running() const;
  explicit operator bool() const { return Running(); }
  // In seconds at normal speed; 0 when there was none.
  float Length() const { return length; }
  // When the clip has played to its end; at once when it is not running. Not called when it is replaced or stopped.
  const Playing& OnComplete(Action<> call) const;

  // co_await waits until it has ended or is replaced or stopped.
  bool await_ready() const { return !Running(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    WaitFor wait{eWait::Condition};
    wait.test = [](void* data) { return !static_cast<Playing*>(data)->Running(); };
    wait.testData = this;
    handle.promise().Wait(wait);
  }
  void await_resume() const {}

 private:
  Ref<MotionPlayer> player;
  uint32_t run = 0;
  float length = 0;
};

class MotionPlayer : public Component {
  FIELDS(MotionPlayer)
  Res<ClipSet> clips;
  float speed = 1;
  bool realTime = false;  // goes on while the game's time stands still

  // Raised with the clip's name when it has ended, is replaced or is stopped.
  Event<const std::string&> onEnd;

  void OnDisable() override;

  Res<Clip> FindClip(std::string_view name, bool ignoreCase = false) const;
  // In seconds; 0 when there is no such clip.
  float LengthOf(std::string_view clip) const;
  float LengthOf(int clip) const;
  // Plays on by this much, now.
  void Advance(float seconds);

 protected:
  MotionPlayer() = default;

  // From a time in seconds. A fade leads from the present pose into the clip.
  Playing Begin(int layer, const Res<Clip>& clip, eWrapMode wrap, double from = 0, float fade = 0);
  void StopLayer(int layer);
  int LayerCount() const { return int(layers.size()); }
  // What a layer plays or has played last; none when nothing or stopped.
  const Clip* ClipOn(int layer) const;
  bool RunningOn(int layer) const;
  Playing PlayingOn(int layer) const;
  float TimeOn(int layer) const;  // in seconds, with all passes of a loop
  void SetTimeOn(int layer, float seconds);
  void SetPaceOn(int layer, float pace);
  // There is nothing to play: that ends at once.
  Playing Missing(std::string_view what, std::string_view name) const;
  // A clip has played to its end on this layer; what is started here takes over in the same frame.
  virtual void OnClipEnd(int layer) {}

 private:
  friend class Playing;
  friend struct MotionStep;
  struct Run;
  Run* On(int layer) const;
  void Step();
  void AdvanceLayer(size_t layer, double seconds);
  std::shared_ptr<Run> FindRun(uint32_t id) const;

  std::vector<std::shared_ptr<Run>> layers;
  bool listed = false;  // among those that are stepped
};
