// FirstTouch.h: knows what the player owned before touching anything in this run. Goods that come by themselves until then,
// as the last prize of an event, come on the player's other devices, too. So they are no difference between two progresses,
// and no reason to ask the player which progress goes on (see CopyState.h).
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class FirstTouch : public SingletonMono<FirstTouch>, public ISaveData {
  FIELDS(FirstTouch)
  std::string belongings;  // the mark of what the player owned before; "" after the first touch, and while no account is concerned

  void Await();  // The game has started, or the player leaves it for a while: waits for the next touch.
  void End();  // From now on the player does something.
  void Note(const std::string& mark);  // What the player owns now was got without a touch. Does nothing after the first one.
  // The mark of what the player has got by playing. It leaves out what came by itself before the first touch.
  std::string OwnMark() const;

  void RegisterSaveData() override;
  std::string GetData() override { return belongings; }
  void SetData(const std::string& data) override { belongings = data; }

 private:
  Routine CRAwait();
  RoutineHandle crAwait;
};
