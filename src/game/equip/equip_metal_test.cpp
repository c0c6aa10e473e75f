/*
 * Loads a template whose grade is 7 and expects two errors, the rejected field first and the
 * failed OnCreated second.
 */
#include "game/equip/equip_metal.h"

#include "engine/content/content_testing.h"
#include "engine/content/load.h"

TEST(EquipMetal, SaysWhichGradeATemplateHasWrong) {
    TestContent engine;
    ComponentRegistry::global().Add<EquipMetal>();
    engine.Write("installed/equipment/Tool.json", R"({ "components": [{ "type": "EquipMetal", "grade": 7 }] })");
    engine.Open();
    Instantiate(LoadNow("Tool"));
    // The rejected 7 leaves grade at its default Rough, index 0, and as the template lists no
    // looks, even that one is missing.
    EXPECT_EQ(Log::TakeErrors(), (std::vector<std::string>{
                                     "content/equipment/Tool.json: Tool: EquipMetal.grade: expected one of Rough, "
                                     "Sound, Fine, Proud, Storied, found 7",
                                     "OnCreated of EquipMetal on \"Tool\": there is no look for grade 0",
                                 }));
}
