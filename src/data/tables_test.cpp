/*
 * Checks loading and lookups of a TableSet with small CSV files. Each test first writes the tables
 * it needs, then calls LoadTables on the folder and looks at the rows and the collected problems.
 * Tables that were not written have no file, so every load here reports problems, and the tests
 * look only at those of the table they are about.
 */
#include "data/tables.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

/// A folder of tables in which only some have rows of their own; the others have none.
class Tables : public testing::Test {
protected:
    void SetUp() override { std::filesystem::create_directory(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    void Write(const std::string& name, const std::string& text) {
        std::ofstream(folder + "/" + name + ".csv") << text;
    }
    /// What the load said about that table.
    std::string Problems(const std::string& name) const {
        // Cutting each line at the table name drops the folder in front of it, so the expected
        // texts do not depend on where the temporary directory is.
        std::string lines;
        for (const std::string& problem : problems)
            if (auto at = problem.find(name); at != std::string::npos) lines += problem.substr(at) + "\n";
        return lines;
    }

    // The process id keeps test processes that run at the same time out of each other's folder.
    const std::string folder = testing::TempDir() + "tables" + std::to_string(::getpid());
    std::vector<std::string> problems;
};

}  // namespace

TEST_F(Tables, GiveTheFirstRowThatFits) {
    // The last two rows have the same key, and stage stands before chapter to show that columns
    // are found by name.
    Write("StageTable", "stage,chapter,chaos,standardHp,stagePenaltyId\n1,2,0,10,a;b\n1,2,1,20,\n1,2,1,30,\n");
    const TableSet tables = LoadTables(folder, problems);
    ASSERT_TRUE(tables.FindStageTableData(2, 1, true));
    EXPECT_EQ(tables.FindStageTableData(2, 1, true)->standardHp, 20);
    EXPECT_EQ(tables.FindStageTableData(2, 1, false)->stagePenaltyId, (std::vector<std::string>{"a", "b"}));
    // Chapter and stage are swapped here, so the key matches no row.
    EXPECT_EQ(tables.FindStageTableData(1, 2, false), nullptr);
    EXPECT_EQ(tables.FindActorTableData("Actor0201"), nullptr) << "a table without a file has no rows";
}

TEST_F(Tables, SayWhatIsWrongAndGoOn) {
    Write("WingLookTable", "wingLookId,prefabAddres,weight\n1,\"two\nlines\",x1\n\n2,b,2.5,9\n");
    const TableSet tables = LoadTables(folder, problems);
    EXPECT_EQ(Problems("WingLookTable"),
              "WingLookTable.csv:1: column prefabAddress is missing\n"
              "WingLookTable.csv:2: column weight cannot hold \"x1\"\n"
              "WingLookTable.csv:5: 4 cells under 3 columns\n"
              "WingLookTable.csv:1: column prefabAddres is unknown\n");
    ASSERT_TRUE(tables.FindWingLookTableData(2));
    EXPECT_EQ(tables.FindWingLookTableData(2)->weight, 2.5f);
    EXPECT_NE(Problems("ActorTable"), "") << "a missing file is a problem too";
}

TEST_F(Tables, RefuseToolsOfAKindOrGradeThatThereIsNot) {
    Write("EquipTable", "equipId,equipType,grade\nEquip0001,3,7\nEquip0002,9,1\n");
    const TableSet tables = LoadTables(folder, problems);
    const std::string lines = Problems("EquipTable");
    EXPECT_NE(lines.find("EquipTable.csv:2: column grade lies between 0 and 4, not 7\n"), std::string::npos) << lines;
    EXPECT_NE(lines.find("EquipTable.csv:3: column equipType lies between 0 and 8, not 9\n"), std::string::npos);
    // The refused 7 leaves the grade at 0, and the row itself is kept.
    EXPECT_EQ(tables.FindEquipTableData("Equip0001")->grade, 0);
}

TEST_F(Tables, ReadPityFromTheLastRowThatIsReached) {
    // Two rows share the threshold 20, so the expected 1.7 shows that the later one wins.
    Write("NotStreakTable", "accumulateMin,adjustWeight\n1,1\n20,1.5\n20,1.7\n");
    Write("RemainTable", "remainMin,adjustWeight\n10,1\n20,2\n0,0\n");
    const TableSet tables = LoadTables(folder, problems);
    EXPECT_EQ(tables.FindNotStreakAdjustWeight(0), 0);
    EXPECT_EQ(tables.FindNotStreakAdjustWeight(19), 1);
    EXPECT_EQ(tables.FindNotStreakAdjustWeight(99), 1.7f);
    // A count of 25 reaches both 10 and 20, and the row with 10 stands first.
    EXPECT_EQ(tables.FindRemainTableData(25)->adjustWeight, 1) << "the order in the file decides";
    EXPECT_EQ(tables.FindRemainTableData(-1), nullptr);
}

TEST_F(Tables, DamageRateOfAnActorGoesBeforeTheCommonOne) {
    Write("DamageRateTable", "id,number,rate,overrideActorId\nRicochet,1,1;0.5,\nRicochet,1,0.9,A\nParallel,2,0.6,A\n");
    const TableSet tables = LoadTables(folder, problems);
    EXPECT_EQ(tables.FindDamageTableData("Ricochet", 1, "A")->rate, std::vector<float>{0.9f});
    // B has no row of its own and gets the common one, whose cell "1;0.5" holds two rates.
    EXPECT_EQ(tables.FindDamageTableData("Ricochet", 1, "B")->rate.size(), 2u);
    EXPECT_EQ(tables.FindDamageTableData("Parallel", 2, "")->overrideActorId, "A");
}

TEST_F(Tables, RowsOutliveTheirSetAndShareOverrides) {
    Write("GlobalConstantIntTable", "id,value\nMaxPowerLevel,20\nMaxPowerLevel,30\n");
    const GlobalConstantIntTableData* row = nullptr;
    {
        TableSet tables = LoadTables(folder, problems);
        tables.OverrideGlobalConstantInt("MaxPowerLevel", 25);
        tables.OverrideGlobalConstantInt("Unknown", 1);
        EXPECT_EQ(tables.GetGlobalConstantInt("Unknown"), 0);
        row = tables.globalConstantIntTable.Find("MaxPowerLevel");
    }
    // The set is gone by now; the row lives on through the copy that LoadTables keeps. It is the
    // first of the two rows, changed from 20 to 25.
    EXPECT_EQ(row->value, 25);
}
