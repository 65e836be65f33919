// MotionPlayer.h: plays clips on an object and its children. ClipPlayer, Animator and Skeleton are its three faces.
//
// A clip writes only while it runs, last its end pose. Several can run at once, one on each layer; higher layers write
// later. A long frame raises every event that it passes, in order.
#pragma once
#include "engine/animation/Clip.h"
#include "engine/scene/Component.h"

class MotionPlayer;

// A clip that was started. When there was none to play, it has ended at once.
class Playing {
 public:
  Playing() = default;
  Playing(MotionPlayer* player, uint32_t run, float length) : player(player), run(run), length(length) {}

  bool Running() const;
  explicit operator bool() const { return Running(); }
  // In seconds at normal speed; 0 when there was none.
  float Length() const { return length; }
  // When the clip has played to its end; at once when there is none. Not called when it is replaced or stopped.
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

  MotionPlayer();
  ~MotionPlayer() override;
  void OnDisable() override;

  Clip* FindClip(std::string_view name, bool ignoreCase = false) const { return clips ? clips->Find(name, ignoreCase) : nullptr; }
  // In seconds; 0 when there is no such clip.
  float LengthOf(std::string_view clip) const;
  float LengthOf(int clip) const;
  // Plays on by this much, now.
  void Advance(float seconds);

 protected:
  struct Binding;
  struct Run;
  friend class Playing;
  friend struct MotionStep;

  // From a time in seconds. A fade leads from the present pose into the clip.
  Playing Start(int layer, Clip* clip, bool loop, float from, float pace, float fade);
  void StopLayer(int layer);
  Run* On(int layer) const;
  Playing Missing(const char* what, std::string_view name) const;
  // A clip has played to its end on this layer.
  virtual void OnClipEnd(int layer) {}

 private:
  std::vector<std::unique_ptr<Run>> layers;
  uint32_t lastRun = 0;
};
