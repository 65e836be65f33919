// MotionPlayer.h: plays clips on an object and its children. ClipPlayer, Animator and Skeleton derive from it: they choose
// the clips.
//
// A clip writes only while it runs, and leaves its last pose. Several clips can run at once, one on each layer, and higher
// layers write later. If a long frame passes several events of a clip, it raises them all, in their order.
#pragma once
#include "engine/scene/Component.h"

class Clip;
class ClipRun;
class ClipSet;
class MotionPlayer;
enum class eWrapMode : int;
struct ClipEvent;

// A clip that was started. If there was none to play, it has ended at once.
class Playing {
 public:
  Playing() = default;
  Playing(const MotionPlayer* player, uint32_t run, float length) : player(player), run(run), length(length) {}

  bool Running() const;
  explicit operator bool() const { return Running(); }
  // In seconds at normal speed; 0 if there was none.
  float Length() const { return length; }
  // Calls when the clip has played to its end, or at once if it isn't running. There is no call when it is replaced or
  // stopped.
  const Playing& OnComplete(Action<> call) const;

  // co_await waits until it has ended, is replaced or is stopped.
  auto operator co_await() const {
    return Until([clip = *this] { return !clip.Running(); });
  }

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

  // None if there is no such clip.
  Res<Clip> FindClip(std::string_view name, bool ignoreCase = false) const;
  // In seconds; 0 if there is no such clip. A clip's number is its place in the file.
  float LengthOf(std::string_view clip) const;
  float LengthOf(int clip) const;
  // Plays on by so many seconds, now.
  void Advance(float seconds);

  // ---- For MotionFrames.cpp
  void MoveInFrame();
  bool IsAnythingRunning() const;
  bool isMovedInFrames = false;

 protected:
  MotionPlayer() = default;

  // Plays a clip from a time in seconds. With a fade it begins in the present pose, and leads into the clip in so many
  // seconds.
  Playing Begin(int layer, const Res<Clip>& clip, eWrapMode wrap, double from = 0, float fade = 0);
  void StopLayer(int layer);
  int LayerCount() const { return int(layers.size()); }

  // What a layer plays, or has played last; none after StopLayer.
  const Clip* ClipOn(int layer) const;
  Playing PlayingOn(int layer) const;
  bool RunningOn(int layer) const;
  float TimeOn(int layer) const;  // in seconds, with all passes of a loop
  void SetTimeOn(int layer, float seconds);
  void SetPaceOn(int layer, float pace);
  // A clip has played to its end on this layer. What is started here goes on in the same frame.
  virtual void OnClipEnd(int layer) {}

  // Logs what this player lacks, as in `Missing("has no clip", name)`. Gives a Playing that has ended.
  Playing Missing(std::string_view what, std::string_view name) const;

 private:
  friend class Playing;
  ClipRun* RunOn(int layer) const;
  std::shared_ptr<ClipRun> FindRunning(uint32_t id) const;
  void MoveLayer(size_t layer, double seconds);
  void TellEnd(int layer, const ClipRun& run);
  void Replace(int layer, std::shared_ptr<ClipRun> run);
  void RaiseClipEvent(const ClipRun& run, const ClipEvent& event);

  std::vector<std::shared_ptr<ClipRun>> layers;  // none where a layer has nothing. Calls may replace a run while it is moved.
};
