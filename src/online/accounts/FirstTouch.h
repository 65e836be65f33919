// FirstTouch.h: who only opens the game has done nothing yet. What comes by itself meanwhile, as the last prize of an event, comes
// in his other progress, too: it is no reason to ask him which one he wants.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class FirstTouch : public SingletonMono<FirstTouch>, public ISaveData {
  FIELDS(FirstTouch)
  std::string belongings;  // a mark of what he owned before; empty once he has touched anything

  void Await();  // he opens the game, or leaves it for a while
  void End();    // from now on he does something himself
  void Note(const std::string& mark);  // that is his without any doing

  void RegisterSaveData() override;
  std::string GetData() override { return belongings; }
  void SetData(const std::string& data) override { belongings = data; }

 private:
  Routine CRAwait();
  RoutineHandle crAwait;
};
