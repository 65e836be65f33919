/*
 * Registers the "Pages" page: three sheets side by side in a PageView, with a scrolling list
 * inside the middle one. Start gives the sheets to the view and then listens to it. From then on
 * the view reports movement and rest, and the page only writes these reports into the label at the
 * bottom. The buttons for left and right are wired to the view in the layout, not in code.
 */
#include "engine/lists/PageView.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"

// Pages side by side, the middle one with a list of its own: sideways drags move the pages, others the list.
class PagesPage : public Component {
  FIELDS(PagesPage)
  Ref<PageView> pages;
  Ref<Label> state;
  // Three objects of the layout share this name. Their position in the vector becomes their page
  // number, so the order decides which sheet is first.
  std::vector<Ref<Object>> sheets;

  void Start() override {
    // Pages count from zero, so the three sheets become 0, 1 and 2, and startPage="1" in the
    // layout means the middle one. The layout also states maxPage="3", which has to agree with the
    // number of sheets.
    for (size_t i = 0; i < sheets.size(); i++) pages->SetPage(sheets[i], int(i));
    // Both handlers are attached after the sheets are set, so nothing raised while that happens
    // reaches the label.
    pages->onMoved.Add(this, &PagesPage::OnMoved);
    pages->onSettled.Add(this, &PagesPage::OnSettled);
  }
  // std::to_string writes six decimals, and the first four characters are kept: 1.25 becomes
  // "1.250000" and then "1.25". The rest is cut and not rounded, so 1.999 reads 1.99; a minus sign
  // costs one decimal.
  void OnMoved(float, float page) { state->SetText("at " + std::to_string(page).substr(0, 4)); }
  // Adds one for the reader, so page 0 is called page 1. OnMoved shows the position as it comes,
  // counted from zero: a rest at 1.00 reads as page 2 here.
  void OnSettled(int page, bool) { state->SetText("settled on page " + std::to_string(page + 1)); }
};
FIELDS_OF(PagesPage, pages, state, sheets)

static GalleryPage page(60, "Pages", R"(
<PagesPage at="fill">
  <ScrollView name="pages" with="Image,RectMask,PageView" color="#00000000" horizontal="true" vertical="false" content="content"
      at="fill" pos="0,60" size="0,-160" maxPage="3" startPage="1" buttonLeft="../left" buttonRight="../right">
    <Object name="content" at="fillLeft" pivot="0,0.5">
      <Object name="sheets"><Image sprite="UI/Panel" at="fill" size="-60,-40"><Label at="fill" size="-120,0" fontSize="50" color="#5c2a16" text="First page. Swipe left."/></Image></Object>
      <Object name="sheets"><Image sprite="UI/Panel" at="fill" size="-60,-40">
        <ScrollView with="Image,RectMask" color="#00000000" at="fill" size="-110,-120" content="rows">
          <VerticalLayout name="rows" with="SizeFitter" at="fillTop" pivot="0.5,1" spacing="12" vertical="PreferredSize" controlWidth="true" expandWidth="true">
            <Image use="Parts/Row" icon.sprite="Icons/Calendar" title.text="Scroll me up and down"/><Image use="Parts/Row" icon.sprite="Icons/Mail" title.text="or swipe to the sides"/>
            <Image use="Parts/Row" icon.sprite="Icons/Gift" title.text="Row 3"/><Image use="Parts/Row" icon.sprite="Icons/Key" title.text="Row 4"/>
            <Image use="Parts/Row" icon.sprite="Icons/Coins" title.text="Row 5"/><Image use="Parts/Row" icon.sprite="Icons/Crown" title.text="Row 6"/>
            <Image use="Parts/Row" icon.sprite="Icons/Medal" title.text="Row 7"/><Image use="Parts/Row" icon.sprite="Icons/Team" title.text="Row 8"/>
            <Image use="Parts/Row" icon.sprite="Icons/Ticket" title.text="Row 9"/><Image use="Parts/Row" icon.sprite="Icons/Trophy" title.text="Row 10"/>
            <Image use="Parts/Row" icon.sprite="Icons/Target" title.text="Row 11"/><Image use="Parts/Row" icon.sprite="Icons/Star" title.text="Row 12"/>
          </VerticalLayout>
        </ScrollView></Image></Object>
      <Object name="sheets"><Image sprite="UI/Panel" at="fill" size="-60,-40"><Label at="fill" size="-120,0" fontSize="50" color="#5c2a16" text="Last page. It stretches, and comes back."/></Image></Object>
    </Object>
  </ScrollView>
  <Button name="left" with="Image" sprite="UI/RoundBlue" at="bottomLeft" pos="40,20" size="110,114"><Image sprite="Icons/Back" size="60,60"/></Button>
  <Button name="right" with="Image" sprite="UI/RoundBlue" at="bottomRight" pos="-40,20" size="110,114"><Image sprite="Icons/Next" size="60,60"/></Button>
  <Label name="state" at="bottom" pos="0,40" size="600,60" color="#5c2a16"/>
</PagesPage>)");
