/*
 * Writes two small CSV files into a temporary folder, loads them as one string table and looks
 * texts up by id and then by region code.
 */
#include "data/string_rows.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

TEST(Strings, ComeFromEveryFileAndFallBackToEnglish) {
    const std::string folder = testing::TempDir() + "strings" + std::to_string(::getpid());
    std::filesystem::create_directory(folder);
    // The last cell of "Bye" is empty, which makes its Korean lookup below fall back to English.
    std::ofstream(folder + "/a.csv") << "id,eng,kor\nGreet,Hello {0},안녕 {0}\nBye,Bye,\n";
    std::ofstream(folder + "/b.csv") << "id,eng,gmn\nThanks,Thanks,Danke\n";
    std::vector<std::string> problems;
    const Table<StringTableData> strings = LoadStrings(folder, problems);
    std::filesystem::remove_all(folder);
    EXPECT_TRUE(problems.empty()) << problems[0];
    EXPECT_EQ(*strings.Find("Greet")->Find("KOR"), "안녕 {0}");
    EXPECT_EQ(*strings.Find("Bye")->Find("KOR"), "Bye");
    EXPECT_EQ(*strings.Find("Thanks")->Find("GMN"), "Danke");
    EXPECT_EQ(strings.Find("Thanks")->Find("gmn"), nullptr) << "region codes are upper case";
    EXPECT_EQ(strings.Find("Nothing"), nullptr);
}
