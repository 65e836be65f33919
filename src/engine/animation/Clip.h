// Clip.h: recorded movement. A file below assets/Clips holds a set of clips, with the states and skins that use them:
//
//   <Clips name="PopupController">
//     <Clip name="Popup_Fade_In" length="0.3">
//       <Track of="Panel" scale="0:0 0.2:1.1/OutQuad 0.3:1" alpha="0:0 0.1:1"/>
//       <Track of="Panel/Star" sprite="0:Fx/Star_0..7@24" angle="0:0 0.3:360"/>
//       <Event at="0.3" call="OnEnd" argument="done"/>
//     </Clip>
//     <State name="Open" clip="Popup_Fade_In" next="Idle"/>
//     <Skin name="Red"><Part of="Flag" sprite="Flags/Red"/></Skin>
//   </Clips>
//
// A key is `time:value`, with commas inside a value and, after a slash, the ease from the key before it (Linear unless
// told; Step holds the old value until the key). Sprites may be a sequence: first..last@pictures per second.
// <Clips name="Tuk" use="Clips/Gun"> begins as that set: its own clips and states take the place of those of the same name.
// A state may have no clip: the first one of a file is what an Animator starts with.
// Properties: pos (on interface objects the anchored position), x, y, z, angle, angleX, angleY, scale, scaleX, scaleY,
// size, width, height, active, color, alpha, sprite, and any number of a component's fields as Component.field.
#pragma once
#include "engine/animation/Ease.h"
#include "engine/core/Fields.h"

class Sprite;

ENUM(eWrapMode, Once, Loop, PingPong)

struct ClipKey {
  float time = 0;
  std::array<float, 4> value{};
  eEase ease = eEase::Linear;  // on the way here
  bool step = false;
  Res<Sprite> sprite;
};

struct ClipTrack {
  std::string path;      // of the child; empty for the player's own object
  std::string property;
  std::vector<ClipKey> keys;
};

struct ClipEvent {
  float time = 0;
  std::string method;    // of a component on the player's object
  std::string argument;
};

class Clip : public Resource {
 public:
  float length = 0;
  eWrapMode wrap = eWrapMode::Once;
  std::vector<ClipTrack> tracks;
  std::vector<ClipEvent> events;  // by time

  bool Loops() const { return wrap != eWrapMode::Once; }
};

// A state of an Animator. Every clip is also a state of its own name, unless the file says otherwise.
struct ClipState {
  std::string name;
  Res<Clip> clip;
  std::string next;       // follows when the clip has ended
  std::string trigger;    // leads here from any state
  std::string speedName;  // the parameter that it is played by
  float speed = 1;
};

struct ClipSkin {
  std::string name;
  std::vector<std::pair<std::string, Res<Sprite>>> parts;  // by path
};

class ClipSet : public Resource {
 public:
  std::vector<Res<Clip>> clips;  // as in the file
  std::vector<ClipState> states;
  std::vector<ClipSkin> skins;

  // The first one of this name, or none.
  Res<Clip> Find(std::string_view name, bool ignoreCase = false) const;
  const ClipState* FindState(std::string_view name) const;
  const ClipSkin* FindSkin(std::string_view name) const;

  // Faults are logged with the file's name and line, and left out.
  static Res<ClipSet> Parse(std::string_view xml, std::string name);
};
