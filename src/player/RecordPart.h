// RecordPart.h: the base of the classes that make up GameData. Each of them looks after its own part of the player's record.
// They change it through Store and Change, which mark the record for the next save. The record and its parts belong to GameData
// and live exactly as long, so a part may keep references to them.
#pragma once
#include "framework/core/ISaveData.h"

class RecordPart {
 protected:
  explicit RecordPart(ISaveData& whole) : whole(whole) {}
  RecordPart(const RecordPart&) = delete;

  template <class T>
  void Store(T& field, const std::type_identity_t<T>& value) {
    field = value;
    MarkForSave();
  }
  // The same, but an equal value marks nothing.
  template <class T>
  void Change(T& field, const std::type_identity_t<T>& value) {
    if (field != value) Store(field, value);
  }
  void MarkForSave() { whole.SetDataChanged(); }

 private:
  ISaveData& whole;  // GameData
};
