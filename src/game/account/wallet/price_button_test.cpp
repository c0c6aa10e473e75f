/*
 * Loads the price button from content into a test scene and checks that its words end before the
 * plate, and that a purchase doesn't at once look like missing money. Both tests write the gold in
 * CurrencyData directly and then let the scene run, because the button trims its words and looks
 * at the purse in OnUpdate.
 */
#include "game/account/wallet/price_button.h"

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/text.h"
#include "game/test_scene_testing.h"

// "Podhorse falls in one hit, not 2" ran into 13,060.
TEST(PriceButton, WordsEndBeforeTheirPrice) {
    TestScene scene;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    PriceButton& button = Instantiate(LoadNow("parts/PriceButton"), screen.Get())->Need<PriceButton>();
    button.Need<Rect>().SetSizeDelta({680, 96});
    CurrencyData::instance().gold = 1'000'000;
    for (const int price : {850, 13'060, 123'456}) {
        button.Show(CurrencyData::Gold, price);
        button.ShowGain("Podhorse falls in one hit, not 2");
        scene.Run(0.2f);
        const Rect &plate = *button.plate, &name = *button.nameRect, &gain = button.gainText->Need<Rect>();
        EXPECT_LT(name.offsetMax().x, plate.offsetMin().x) << price;
        EXPECT_LT(gain.offsetMax().x, plate.offsetMin().x) << price;
    }
}

// "36 short" looked as if he had not got the level that he had just paid.
TEST(PriceButton, NothingIsMissingForWhatIsPaid) {
    TestScene scene;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    PriceButton& button = Instantiate(LoadNow("parts/PriceButton"), screen.Get())->Need<PriceButton>();
    int& gold = CurrencyData::instance().gold;
    gold = 44;
    button.Show(CurrencyData::Gold, 40);
    // The drop of 40 equals the price, so it counts as just paid, and one second stays below the
    // limit of two.
    gold = 4;
    scene.Run(1);  // until the next page is there
    EXPECT_FALSE(button.shortText->object().activeSelf());
    button.Need<Button>().interactable = false;
    // Longer than the limit, but a button that can't be pressed doesn't count the time.
    scene.Run(3);
    EXPECT_FALSE(button.shortText->object().activeSelf()) << "he looks at what he has got";
    button.Need<Button>().interactable = true;
    // Together with the first second this passes the limit, so Show runs again and finds 36
    // missing.
    scene.Run(2);
    EXPECT_TRUE(button.shortText->object().activeSelf());
}
