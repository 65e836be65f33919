// CollectionAlbumController.cpp: lists the albums, and counts what the player has.
#include "collection/CollectionAlbumController.h"

#include "cards/CollectionManager.h"
#include "collection/CardRows.h"
#include "collection/CollectionPackMakerPopup.h"
#include "collection/CollectionSetPopups.h"
#include "collection/CollectionSetView.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "services/store/SubScriptionManager.h"

FIELDS_OF(CollectionAlbumController, scroller, rowSetViewPf, rowSetVipViewPf, setCountText, cardCountText, setCountFill,
          cardCountFill)
METHODS_OF(CollectionAlbumController, OnPackMakerClicked, OnInfoButtonClicked)

void CollectionAlbumController::OnEnable() {
  // Each of these events ends in Prefresh, which updates the visible rows and the totals without
  // giving the list its source again.
  Listen(CollectionManager::OnCompletedSet, &CollectionAlbumController::OnCompletedSet);
  Listen(CollectionManager::OnOpennedPack, &CollectionAlbumController::OnOpennedPack);
  Listen(CollectionManager::OnIsUnlockVipChinaChanged, &CollectionAlbumController::OnIsUnlockVipChinaChanged);
  Listen(SubScriptionManager::EventOnUpdateUISubScription, &CollectionAlbumController::Prefresh);
}

void CollectionAlbumController::Reload() {
  // Both vectors are filled before the list gets its source, because RowCount and MakeRow read
  // them.
  membersSets = CollectionSetCardConfig::I->GetShownSets(true);
  sets = CollectionSetCardConfig::I->GetShownSets(false);
  scroller->SetSource(this);
  UpdateTotals();
}

// Doesn't ask again which albums are shown. An album that joins or leaves the selection appears or
// goes only with the next Reload.
void CollectionAlbumController::Prefresh() {
  scroller->RefreshVisible();
  UpdateTotals();
}

void CollectionAlbumController::UpdateTotals() {
  // Progress holds what the player has in x and the total in y: 3 of 12 gives the text "3/12" and
  // a bar filled to 0.25. Without the casts to float, the division would give 0 until everything
  // is complete.
  auto show = [](Int2 progress, const Ref<Label>& text, const Ref<Image>& fill) {
    text->SetText(std::to_string(progress.x) + "/" + std::to_string(progress.y));
    fill->SetFill(float(progress.x) / float(progress.y));
  };
  show(CollectionManager::I->GetTotalSetProgress(), setCountText, setCountFill);
  show(CollectionManager::I->GetTotalCardProgress(), cardCountText, cardCountFill);
}

void CollectionAlbumController::OnPackMakerClicked() { CollectionPackMakerPopup::OpenInTeam(); }
void CollectionAlbumController::OnInfoButtonClicked() { BaseMenu::Show(CollectionTutorialInAreaCollection::identifier); }

// ---- The list

int CollectionAlbumController::RowCount(ListView*) {
  // With 2 albums for members, 7 others and 3 in a row, this is 2 + 3 = 5 rows.
  return int(membersSets.size()) + CardRows::Count(sets.size(), rowSetViewPf->setViews.size());
}
// Rows for members get the height of the normal template too, so both templates must have the same
// height.
float CollectionAlbumController::RowSize(ListView*, int) { return rowSetViewPf->object->Size().y; }

ListRow* CollectionAlbumController::MakeRow(ListView* list, int index) {
  // With 2 albums for members, row 1 gives -1 and is a row for members, while row 2 gives 0 and is
  // the first normal row.
  const int indexAfterMembers = index - int(membersSets.size());
  const bool isForMembers = indexAfterMembers < 0;
  if (isForMembers) {
    auto* row = list->Take<CollectionRowSetVipView>(rowSetVipViewPf);
    row->UpdateUI({membersSets[size_t(index)]});
    return row;
  }
  auto* row = list->Take<CollectionRowSetView>(rowSetViewPf);
  row->UpdateUI(CardRows::In(sets, indexAfterMembers, row->setViews.size()));
  return row;
}
