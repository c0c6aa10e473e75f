#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

/// A JSON value whose objects keep the order of their members, so that a text written twice is the same text:
/// integrity sums are taken over it.
///
/// Reading is tolerant: a missing member, a wrong type or an index past the end reads as null, and the `To...`
/// functions answer their fallback. Outside input can be walked without a check at every step.
class Json {
public:
    using Member = std::pair<std::string, Json>;
    using Elements = std::vector<Json>;
    using Members = std::vector<Member>;

    Json();
    Json(std::nullptr_t);
    Json(bool value);
    Json(int value);
    Json(unsigned value);
    Json(std::int64_t value);
    Json(double value);
    /// Keeps the shortest text that reads back as this float: 0.1f is written "0.1".
    Json(float value);
    Json(const char* text);
    Json(std::string_view text);
    Json(std::string text);
    Json(Elements elements);
    Json(Members members);

    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();

    static Json Array(std::initializer_list<Json> elements = {});
    static Json Object(std::initializer_list<Member> members = {});

    /// None and a message with line and column when the text is not JSON.
    static bool Parse(std::string_view text, Json& result, std::string* error = nullptr);
    /// Null when the text is not JSON.
    static Json ParseOrNull(std::string_view text);

    bool IsNull() const;
    bool IsBool() const;
    bool IsInteger() const;
    bool IsNumber() const;
    bool IsText() const;
    bool IsArray() const;
    bool IsObject() const;

    bool ToBool(bool fallback = false) const;
    /// Numbers only; fractions are cut off, what does not fit answers the fallback.
    int ToInt(int fallback = 0) const;
    std::int64_t ToInt64(std::int64_t fallback = 0) const;
    float ToFloat(float fallback = 0) const { return static_cast<float>(ToDouble(fallback)); }
    double ToDouble(double fallback = 0) const;
    /// The text itself; empty when this is not a text.
    const std::string& ToText() const;

    /// Elements of an array, members of an object, otherwise 0.
    std::size_t size() const;
    bool empty() const { return size() == 0; }

    const Json& operator[](std::size_t index) const;
    const Json& operator[](int index) const { return (*this)[static_cast<std::size_t>(index)]; }
    const Json& operator[](std::string_view key) const;
    const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    const Json* Find(std::string_view key) const;

    /// The member of that name, added at the end when it is new. Turns null into an object.
    Json& operator[](std::string_view key);
    Json& operator[](const char* key) { return (*this)[std::string_view(key)]; }
    /// Appends to an array. Turns null into an array.
    Json& Add(Json element);
    void Remove(std::string_view key);

    /// For loops over an array; empty for anything else.
    const Elements& elements() const&;
    void elements() const&& = delete;  // a loop over a temporary would outlive it
    /// For loops over an object, in the order of its members; empty for anything else.
    const Members& members() const&;
    void members() const&& = delete;

    /// Compact text: no blanks, members in their order.
    std::string Dump() const;
    /// For files that people read.
    std::string DumpIndented() const;

    bool operator==(const Json& other) const;

private:
    void Write(std::string& out, int indent) const;

    std::variant<std::monostate, bool, std::int64_t, double, std::string, Elements, Members> _value;
};
