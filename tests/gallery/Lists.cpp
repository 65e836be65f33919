/*
 * Registers the "Lists" page, where one component is the source of two lists: a strip of 28
 * pictures and a long list of 3000 rows. Start hands the page to both lists, which then ask it for
 * the count, the sizes and the rows. Each of these answers first tells the lists apart by pointer.
 * Rows are taken from three templates in an inactive object and filled from the index alone, so no
 * data is stored.
 */
#include "engine/lists/ListView.h"
#include "engine/lists/ScrollView.h"
#include "engine/pictures/Atlas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"

// One type serves all three templates. The headline has only a title and the picture has no text
// or amount, so those fields are optional; the title is not, which is why the picture carries an
// inactive label of that name.
class GalleryRow : public ListRow {
  FIELDS(GalleryRow)
  Ref<Image> icon;
  Ref<Label> title, text, amount;
};
FIELDS_OF(GalleryRow, Optional(icon), title, Optional(text), Optional(amount))

// Three thousand players, with a headline before each hundred.
class ListsPage : public Component, public IListSource {
  FIELDS(ListsPage)
  Ref<ListView> players, pictures;
  Ref<GalleryRow> row, headline, picture;

  void Start() override {
    players->SetSource(this);
    pictures->SetSource(this);
  }
  void ToTop() { players->JumpTo({.row = 0}, 0.6f); }
  // Brings the middle of row 1510 to the middle of the view. MakeRow marks the same index as the
  // own row, so the two numbers must stay equal.
  void ToMe() { players->JumpTo({.row = 1510, .rowPart = 0.5f, .viewPart = 0.5f}, 0.6f); }

  int RowCount(ListView* list) override { return list == players.Get() ? 3000 : 28; }
  // Pictures take 190. Among the players, an index divisible by 100 is a headline of 90 and any
  // other a row of 140; MakeRow must use the same test, or sizes and rows no longer match.
  float RowSize(ListView* list, int index) override { return list != players.Get() ? 190 : index % 100 ? 140 : 90; }
  ListRow* MakeRow(ListView* list, int index) override {
    if (list == pictures.Get()) {
      auto* made = list->Take<GalleryRow>(picture);
      made->icon->sprite = Atlas::Find("Icons/Avatar/" + std::to_string(index));
      return made;
    }
    if (index % 100 == 0) {
      auto* made = list->Take<GalleryRow>(headline);
      // Index 0 gives "Places 1 to 100", index 100 gives "Places 101 to 200". A headline uses up
      // its index, so no player has the number 100.
      made->title->SetText("Places " + std::to_string(index + 1) + " to " + std::to_string(index + 100));
      return made;
    }
    auto* made = list->Take<GalleryRow>(row);
    made->icon->sprite = Atlas::Find("Icons/Avatar/" + std::to_string(index % 28));
    made->title->SetText(index == 1510 ? "You" : "Player " + std::to_string(index));
    made->text->SetText("Level " + std::to_string(3200 - index));
    // The last index, 2999, gives 3; with more than 3001 rows the amount would fall below zero.
    made->amount->SetText(std::to_string(9000 - index * 3));
    // Set for both cases, so the background does not depend on what the taken row showed before.
    made->Get<Image>()->sprite = Atlas::Find(index == 1510 ? "UI/RowOwn" : "UI/Row");
    return made;
  }
};
FIELDS_OF(ListsPage, players, pictures, row, headline, picture)
METHODS_OF(ListsPage, ToTop, ToMe)

static GalleryPage page(50, "Lists", R"(
<ListsPage at="fill">
  <Object active="false">
    <GalleryRow name="row" use="Parts/Row"/>
    <GalleryRow name="headline" size="100,90"><Label name="title" at="fill" font="Title" fontSize="40" color="#9c6c48"/></GalleryRow>
    <GalleryRow name="picture" size="190,190"><Image name="icon" size="150,150"/><Label name="title" active="false"/></GalleryRow>
  </Object>
  <ScrollView use="Parts/List" name="pictures" at="fillTop" pos="0,-20" size="-40,190" ListView.horizontal="true"/>
  <ScrollView use="Parts/List" name="players" at="fill" pos="-20,-30" size="-100,-430" spacing="10" paddingAfter="10" verticalBar="../bar"/>
  <ScrollBar use="Parts/ScrollBar" name="bar" at="fillRight" pos="-20,-30" size="28,-430"/>
  <Button use="Parts/BlueButton" at="bottom" pos="-200,30" label.text="Top" click="ToTop"/>
  <Button use="Parts/GreenButton" at="bottom" pos="200,30" label.text="My place" click="ToMe"/>
</ListsPage>)");
