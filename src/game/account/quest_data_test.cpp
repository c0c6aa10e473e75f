#include "game/account/account_testing.h"

namespace {
class ErrandTest : public AccountTest {};
}  // namespace

/// Who has chosen one that only a hero elsewhere can run is stuck with it until tomorrow.
TEST_F(ErrandTest, AskOnlyForHeroesWhoAreAboard) {
    PlayAs("fog");
    std::erase_if(player().listCharacterData,
                  [](const CharacterDataPtr& hero) { return hero->actorId != "Actor0201"; });
    QuestData& errands = QuestData::instance();
    bool asksForSomebody = false;
    for (int day = 0; day < 20; ++day) {
        errands.ResetQuestStepInfo();
        Answer();
        for (int i = 0; i < 2 * QuestData::DailyMaxCount; ++i) {
            const QuestData::QuestInfo* errand = errands.FindQuestInfoByIndex(i);
            ASSERT_TRUE(errand);
            EXPECT_EQ(errand->param, 0) << "he is of the first element and the first grade";
            asksForSomebody |= errand->cdtn != QuestData::None;
        }
    }
    EXPECT_TRUE(asksForSomebody);
}
