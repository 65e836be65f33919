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
#include "tools/pathtool/MoveableControl.h"

class EditBridgePopup;
class LineRenderer;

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
  void Select(MoveableControl* control);  // nullptr for none.
  void Select(const MapThing& thing);

  // ---- The selected thing
  void Delete();
  void Double();                // Copies decoration. For a boss it does the same as AddPlace, and for other things nothing.
  void AddPlace();              // Gives a boss another place to appear at: the selected one, or else the first one.
  int GetOrderInLayer() const;  // 0 if the thing has no layer.
  void SetOrderInLayer(int layer);

 private:
  // Gives the next handle to this thing. `count` is the number of handles that are in use.
  void Add(size_t& count, const MapThing& thing, Object* target);
  void AddBosses(size_t& count);
  std::vector<Ref<MoveableControl>> handles;
};
