/*
 * Writes small tables of strings, fonts and languages, then takes the one text instance through
 * English, Korean, Arabic and a region that has no rows. The order matters, as each step starts
 * from the region and fonts that the step before has left.
 */
#include "game/basics/text/ui_string.h"

#include "engine/content/content_testing.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/localized_text.h"

TEST(UIString, SpeaksTheLanguageOfThePlayer) {
    TestContent engine;
    engine.Write("installed/folders.json",
                 R"({ "assets": ["strings", "tables"], "labels": { "strings": "StringTable" } })");
    engine.Write("installed/strings/a.csv", "id,eng,kor,arb\nLv,Level {0},레벨 {0},\nTool,a {0},{0},\nSun,sun,,شمس\n");
    engine.Write("installed/tables/FontTable.csv",
                 "id,fontName,haveInApk,ignoreUnlocalizedFont\nENG,Noto Sans,1,1\nKOR,Noto Sans CJK KR,1,1\n"
                 "ARB,Noto Sans Arabic,1,0\nUnlocalized,Noto Sans,1,0\n");
    engine.Write("installed/tables/LanguageTable.csv",
                 "id,systemLanguageCode,languageName,order,useUnlocalized\nKOR,1,한국어,1,0\n");
    // The instance reads its font and language tables when it is created, so the content has to be
    // open before it is asked for.
    engine.Open();
    UIString& texts = UIString::instance();
    EXPECT_EQ(GetString("Lv"), "UID:Lv") << "nothing is known before the first scene";
    texts.Initialize("ENG");
    EXPECT_EQ(GetString("Lv", 5), "Level 5");
    EXPECT_EQ(GetString("Lv", std::vector<std::string>{"{Sun}"}), "Level sun") << "parameters may be ids";
    EXPECT_EQ(GetString("Moon"), "UID:Moon");
    EXPECT_EQ(GetString("Lv", std::vector<std::string>()), "Level {0}");
    // One is for "Moon", the other for "Lv" without a value. The early "UID:Lv" was silent because
    // no strings were loaded yet.
    EXPECT_EQ(Log::TakeErrors().size(), 2u) << "a developer wants to hear of both";
    texts.Initialize("KOR");
    EXPECT_EQ(GetString("Lv", 5), "레벨 5");
    EXPECT_EQ(GetString("Sun"), "sun") << "what is not translated stays English";
    EXPECT_EQ(texts.localizedFont().name, "Noto Sans CJK KR");
    texts.Initialize("ARB");
    EXPECT_NE(GetString("Sun"), "شمس") << "letters stand in the order in which they are drawn";
    // The row ARB has 0 for ignoreUnlocalizedFont, so the font comes from the row "Unlocalized".
    EXPECT_EQ(texts.unlocalizedFont().name, "Noto Sans");
    const Ref<SceneObject> number = SceneObject::Create("Number");
    // The component replaces only the system font or a font of the region, so the text must start
    // with one of these.
    number->Add<Text>()->font = texts.localizedFont().name;
    number->Add<UnlocalizedText>();
    EXPECT_EQ(number->Get<Text>()->font, "Noto Sans");
    texts.Initialize("FRN");
    EXPECT_TRUE(texts.localizedFont().missing);
}
