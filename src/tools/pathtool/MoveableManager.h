// MoveableManager.h: lets the designer change the things on a map: decoration, bridges, tunnels, bosses, and the places of the
// gun.
//
//   drag       moves a thing; with R held it turns the thing, with S it scales it, and with N all that goes in steps
//   Delete     deletes the selected thing
//   Ctrl + D   copies decoration; gives a boss another place to appear at after a hit
//
// Each thing has a handle (MoveableControl). The handle knows which entry of the level the thing is, and moves the object that
// the session shows for it.
#pragma once
#include "framework/core/Singleton.h"
#include "tools/pathtool/WorldPicker.h"

class EditBridgePopup;
class LineRenderer;

enum class eThing : int { MapItem, Adornment, Gun, Boss, BossPlace };

class MoveableControl : public Component, public IWorldDrag {
  FIELDS(MoveableControl)
  eThing kind = eThing::MapItem;
  int index = 0;       // In the level's list of this kind. The places of all bosses are counted through.
  Ref<Object> target;  // The object that the session shows.

  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override;

 private:
  enum eMode { Move, Turn, Scale } mode = Move;
  Vec2 offset;                   // From the place that was pressed to the thing.
  Vec2 before;                   // Where the mouse was in the frame before.
  float turned = 0, scaled = 1;  // The angle in degrees and the scale, before they are rounded to steps.
  bool needBackUp = false;
};

class MoveableManager : public ManualSingletonMono<MoveableManager> {
  FIELDS(MoveableManager)
  Ref<MoveableControl> handle;  // The template of handles.
  Ref<LineRenderer> frame;      // Drawn around the selected thing.
  Ref<EditBridgePopup> bridgePopup;
  Ref<MoveableControl> selected;
  static inline Event<> OnSelectedChanged;

  void Awake() override;
  void Update() override;
  // Gives a handle to everything on the map, or hides all handles. Call it each time the session has built the level.
  void Setup(bool on);
  void Select(MoveableControl* thing);
  void Select(eThing kind, int index);
  void Delete();
  void Double();
  void AddPlace();  // Gives a boss another place to appear at.

  // Writes into the level where the thing stands now.
  void Write(const MoveableControl& thing);
  int GetOrderInLayer() const;  // Of the selected thing. Only decoration, bridges and tunnels have a layer; for others it is 0.
  void SetOrderInLayer(int layer);

 private:
  // Gives the next handle to this thing. `count` is the number of handles that are in use.
  void Add(size_t& count, eThing kind, int index, Object* target);
  void AddBosses(size_t& count);
  std::vector<Ref<MoveableControl>> handles;
};
