// RecordView.cpp: finds the part of the level that a view shows, and refreshes views.
#include "tools/editor/RecordView.h"

#include "tools/editor/LevelEditorUI.h"

// Places are joined from the topmost view down to this one, and the resulting path is looked up in
// the editor's level at each call. Refreshing starts at a view's own widgets and then goes on to
// the views below it. Lists need that order, since ShowCopies gives the rows their places before
// the rows look up their values.
FIELDS_OF(RecordView, place)

std::string RecordView::FullPlace() const {
  const RecordView* above = object->Parent() ? object->Parent()->GetInParents<RecordView>() : nullptr;
  const std::string start = above ? above->FullPlace() : "";
  const bool needsDot = !start.empty() && !place.empty();
  return start + (needsDot ? "." : "") + place;
}

ValuePlace RecordView::Value() {
  std::string path = FullPlace();
  LevelConfig& level = Editor().levelConfig;
  return path.empty() ? ValuePlace{&TypeOf<LevelConfig>(), &level} : FindValue(LevelConfig::StaticType(), &level, path);
}

void RecordView::Refresh() {
  Show();
  RefreshBelow(object);
}

void RecordView::RefreshBelow(Object* top) {
  // Goes through a copy of the list, since a Show further down can add rows among these children.
  for (Object* child : std::vector(top->Children())) {
    if (!child->ActiveSelf() || child->Ending()) continue;
    // A view refreshes its own subtree, so the walk goes deeper only through objects without a
    // view.
    if (auto* view = child->Get<RecordView>()) view->Refresh();
    else RefreshBelow(child);
  }
}

std::vector<Object*> RecordView::ShowCopies(Object* row, size_t count) {
  row->SetActive(false);
  std::vector<Object*> copies;
  const TypeInfo& kind = row->Components().at(0)->Type();
  for (Object* child : row->Parent()->Children())
    if (child != row && !child->Components().empty() && &child->Components()[0]->Type() == &kind) copies.push_back(child);
  while (copies.size() < count) {
    Object* made = Instantiate(row, row->Parent());
    made->SetSiblingIndex(row->SiblingIndex() + 1 + int(copies.size()));  // In front of the widgets that follow the list.
    copies.push_back(made);
  }
  for (size_t i = 0; i < copies.size(); i++) {
    if (auto* view = copies[i]->Get<RecordView>()) view->place = std::to_string(i);
    copies[i]->SetActive(i < count);
  }
  // Surplus copies were hidden above and are left out of the result.
  copies.resize(count);
  return copies;
}
