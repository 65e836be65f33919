// Clip.h: recorded movement. A file below assets/Clips holds a set of clips, with the states and skins that use them.
// Clip.Read.cpp reads it.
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
// A track names a child, and what changes there. A key is `time:value`, with commas inside a value. After a slash stands the ease
// on the way from the key before it: Linear if there is none, while Step holds the old value until the key. Sprites may be a
// sequence: first..last@pictures per second.
//
// Properties are pos (on interface objects the anchored position), x, y, z, angle, angleX, angleY, scale, scaleX, scaleY, size,
// width, height, active, color, alpha, sprite, and any field with numbers as Component.field.
//
// <Clips name="Tuk" use="Clips/Gun"> begins as that other set. Its own clips and states take the place of those with the same
// names.
#pragma once
#include "engine/tweens/Ease.h"
#include "engine/types/Fields.h"

class Sprite;

ENUM(eWrapMode, Once, Loop, PingPong)

// Times are in seconds.
struct ClipKey {
  float time = 0;
  std::array<float, 4> value{};  // as many numbers as the property has
  eEase ease = eEase::Linear;    // on the way here
  bool step = false;             // The old value stays until this key.
  Res<Sprite> sprite;            // in place of `value`, for the property "sprite"
};

struct ClipTrack {
  std::string path;      // of the child; empty: the player's own object
  std::string property;  // see ClipProperty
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
  std::vector<ClipEvent> events;  // in order of their times

  bool Loops() const { return wrap != eWrapMode::Once; }
};

// A state of an Animator, which starts with the first one of the file. Each clip is also a state with its name, unless the file
// says otherwise.
struct ClipState {
  std::string name;
  Res<Clip> clip;         // may be none
  std::string next;       // the state that follows when the clip has ended; empty: it stays in this one
  std::string trigger;    // Animator::SetTrigger with this name leads here from any state.
  std::string speedName;  // the parameter (Animator::SetFloat) by which the speed is multiplied; may be empty
  float speed = 1;
};

// Other sprites for a figure: see Skeleton.
struct ClipSkin {
  std::string name;
  std::vector<std::pair<std::string, Res<Sprite>>> parts;  // the path of each child, and its sprite
};

class ClipSet : public Resource {
 public:
  std::vector<Res<Clip>> clips;  // in the order of the file
  std::vector<ClipState> states;
  std::vector<ClipSkin> skins;

  // The first one with this name, or none.
  Res<Clip> Find(std::string_view name, bool ignoreCase = false) const;
  const ClipState* FindState(std::string_view name) const;
  const ClipSkin* FindSkin(std::string_view name) const;

  // What is wrong is left out, and logged with the file's name and line. None if the text is no XML.
  static Res<ClipSet> Parse(std::string_view xml, std::string name);
};
