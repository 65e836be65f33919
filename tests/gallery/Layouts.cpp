/*
 * Registers the "Layouts" page, which shows rows, grids, shares of a width and a card that grows
 * with its content. Its two buttons call More and Less, which change the number of children in one
 * row and one grid, and the groups are left to arrange what remains. Everything else on the page
 * is layout alone. In the card, for example, six icons of 110 in four columns with gaps of 10 take
 * two lines, 470 wide and 230 high.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "gallery/Gallery.h"

// Adds and takes away children, so that groups can be watched at work.
class LayoutsPage : public Component {
  FIELDS(LayoutsPage)
  Ref<Object> row, grid;
  // The pattern for new children. It sits in the page with active="false", so it is not seen
  // itself and belongs to neither group.
  Ref<Object> cell;
  void More() {
    // The pattern is inactive, so each copy is switched on explicitly. Row and grid get one copy
    // each per click; the pattern itself stays as it is.
    for (const Ref<Object>& group : {row, grid}) Instantiate(cell.Get(), group)->SetActive(true);
  }
  void Less() {
    // Takes the last child, and leaves a group alone once a single child is left. The groups are
    // checked one by one: the row starts with 4 children, so three clicks bring it to 1 and a
    // fourth changes only the grid. An empty group would be skipped too, so the index never
    // becomes -1.
    for (const Ref<Object>& group : {row, grid})
      if (group->ChildCount() > 1) Destroy(group->Child(group->ChildCount() - 1));
  }
};
// The layout refers to these names, in name= for the fields and in click= for the methods below,
// so they have to change together.
FIELDS_OF(LayoutsPage, row, grid, cell)
METHODS_OF(LayoutsPage, More, Less)

static GalleryPage page(40, "Layouts", R"(
<LayoutsPage at="fill">
  <Image name="cell" sprite="Icons/Coin" size="90,90" active="false"/>
  <Image at="fillTop" pos="0,-30" size="-60,150" color="#00000018"><HorizontalLayout name="row" at="fill" spacing="12" padding="20,0,20,0" childAlignment="MiddleCenter">
    <Image sprite="Icons/Coin" size="90,90"/><Image sprite="Icons/Coin" size="90,90"/><Image sprite="Icons/Coin" size="90,90"/><Image sprite="Icons/Coin" size="90,90"/></HorizontalLayout></Image>
  <Image at="fillTop" pos="0,-210" size="-60,330" color="#00000018"><GridLayout name="grid" at="fill" cellSize="90,90" spacing="14,14" padding="20,10,20,10" childAlignment="MiddleCenter">
    <Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/>
    <Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/><Image sprite="Icons/Coin"/></GridLayout></Image>
  <Button use="Parts/GreenButton" at="top" pos="-200,-560" label.text="More" click="More"/>
  <Button use="Parts/OrangeButton" at="top" pos="200,-560" label.text="Less" click="Less"/>

  <Image at="fillTop" pos="0,-720" size="-60,140" color="#00000018"><HorizontalLayout at="fill" spacing="10" padding="10,10,10,10" controlWidth="true" controlHeight="true" expandHeight="true">
    <Image color="#62cf2e" with="LayoutElement" preferredWidth="160"><Label at="fill" fontSize="30" text="160"/></Image>
    <Image color="#2c9ef5" with="LayoutElement" flexibleWidth="1"><Label at="fill" fontSize="30" text="one share"/></Image>
    <Image color="#ffa51f" with="LayoutElement" flexibleWidth="2"><Label at="fill" fontSize="30" text="two shares"/></Image>
  </HorizontalLayout></Image>

  <Image sprite="UI/Card" with="VerticalLayout,SizeFitter" at="top" pivot="0.5,1" pos="0,-890" size="760,10" padding="40,44,40,40" spacing="16" childAlignment="UpperCenter" controlWidth="true" controlHeight="true" vertical="PreferredSize">
    <Label font="Title" fontSize="48" color="#5c2a16" text="A card around its content"/>
    <Label fontSize="34" color="#9c6c48" text="The text wraps at the width of the card, and the card is as high as all of it together, a nested grid included."/>
    <GridLayout cellSize="110,110" spacing="10,10" childAlignment="UpperCenter" constraint="FixedColumnCount" constraintCount="4">
      <Image sprite="Icons/Booster/Bomb"/><Image sprite="Icons/Booster/Arrow"/><Image sprite="Icons/Booster/Slow"/><Image sprite="Icons/Booster/Hammer"/>
      <Image sprite="Icons/Booster/Swap"/><Image sprite="Icons/Booster/Rainbow"/>
    </GridLayout>
    <HorizontalLayout spacing="20" childAlignment="MiddleCenter"><Button use="Parts/BlueButton" label.text="No" size="300,130"/><Button use="Parts/GreenButton" label.text="Yes" size="300,130"/></HorizontalLayout>
  </Image>
</LayoutsPage>)");
