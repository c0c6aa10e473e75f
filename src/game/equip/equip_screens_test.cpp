/*
 * Plays through the screens for tools as a player would, by clicking scene paths, and compares
 * what they show with the state of the account. Open builds a fresh scene for a named account and
 * waits for the list; Confirm carries a payment through its window and back to the growth page.
 * Much happens asynchronously, so the tests run the scene until a condition holds before they read
 * a result. Texts and amounts that an action will change are copied beforehand. Where the strength
 * of the leader matters, a StrengthSince is created before the change and asked after it.
 */
#include "data/equip_rows.h"
#include "data/json.h"
#include "engine/core/random.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/scroll_view.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_grid.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_list_canvas.h"
#include "game/equip/equip_option_row.h"
#include "game/equip/equip_order.h"
#include "game/equip/equip_text.h"
#include "game/equip/tool_choice.h"
#include "game/player_view_testing.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

namespace {

// Prefixes of the paths to click and to read; what follows them names an object below the list or
// the growth page.
const std::string kList = "EquipListCanvas/Content/";
const std::string kGrowth = "EquipInfoGrowthCanvas/Content/";

TimeSpaceData& Inventory() {
    return TimeSpaceData::instance();
}

EquipDataPtr Worn(int slot) {
    return Inventory().GetEquippedDataByType(slot);
}

}  // namespace

/// Everything is done with a finger, once the Loft's screen is open.
class EquipScreens : public testing::Test {
protected:
    void Open(const std::string& account, int slot) {
        // Replaces any scene left from an earlier call, which lets a test open several accounts
        // one after the other.
        scene.emplace(account);
        // The canvas appears later, so the slot is handed over in the callback, and the wait below
        // precedes any click.
        UIInstanceManager::instance().ShowCanvasAsync("EquipListCanvas",
                                                      [=] { EquipListCanvas::instance().RefreshInfo(slot); });
        // A failed ASSERT in a helper ends only the helper; the calling test goes on.
        ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipListCanvas"); }));
        scene->Frames(5);
    }
    void Click(const std::string& path) { scene->Click(path); }
    void PickMaterial() { Click(kGrowth + "Well/Grid/Rows/ItemCell"); }
    /// Agrees, looks at what has come of it, and goes on.
    void Confirm(const std::string& window) {
        scene->Frames(5);
        Click(window + "/Panel/Pay");
        ASSERT_TRUE(scene->RunUntil([&] { return TestScene::IsShown(window + "/Exit"); }, 15));
        // Read while the result is still open, because the next click closes it.
        changed = TestScene::TextOf(window + "/Result/Status/Name");
        Click(window + "/Dim");
        ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipInfoGrowthCanvas"); }, 5));
        scene->Frames(5);
    }
    void StartAgain() {
        // Only the scene is loaded again. The TestScene stays, and with it its back end, so what
        // the account holds afterwards has come through there.
        Scene::Load();
        ASSERT_TRUE(scene->RunUntilBuilt());
    }

    std::optional<TestScene> scene;
    std::string changed;  ///< what the last result was about
};

TEST_F(EquipScreens, AToolIsPutOnAndSharpenedAndTheBackEndKnows) {
    Open("loft", TimeSpaceData::Sword);
    // Created before the tool is put on, as the gain is measured from this moment.
    const StrengthSince leader;
    Click(kList + "Well/Grid/Rows/ItemCell");
    // Copied before the click, since putting the tool on may change what the card says.
    const std::string promised = TestScene::TextOf(kList + "Chosen/Card/Value");
    Click(kList + "Chosen/Equip");
    // Relies on an empty slot at the start; otherwise the wait would end at once and prove
    // nothing.
    ASSERT_TRUE(scene->RunUntil([] { return Worn(TimeSpaceData::Sword) != nullptr; }));
    EXPECT_GT(leader.attack(), 0);
    EXPECT_EQ("Attack " + promised, leader.growth().TellAttack());
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipEmptySlotTypeCanvas"); }));
    EXPECT_TRUE(EquipInfoGround::instance().IsShowEquippedObject());

    Click(kList + "Reopen");
    Click(kList + "Worn/Sharpen");
    PickMaterial();
    // Taken after the material is picked but before it is paid for, so the differences come from
    // the payment alone.
    const int gold = CurrencyData::instance().gold, items = Inventory().inventoryItemCount();
    Click(kGrowth + "Pages/EquipEnhanceCanvas/Price");
    Confirm("EquipEnhanceConfirmCanvas");
    EXPECT_LT(CurrencyData::instance().gold, gold);
    EXPECT_EQ(Inventory().inventoryItemCount(), items - 1);

    // Kept as plain values, so that the comparison after loading does not rest on objects from
    // before it.
    const std::string sabre = Worn(TimeSpaceData::Sword)->uniqueId;
    const int level = Worn(TimeSpaceData::Sword)->enhanceLevel, left = CurrencyData::instance().gold;
    StartAgain();
    // Must be an ASSERT, because the next lines dereference the tool.
    ASSERT_TRUE(Worn(TimeSpaceData::Sword));
    EXPECT_EQ(Worn(TimeSpaceData::Sword)->uniqueId, sabre);
    EXPECT_EQ(Worn(TimeSpaceData::Sword)->enhanceLevel, level);
    EXPECT_EQ(CurrencyData::instance().gold, left);
}

// Its button looked as if it was forbidden, and worked.
TEST_F(EquipScreens, AToolWithWhichOneHitsNoHarderIsPutOnByAPlainButton) {
    Open("veteran", TimeSpaceData::Sword);
    // With the best tool worn, any other one in the grid brings no gain, which is the case that
    // this test needs.
    ToolChoice::TakeBest();
    scene->Run(3);
    // The list was opened before the change and has to be filled again for the new state.
    EquipListCanvas::instance().RefreshInfo(TimeSpaceData::Sword);
    scene->Frames(5);
    const EquipDataPtr best = Worn(TimeSpaceData::Sword);
    Click(kList + "Well/Grid/Rows/ItemCell");
    // The two buttons exclude each other: without a gain the usual one is hidden and the plain one
    // takes its place.
    EXPECT_FALSE(TestScene::IsShown(kList + "Chosen/Equip"));
    Click(kList + "Chosen/EquipAnyway");
    EXPECT_TRUE(scene->RunUntil([&] { return Worn(TimeSpaceData::Sword) != best; }, 5));
}

TEST_F(EquipScreens, TheMarkOfAToolIsWhatThePageOfTheLeaderGainsByIt) {
    int marked = 0;
    for (const char* account : {"loft", "veteran"}) {
        Open(account, TimeSpaceData::Axe);
        // One cell of the open list serves for the tools of every slot. Initialize fills it anew
        // each time, so the list need not be opened per slot.
        auto& cell = TestScene::Find(kList + "Well/Grid/Rows/ItemCell")->Need<EquipCanvasListItem>();
        for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
            for (const EquipDataPtr& tool : Inventory().GetEquipListByType(slot)) {
                cell.Initialize(tool);
                // Text and mark are read before the tool is put on, because they are relative to
                // what is worn now.
                const std::string promised = cell.gainText->text;
                const bool isBetter = cell.betterObject->activeSelf();
                const EquipDataPtr worn = Worn(slot);
                const StrengthSince leader;
                Inventory().OnEquip(tool, false);
                const int gain = leader.attack();
                // A gain that makes him hit 12 percent harder must read "+12%". No gain, or a
                // loss, must leave the text empty.
                EXPECT_EQ(promised, gain > 0 ? '+' + std::to_string(leader.growth().HitsHarder()) + '%' : "")
                    << account << ' ' << tool->equipId;
                EXPECT_EQ(isBetter, gain > 0) << account << ' ' << tool->equipId;
                // Restores the slot, so that each tool is measured from the same starting point. A
                // slot that was empty is emptied again.
                worn ? Inventory().OnEquip(worn, false) : Inventory().OnUnequip(*tool);
                marked += gain > 0;
            }
        }
    }
    // Without a single better tool, the checks above would pass on empty texts alone.
    EXPECT_GT(marked, 0);
}

/// The presentation goes on waiting for an answer; the player must still be able to agree.
TEST_F(EquipScreens, ARefusalInTheMiddleOfAPresentationCanBeAnswered) {
    Open("veteran", TimeSpaceData::Axe);
    Click(kList + "Well/Grid/Rows/ItemCell");
    Click(kList + "Chosen/Sharpen");
    Click(kGrowth + "Pages/EquipEnhanceCanvas/Transfer/Switch");
    PickMaterial();
    Click(kGrowth + "Pages/EquipEnhanceCanvas/Price");
    scene->Frames(5);
    // Set up only now, just before agreeing, so that the refusal meets the request that the
    // transfer sends.
    scene->backend->Disturb("Enhance", {.kind = Backend::Disturbance::eKind::Refusal});
    Click("EquipTransferConfirmCanvas/Panel/Pay");
    // Gives the presentation time to begin and the refusal time to arrive before the message is
    // answered.
    scene->Run(5);
    Click("OkCanvas/Panel/Yes");
    // Agreeing has to lead back to a scene that is built completely.
    EXPECT_TRUE(scene->RunUntilBuilt());
}

TEST_F(EquipScreens, WhatCannotGetAnySharperAsksForNoTools) {
    Open("veteran", TimeSpaceData::Axe);
    Click(kList + "Worn/Sharpen");
    // A message takes the place of the grid, and the button for picking automatically goes as
    // well.
    EXPECT_EQ(TestScene::TextOf(kGrowth + "Well/Empty"), "It can't get any sharper.");
    EXPECT_FALSE(TestScene::IsShown(kGrowth + "Well/Grid/Rows/ItemCell"));
    EXPECT_FALSE(TestScene::IsShown(kGrowth + "Pages/EquipEnhanceCanvas/AutoSelect"));
    scene->Frames(30);
    // No covered text may be the label of the transfer switch, which would mean that something
    // lies on top of it.
    for (const std::string& covered : CoveredTexts())
        EXPECT_EQ(covered.find("Transfer/Label"), std::string::npos) << covered;
    Click(kGrowth + "Tabs/Options");
    // Options can still be raised on a tool that is as sharp as it gets, so materials are offered
    // there again.
    EXPECT_TRUE(TestScene::IsShown(kGrowth + "Well/Grid/Rows/ItemCell"));
}

TEST_F(EquipScreens, ATransferHandsOverTheHookToo) {
    Open("veteran", TimeSpaceData::Axe);
    // Holding the pointer keeps the old tool readable after the inventory has dropped it.
    const EquipDataPtr before = Worn(TimeSpaceData::Axe);
    Click(kList + "Well/Grid/Rows/ItemCell");  // the same hatchet, not sharpened
    Click(kList + "Chosen/Sharpen");
    Click(kGrowth + "Pages/EquipEnhanceCanvas/Transfer/Switch");
    PickMaterial();
    // Read before paying, to be compared with the real gain at the very end.
    const std::string promised = scene->TextOf(kGrowth + "Pages/EquipEnhanceCanvas/Price/Gain");
    EXPECT_EQ(scene->TextOf(kGrowth + "Pages/EquipEnhanceCanvas/Price/Label"), "Inherit");
    Click(kGrowth + "Pages/EquipEnhanceCanvas/Price");
    Confirm("EquipTransferConfirmCanvas");
    // The sharpened tool was worn and served as the material, so the receiving one must now be
    // worn in its place.
    EXPECT_NE(Worn(TimeSpaceData::Axe), before);
    // The transfer costs one level: a tool at level 10 hands over 9.
    EXPECT_EQ(Worn(TimeSpaceData::Axe)->enhanceLevel, before->enhanceLevel - 1);
    EXPECT_EQ(Inventory().FindEquipData(before->uniqueId, TimeSpaceData::Axe), nullptr);

    const float sharp = Worn(TimeSpaceData::Axe)->mainStatusValue;
    // The promise is relative to the receiving tool before it was sharpened. Its value is
    // therefore brought back to level 0 for the snapshot and then restored, which makes the
    // difference exactly the gain of the transfer.
    Worn(TimeSpaceData::Axe)->OnEnhance(0);
    const StrengthSince leader;
    Worn(TimeSpaceData::Axe)->mainStatusValue = sharp;
    // The value was written straight into the tool, so the inventory has to be told before the
    // leader's strength is read again.
    Inventory().OnChangedEquippedData();
    EXPECT_EQ(promised, leader.growth().TellAttack());
}

TEST_F(EquipScreens, ValuesAreRaisedAndFittingsSwapped) {
    Open("veteran", TimeSpaceData::Shield);
    const auto open = [&] {
        Click(kList + "Worn/Card/Fittings");
        scene->Frames(5);
    };
    const std::string page = kGrowth + "Pages/EquipOptionCanvas/";
    const EquipDataPtr cover = Worn(TimeSpaceData::Shield);
    open();
    // Copied, since the exchange below changes the option itself.
    const eActorStatus kind = cover->GetOption(0)->statusType;
    const int swaps = cover->transmuteRemainCount;
    // The account must have an exchange left, or the steps below could not be carried out.
    ASSERT_GT(swaps, 0);
    Click(page + "Tool/Option1");
    Click(page + "Tool/Transmute/Switch");
    PickMaterial();
    Click(page + "Price");
    // This question does not have to come, so it is answered only when it is there.
    if (TestScene::IsShown("YesNoCanvas")) Click("YesNoCanvas/Panel/Yes");
    Confirm("EquipTransmuteConfirmCanvas");
    // An exchange must bring another kind of option, not the same kind with a new value.
    EXPECT_NE(cover->GetOption(0)->statusType, kind);
    EXPECT_EQ(cover->transmuteRemainCount, swaps - 1);

    // Choosing the main value also leaves the exchange, which is for options alone; the same price
    // button now leads to amplifying.
    Click(page + "Tool/Main");
    const float main = cover->mainOption;
    PickMaterial();
    Click(page + "Price");
    Confirm("EquipAmplifyMainConfirmCanvas");
    EXPECT_NE(cover->mainOption, main);
    // The whole way through the window must send a single request.
    EXPECT_EQ(scene->CountCalls("AmplifyMain"), 1);
}

TEST_F(EquipScreens, AFittingIsRaisedUnderItsOwnName) {
    Open("veteran", TimeSpaceData::Shield);
    const EquipData::RandomOptionInfo& fitting = *Worn(TimeSpaceData::Shield)->GetOption(0);
    // A copy of the number, because the reference above belongs to the tool that is about to be
    // raised.
    const float value = fitting.value;
    Click(kList + "Worn/Card/Fittings");
    scene->Frames(5);
    Click(kGrowth + "Pages/EquipOptionCanvas/Tool/Option1");
    PickMaterial();
    // Skips the first seven characters and lets stof read up to the first one that is no part of a
    // number. If "1.5%" follows them, the promise is 0.015.
    const float promised = std::stof(scene->TextOf(kGrowth + "Pages/EquipOptionCanvas/Price/Gain").substr(7)) / 100;
    Click(kGrowth + "Pages/EquipOptionCanvas/Price");
    if (TestScene::IsShown("YesNoCanvas")) Click("YesNoCanvas/Panel/Yes");
    Confirm("EquipAmplifyRandomConfirmCanvas");
    const float raised = Worn(TimeSpaceData::Shield)->GetOption(0)->value;
    EXPECT_NE(raised, value);  // with bad luck it falls
    // The promise is an upper bound, not the expected result. The small margin allows for the
    // rounding in the text.
    EXPECT_LE(raised, value + promised + 0.0001f);
    // Confirm has stored the name from the result window. Raising changes the value but not the
    // kind, so the option still gives the right name.
    EXPECT_EQ(changed, StatusName(fitting.statusType));
}

TEST_F(EquipScreens, PickedToolsPromiseWhatTheyBringToTheChosenFitting) {
    Open("veteran", TimeSpaceData::Shield);
    Click(kList + "Worn/Card/Fittings");
    scene->Frames(5);
    const std::string page = kGrowth + "Pages/EquipOptionCanvas/";
    Click(page + "Tool/Option1");
    PickMaterial();
    // The material stays picked while another option is chosen, so the text must be worked out
    // again for the new option.
    Click(page + "Tool/Option2");
    const std::string promised = scene->TextOf(page + "Price/Gain");
    // The first click takes the tool back and the second picks it again. The text must then equal
    // the one that merely changing the option produced.
    PickMaterial();
    PickMaterial();
    EXPECT_EQ(scene->TextOf(page + "Price/Gain"), promised);
}

TEST_F(EquipScreens, ThereIsRoomForTheValuesOfAllFittings) {
    Open("veteran", TimeSpaceData::Shield);
    const auto check = [&](const std::string& path) {
        auto* row = TestScene::Find(path)->Get<EquipOptionRow>();
        for (const OptionTableData& option : TableDataManager::instance().optionTable.dataArray) {
            // Made up from the table instead of taken from a tool, so that each kind of option is
            // tried at its greatest value, whether or not the account owns one.
            EquipData::RandomOptionInfo fitting{.innerGrade = option.innerGrade, .value = option.max};
            ASSERT_TRUE(ParseActorStatus(option.option, fitting.statusType));
            // A rate of 0.25 becomes 0.2496 and so needs its decimals.
            if (IsRate(fitting.statusType)) fitting.value -= 0.0004f;  // the most digits
            row->Show(&fitting);
            scene->Frames(1);
            for (const Ref<Text>& text : {row->nameText, row->valueText, row->minText, row->maxText}) {
                // The limit texts are optional, and the two pages need not both have them.
                if (!text) continue;
                // Compares the width that the text needs with the width of its area.
                EXPECT_LE(text->Measure().x, text->area().size().x) << path << ' ' << text->text;
            }
        }
    };
    // The same check runs on the card of the list and on the options page, as their rows may
    // differ in width.
    check(kList + "Worn/Card/Options/Option1");
    Click(kList + "Worn/Card/Fittings");
    scene->Frames(5);
    check(kGrowth + "Pages/EquipOptionCanvas/Tool/Option1");
}

TEST_F(EquipScreens, AFullLoftHasCellsOnlyForWhatIsSeen) {
    Open("loft", TimeSpaceData::Staff);
    Json items = Json::Array();
    // The main values rise from 12 to 14.04, so no two of these tools are equal in it.
    for (int i = 0; i < 205; ++i)
        items.Add(Json::Object({{"ItemInstanceId", "more" + std::to_string(i)},
                                {"ItemId", "Equip3001"},
                                {"CustomData", Json::Object({{"mainOp", std::to_string(12 + i * 0.01)}})}}));
    Inventory().OnRecvItemGrantResult(Json::Object({{"ItemGrantResults", items}}).Dump(), false);
    EquipListCanvas::instance().RefreshInfo(TimeSpaceData::Staff);
    scene->Frames(2);
    // The 205 new tools join seven that were there. A count above the 200 places must be coloured.
    EXPECT_EQ(TestScene::TextOf(kList + "Well/Count"), "<color=#FF2200>212</color> / 200");

    const EquipGrid& grid = *EquipListCanvas::instance().grid;
    ScrollView& view = *grid.Get<ScrollView>();
    // Far fewer cells than tools: they are reused while scrolling, which the rest of the test
    // depends on.
    EXPECT_LT(view.content->object().children().size(), 50u);
    const EquipDataPtr chosen = grid.items().front(), last = grid.items().back();
    Click(kList + "Well/Grid/Rows/ItemCell");
    const auto seen = [&](const EquipDataPtr& item) -> EquipCanvasListItem* {
        // A cell that is switched off may still hold a tool from earlier, so only active ones
        // count as seen.
        for (const SceneObject* cell : view.content->object().children())
            if (cell->activeSelf() && cell->Get<EquipCanvasListItem>()->equipData == item)
                return cell->Get<EquipCanvasListItem>();
        return nullptr;
    };
    // Far beyond the end on purpose; the view has to stop at its last row, as the last tool must
    // be visible next.
    view.SetOffset({0, 1e6f});
    scene->Frames(2);
    EXPECT_FALSE(seen(chosen));
    ASSERT_TRUE(seen(last));
    // A reused cell must not keep the mark of the tool that it showed before.
    EXPECT_FALSE(seen(last)->selectObject->activeSelf());
    view.ScrollToStart();
    scene->Frames(2);
    ASSERT_TRUE(seen(chosen));
    // The choice belongs to the tool and not to the cell, so the mark returns when the tool
    // scrolls back into view.
    EXPECT_TRUE(seen(chosen)->selectObject->activeSelf());
}

TEST_F(EquipScreens, SpareToolsBecomeGold) {
    scene.emplace("veteran");
    UIInstanceManager::instance().ShowCanvasAsync("EquipSellCanvas");
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipSellCanvas"); }));
    scene->Frames(5);
    const int gold = CurrencyData::instance().gold, items = Inventory().inventoryItemCount();
    Click("EquipSellCanvas/Content/AutoSelect");
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("AutoSelectCanvas"); }));
    Click("AutoSelectCanvas/Panel/Apply");
    // Picking automatically stops at the limit of twenty, so the count is known without knowing
    // the account's tools.
    EXPECT_EQ(TestScene::TextOf("EquipSellCanvas/Content/Well/Count"), "Picked: 20 of 20");
    Click("EquipSellCanvas/Content/Sell");
    // The gold comes only with the answer, and the number of tools is read after that.
    ASSERT_TRUE(scene->RunUntil([&] { return CurrencyData::instance().gold > gold; }));
    EXPECT_EQ(Inventory().inventoryItemCount(), items - 20);
}

TEST_F(EquipScreens, TheCrateTakesApartWhatIsSpareButNotWhatOneWouldPutOn) {
    scene.emplace("loft");
    const auto open = [&] {
        UIInstanceManager::instance().ShowCanvasAsync("EquipReconstructCanvas");
        ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipReconstructCanvas"); }));
        scene->Frames(5);
    };
    open();
    const std::string crate = "EquipReconstructCanvas/Content/";
    // Slots without a better tool have nothing to check, and their null pointer is skipped.
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr next = Inventory().FindBetterEquip(slot))
            EXPECT_EQ(std::ranges::count(ListSpareEquip(), next), 0) << slot;
    Inventory().AutoEquip();
    ASSERT_TRUE(scene->RunUntil([] { return !Inventory().HasBetterEquip(); }));
    scene->Run(1);
    EXPECT_FALSE(TestScene::IsShown("AutoEquipResultCanvas")) << "a page has words of its own";
    // Left and opened again, so that the list is built from what is spare now that the better
    // tools are worn.
    Click(crate + "Back");
    open();
    EXPECT_FALSE(TestScene::IsShown(crate + "Well/Empty"));
    const int spare = int(ListSpareEquip().size()), all = Inventory().inventoryItemCount();
    ASSERT_GT(spare, 0);
    Click(crate + "AutoSelect");
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("AutoSelectCanvas"); }));
    Click("AutoSelectCanvas/Panel/Apply");
    Click(crate + "Main");
    // Reached only if every spare tool was picked and taken apart, and nothing else.
    ASSERT_TRUE(scene->RunUntil([=] { return Inventory().inventoryItemCount() == all - spare; }));
    scene->Frames(2);
    EXPECT_TRUE(TestScene::IsShown(crate + "Well/Empty"));
    // With nothing picked, the text falls back to how full the Loft is.
    EXPECT_EQ(TestScene::TextOf(crate + "Well/Count"), GetString("EquipUI_LoftCount", InventoryCountText()));
}

TEST_F(EquipScreens, TheLobbyMakesRoomForTheCrateAlsoAfterItsBox) {
    scene.emplace("veteran");
    scene->Click("LobbyCanvas/Menu");  // the title goes
    scene->Run(1);
    // Set directly, so that the main button opens a box at once instead of taking tools apart.
    Inventory().reconstructPoint = 10000;
    // Makes sure that the menu can be seen at first; otherwise its absence later would say
    // nothing.
    ASSERT_TRUE(TestScene::IsShown("LobbyCanvas/Menu"));
    UIInstanceManager::instance().ShowCanvasAsync("EquipReconstructCanvas");
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipReconstructCanvas"); }));
    scene->Frames(5);
    Click("EquipReconstructCanvas/Content/Main");
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("RandomBoxScreenCanvas/Background"); }, 5));
    scene->Run(4);
    Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipBoxResultCanvas/Panel/Buttons/Done"); }, 20));
    scene->Run(1);
    Click("EquipBoxResultCanvas/Panel/Buttons/Done");
    ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipReconstructCanvas"); }, 5));
    // The box has covered the page and gone again. The page is back, so the menu must still make
    // room for it.
    EXPECT_FALSE(TestScene::IsShown("LobbyCanvas/Menu"));
    scene->Press(eKey::Escape);
    scene->Frames(2);
    // Leaving the page has to bring the menu back.
    EXPECT_TRUE(TestScene::IsShown("LobbyCanvas/Menu"));
}

TEST_F(EquipScreens, ALookInHasteEndsWhereItBeganAndTheToolWaitsForAFinger) {
    Open("loft", TimeSpaceData::Axe);
    const Transform& camera = Camera::main()->transform();
    const auto look = [&](const std::string& button) {
        Click(button);
        ASSERT_TRUE(scene->RunUntil([] { return TestScene::IsShown("EquipInfoDetailCanvas"); }));
        scene->Run(1);
        const Transform& tool = EquipInfoGround::instance().equipRootTransform->transform;
        const Quat before = tool.rotation();
        scene->Run(1);
        // The tool is compared with itself a second later and must not have turned, as no finger
        // has moved it.
        EXPECT_EQ(tool.rotation(), before);
        Click("EquipInfoDetailCanvas/Back");
        ASSERT_TRUE(scene->RunUntil([] { return !TestScene::IsShown("EquipInfoDetailCanvas"); }));
        scene->Run(1);
    };
    Click(kList + "Well/Grid/Rows/ItemCell");
    look(kList + "Chosen/Card/Detail");  // the camera has not arrived yet
    // Copied as a value, because camera is a reference that moves along. It is the place to which
    // the hasty look has returned.
    const Vec3 place = camera.position();
    look(kList + "Chosen/Card/Detail");
    // Exact, since a look must restore the place where it began and not merely come near it.
    EXPECT_EQ(camera.position(), place);
    scene->Run(1);
    Click(kList + "Back");
    scene->Run(1);
    UIInstanceManager::instance().ShowCanvasAsync("EquipListCanvas",
                                                  [] { EquipListCanvas::instance().RefreshInfo(TimeSpaceData::Axe); });
    scene->Run(1);
    // Here the camera has travelled by itself after the list was opened anew, so a small deviation
    // is allowed.
    EXPECT_NEAR(Length(camera.position() - place), 0, 0.001f) << "where it stands when nobody is in haste";
}

/// Half-hidden, their last tab could hardly be read.
TEST_F(EquipScreens, AFortuneLeavesTheTabsFree) {
    for (const char* language : {"ENG", "KOR"}) {
        Open("finished", TimeSpaceData::Axe);
        // Set before the growth page opens, so that its tabs are built with the words of this
        // language.
        UIString::instance().Initialize(language);
        Click(kList + "Worn/Sharpen");
        scene->Run(1);
        const auto edge = [](const std::string& path, float side) {
            // Gives the x of an edge in pixels, -1 for the left and 1 for the right, with PixelOf
            // as the middle. Width is in canvas units and needs the scale: a middle of 500, a
            // width of 200 and a scale of 2 put the edges at 300 and 700.
            const SceneObject& object = *TestScene::Find(path);
            return Hand::PixelOf(object).x +
                   side * object.Need<Rect>().width() / 2 * object.GetInParents<Canvas>()->scaleFactor();
        };
        // The gold grows towards the tabs, so its left edge must stay to the right of their right
        // edge.
        EXPECT_GT(edge(kGrowth + "Money/Gold", -1), edge(kGrowth + "Tabs", 1))
            << TestScene::TextOf(kGrowth + "Money/Gold/Value");
    }
}
