/*
 * Covers the round trip through text, short floats, tolerant reading and failed parses.
 */
#include "data/json.h"

#include <gtest/gtest.h>

TEST(Json, WritesTheSameTextThatItRead) {
    // "10" ahead of "2" shows that members are not sorted; the largest 64-bit integer would lose
    // digits as a double.
    for (const char* text : {R"({"10":[1,2.5,true,null],"2":{"b":"x","a":-7}})", R"([])", R"({})",
                             R"("a\"b\\\n\u0001")", "9223372036854775807", "0.1"}) {
        Json value;
        ASSERT_TRUE(Json::Parse(text, value)) << text;
        EXPECT_EQ(value.Dump(), text);
    }
}

TEST(Json, FloatsKeepTheirShortText) {
    EXPECT_EQ(Json::Array({0.1f, 3.0f, 1e20f}).Dump(), "[0.1,3,1e+20]");
}

TEST(Json, WrongShapesReadAsFallback) {
    const Json value = Json::ParseOrNull(R"({"a":[1],"n":1e300,"t":"7"})");
    // The value is const, so missing names read as null instead of being added.
    EXPECT_EQ(value["a"]["b"][3].ToInt(5), 5);
    EXPECT_EQ(value["a"][9].ToText(), "");
    EXPECT_EQ(value["n"].ToInt(5), 5);
    EXPECT_EQ(value["t"].ToInt(5), 5);
}

TEST(Json, SaysWhereATextIsBroken) {
    Json value = 3;
    std::string error;
    EXPECT_FALSE(Json::Parse("{\"a\":\n tru}", value, &error));
    EXPECT_NE(error.find("line 2"), std::string::npos) << error;
    EXPECT_EQ(value.ToInt(), 3) << "a failed parse leaves the result alone";
    // Refused at the 201st bracket, the first beyond the allowed depth.
    EXPECT_FALSE(Json::Parse(std::string(100000, '['), value, &error));
}
