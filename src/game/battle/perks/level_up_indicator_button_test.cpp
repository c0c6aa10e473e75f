/*
 * Checks the cards and titles of the choice against the loaded tables: pictures, sentences about
 * other packs, room for the texts in two languages, and the marks and numbers of packs he has.
 * CardTest opens the choice in SetUp, after which its tests fill the first card through SetInfo or
 * write into the canvas texts and measure them. Language, window size and chapter are shared
 * state, so a test sets those it depends on before it fills or measures anything.
 */
#include "game/battle/perks/level_up_indicator_button.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/json.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/own_records.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_pack_cause.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/perks/level_up_testing.h"
#include "game/battle/skill_processor.h"
#include "game/player_view_testing.h"

/// What stands on a card and can be seen, within the edges of the card.
struct CardTest : LevelUpTest {
    // Card() reaches into the canvas's buttonList, so the choice is opened here before a test body
    // runs.
    void SetUp() override {
        LevelUpTest::SetUp();
        Win(1);
        scene.Run(2);
    }
    static LevelUpIndicatorButton& Card() { return *LevelUpIndicatorCanvas::instance().buttonList[0]; }
    // Gives the part's area in the card's own space, by way of world space, so parts at different
    // depths can be compared with each other. Mapping two corners is enough as long as nothing is
    // turned or mirrored.
    static Area On(const SceneObject& card, const Rect& part) {
        const auto place = [&](const Vec2& corner) {
            return Vec2(card.transform.InverseTransformPoint(part.transform().TransformPoint(Vec3(corner, 0))));
        };
        return {place(part.area().min), place(part.area().max)};
    }
    /// What tells of another skill and takes the most room; "" when nothing does.
    static std::string LongestLineWithAnother(const LevelPackTableData& row) {
        // The empty line keeps the set from being empty, so max_element has something to return
        // for a pack without partners.
        std::set<std::string> lines{""};
        for (const LevelPackTableData& other : TableDataManager::instance().levelPackTable.dataArray) {
            // Tried in both directions, since either pack may name the other; the one that names
            // comes first in the key, as it does in TellWhatChanges.
            for (const auto& [helped, helper] : {std::pair(&row, &other), std::pair(&other, &row)})
                if (std::ranges::count(helped->goesWith, helper->levelPackId))
                    lines.insert(GetString("PerkWith_" + helped->levelPackId + "_" + helper->levelPackId));
            if (!other.exclusive && other.levelPackId != row.levelPackId && Feeds(row, other))
                lines.insert(GetString("PerkMore_" + other.levelPackId));
        }
        // Measured by the card's own text field, so font and language count. It leaves the last
        // measured line in that field, and the caller has to set the text again.
        return *std::ranges::max_element(lines, {}, [](const std::string& line) {
            Card().partnerText->text = line;
            return Card().partnerText->Measure().x;
        });
    }
    // Measured height at the field's own width, divided by the height of a line and rounded: 2.1
    // lines count as 2. A text whose own object is switched off has 0 lines; a hidden parent makes
    // no difference.
    static int LinesOf(Text& text) {
        const float line = text.size * text.lineStep;
        return text.object().activeSelf() ? int(std::lround(text.Measure(text.area().size().x).y / line)) : 0;
    }
};

// A white sign beside a painted fish looked like a card that nobody had finished.
TEST_F(LevelUpTest, EachSkillHasAPaintedPictureOfItsOwn) {
    std::map<std::string, std::string> shownBy;
    for (const LevelPackTableData& pack : TableDataManager::instance().levelPackTable.dataArray) {
        EXPECT_TRUE(LoadNow<Sprite>(pack.iconAddress)->IsPicture()) << pack.levelPackId;
        if (pack.dropWeight <= 0) continue;  // what only one hero learns may look like it
        // try_emplace keeps the earlier entry when the address is already there, so the message
        // can name both packs.
        const auto [other, isNew] = shownBy.try_emplace(pack.iconAddress, pack.levelPackId);
        EXPECT_TRUE(isNew) << pack.levelPackId << " looks like " << other->second;
    }
}

TEST_F(LevelUpTest, ACardSaysWhatItDoesWithAnother) {
    constexpr const char* kPartner = "LevelUpIndicatorCanvas/Content/Cards/First/Foot/Partner";
    Win(1);
    scene.Run(2);
    EXPECT_FALSE(TestScene::IsShown(kPartner));
    // Given straight to the processor and not through a choice, so the canvas stays open. The card
    // takes notice only when SetInfo is called again, and with 0 steps, because a pack he has gets
    // no such sentence.
    Hero().skillProcessor->AddLevelPack("BrightSteps", false, 0);
    LevelUpIndicatorCanvas::instance().buttonList[0]->SetInfo(
        *TableDataManager::instance().FindLevelPackTableData("LastEmbers"), 0);
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf(kPartner), "Your trail burns.");
}

TEST_F(CardTest, NothingIsCutOrTouchesTheEdge) {
    constexpr float kMargin = 6;
    LevelUpIndicatorButton& card = Card();
    // Kept so that the size can be put back at the end, for the tests that follow.
    const glm::ivec2 usual = Screen::size();
    for (const glm::ivec2 window : {usual, glm::ivec2(1280, 720)})
        for (const char* language : {"ENG", "KOR"}) {
            Screen::SetSizeWithoutWindow(window);
            UIString::instance().Initialize(language);
            // The inner condition also serves as the filter: for exclusive packs, and those
            // without drop weight, its body never runs. Other packs are shown as a new one and
            // then at each further kSteps below their max.
            for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
                for (int have = 0; have < row.max && !row.exclusive && row.dropWeight > 0;
                     have += LevelUpIndicatorCanvas::kSteps) {
                    // Found before SetInfo, because the measuring writes into partnerText.
                    const std::string line = have == 0 ? LongestLineWithAnother(row) : "";
                    card.SetInfo(row, have);
                    SCOPED_TRACE(card.nameText->text + ": " + card.descriptionText->text + " " + line);
                    // Replaces what SetInfo wrote for this hero, so that the widest sentence is
                    // tried although he has none of the partners.
                    card.partnerText->text = line;
                    card.foot->object().SetActive(!line.empty());  // as where he has the other one
                    // Gives the canvas time to place its cards for the new window and the layout
                    // time to follow the texts, before areas are read.
                    scene.Frames(2);
                    const Area whole = card.Need<Rect>().area();
                    std::vector<Rect*> parts;
                    card.object().GetAllInChildren(parts);
                    const Area picture = On(card.object(), *card.picture);
                    for (const Rect* part : parts) {
                        // The card itself is among the parts and could not lie within its own
                        // margin.
                        if (!part->object().activeInHierarchy() || &part->object() == &card.object()) continue;
                        if (part->object().name == "Gold" || part->object().parent()->name == "Gold")
                            continue;  // its face
                        const Area area = On(card.object(), *part);
                        // Place keeps 8 from the edge and the margin is 6, so a part that fills
                        // its place has 2 to spare.
                        EXPECT_TRUE(area.min.x > whole.min.x + kMargin && area.max.x < whole.max.x - kMargin &&
                                    area.min.y > whole.min.y + kMargin && area.max.y < whole.max.y - kMargin)
                            << part->object().name;
                        // In a wide window the words stand right of the picture, so a mark has to
                        // end before the picture does.
                        if (part->object().parent()->name == "Marks") {
                            EXPECT_LT(area.max.x, picture.max.x) << "its marks lie over words";
                        }
                    }
                    const Area told = On(card.object(), card.descriptionText->Need<Rect>());
                    const Area foot = On(card.object(), *card.foot);
                    // One condition for both layouts: the text ends above the foot, or begins
                    // right of it. In the upright layout words reaches as far down as the foot, so
                    // the length of the text decides. The foot's area counts even while it is
                    // hidden.
                    EXPECT_TRUE(told.min.y >= foot.max.y || told.min.x >= foot.max.x) << "it runs into its gain";
                    for (Text* text : {card.nameText.Get(), card.descriptionText.Get(), card.partnerText.Get()})
                        EXPECT_FALSE(text->object().activeInHierarchy() && IsCut(*text)) << text->text;
                    const int own = LinesOf(*card.descriptionText), others = LinesOf(*card.partnerText);
                    // The limit on lines binds only in the usual window; at 1280 by 720 more are
                    // allowed, as long as nothing is cut or leaves the margin.
                    EXPECT_TRUE((own <= 3 && others <= 2 && own + others <= 5) || window != usual)
                        << "not read at a glance";
                }
        }
    Screen::SetSizeWithoutWindow(usual);
}

TEST_F(CardTest, WhatAHeroGetsByHimselfFitsAboveHim) {
    Text& words = *LevelUpIndicatorCanvas::instance().ownPackText;
    const TableDataManager& tables = TableDataManager::instance();
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
            // Just the packs that the test of the cards leaves out as exclusive.
            if (!row.exclusive) continue;
            // Asks for the text directly, since ShowExclusive stops telling of a pack after a set
            // number of times.
            words.text = LevelUpIndicatorCanvas::TellOfOwn(row);
            EXPECT_FALSE(IsCut(words)) << words.text;
        }
    }
}

TEST_F(CardTest, TheTitleTakesOneLine) {
    Text& title = *LevelUpIndicatorCanvas::instance().titleText;
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const char* words : {"GameUI_NoHitClearReward", "GameUI_BossClearReward", "GameUI_SelectLevelPack"}) {
            SetLocalizedText(&title, GetString(words));
            // A title that is switched off would count 0 lines, so this also demands that it is
            // on.
            EXPECT_EQ(LinesOf(title), 1) << "it runs over the hero's feet: " << title.text;
        }
        // On its own because this text takes two numbers, which are filled in before it is
        // measured.
        SetLocalizedText(&title, GetString("GameUI_SelectLevelPackOf", 4, 5));
        EXPECT_EQ(LinesOf(title), 1) << title.text;
    }
}

TEST_F(CardTest, WhatHeHasIsBetterAndSaysHowMuch) {
    const auto isMarked = [](const char* mark) {
        return TestScene::IsShown(std::string("LevelUpIndicatorCanvas/Content/Cards/First/Marks/") + mark);
    };
    const LevelPackTableData& damage = *TableDataManager::instance().FindLevelPackTableData("AtkBest");
    // How much a first offer brings depends on the chapter: here 120%, while the next test gets
    // 150% for the same pack in chapter 12.
    StageManager::instance().playChapter = 1;
    Card().SetInfo(damage, 0);
    EXPECT_FALSE(isMarked("Better"));
    EXPECT_NE(Card().descriptionText->text.find("<color=#FFD15E>120%</color>"), std::string::npos);
    // SetInfo takes the steps as an argument, so the hero need not have the pack. One step is
    // worth 60%, which loses its sign before the arrow, and only the offered 150% is coloured.
    Card().SetInfo(damage, 1);
    EXPECT_TRUE(isMarked("Better"));
    EXPECT_NE(Card().descriptionText->text.find("60\u00A0›\u00A0<color=#FFD15E>150%</color>"), std::string::npos)
        << Card().descriptionText->text;
}

// "Rather: a stronger second version once I know them."
TEST_F(CardTest, AFigureThatHeHasKnownForManyRoadsIsBetter) {
    const TableDataManager& tables = TableDataManager::instance();
    StageManager::instance().playChapter = 12;
    // He has none of it, so the mark can come only from a first offer larger than kSteps.
    Card().SetInfo(*tables.FindLevelPackTableData("AtkBest"), 0);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/First/Marks/Better"));
    EXPECT_NE(Card().descriptionText->text.find("<color=#FFD15E>150%</color>"), std::string::npos);
    LevelUpIndicatorCanvas::OnSelectLevelPack("AtkBest");
    // The choice counts its steps from 0 again, before anything is added, and so reaches the level
    // that the card described.
    EXPECT_EQ(Hero().skillProcessor->GetLevelPackStackCount("AtkBest"), 3) << "he gets what it said";
    // Another pack in the same chapter stays unmarked, so the chapter alone does not make an offer
    // better. No frame runs in between, so a canvas that has begun to fade is still active here.
    Card().SetInfo(*tables.FindLevelPackTableData("Pierce"), 0);
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/First/Marks/Better"));
}
