#include "gameplay/balls/TNTBombBall.h"

#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(TNTBombBall)

void TNTBombBall::CreateDrillLine(::PathController* path) {
  Object* from = RollixGlobalConfig::I->rollixObject.TNTBombBall;
  if (!from) return;
  path->tntList.push_back(GamePoolManager::OtherPool()->Spawn(from)->Get<TNTBombBall>());
}

void TNTBombBall::RemovePlayersFirst(::PathController* path) {
  for (size_t i = 0; i < path->tntList.size(); i++) {
    if (path->tntList[i]->isBot) continue;
    GamePoolManager::OtherPool()->Despawn(path->tntList[i]->object);
    path->tntList.erase(path->tntList.begin() + long(i));
    return;
  }
}
