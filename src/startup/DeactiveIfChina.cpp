/*
 * Switches its object off on waking if GameManager::IsChina is set.
 */
#include "startup/DeactiveIfChina.h"

#include "startup/GameManager.h"

FIELDS_OF(DeactiveIfChina)

void DeactiveIfChina::Awake() {
  if (GameManager::IsChina) SetActive(false);
}
