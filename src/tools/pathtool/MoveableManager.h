// MoveableManager.h: the things on a map under the designer's hand: decoration, bridges, tunnels, bosses and the places of the
// gun. A drag moves, with R held it turns, with S it scales; N keeps to steps. Delete takes the chosen one away, Ctrl+D doubles
// decoration, and gives a boss another place to turn up at.
//
// Each thing gets a handle of the tool's own, which knows its place in the record and moves what the session shows.
#pragma once
#include "framework/core/Singleton.h"
#include "tools/pathtool/WorldPicker.h"

class EditBridgePopup;
class LineRenderer;

enum class eThing : int { MapItem, Adornment, Gun, Boss, BossPlace };

class MoveableControl : public Component, public IWorldDrag {
  FIELDS(MoveableControl)
  eThing kind = eThing::MapItem;
  int index = 0;       // in the record's list of this kind; the places of all bosses count as one
  Ref<Object> target;  // what the session shows

  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override;

 private:
  enum eMode { Move, Turn, Scale } mode = Move;
  Vec2 offset, before;
  float turned = 0, scaled = 1;
  bool needBackUp = false;
};

class MoveableManager : public ManualSingletonMono<MoveableManager> {
  FIELDS(MoveableManager)
  Ref<MoveableControl> handle;  // template
  Ref<LineRenderer> frame;      // around the chosen one
  Ref<EditBridgePopup> bridgePopup;
  Ref<MoveableControl> selected;
  static inline Event<> OnSelectedChanged;

  void Awake() override;
  void Update() override;
  // After each build of the level: a handle for everything that is there.
  void Setup(bool on);
  void Select(MoveableControl* thing);
  void Select(eThing kind, int index);
  void Delete();
  void Double();
  void AddPlace();  // for a boss

  // Writes where the chosen thing stands now into the record.
  void Write(const MoveableControl& thing);
  int GetOrderInLayer() const;  // of what has a layer: decoration, bridges and tunnels
  void SetOrderInLayer(int layer);

 private:
  void Add(size_t& count, eThing kind, int index, Object* target);
  std::vector<Ref<MoveableControl>> handles;
};
