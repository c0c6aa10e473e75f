/*
 * Holds a JSON value in a variant and turns it back into text. The readers ask the variant for the
 * type they need and answer a fallback, an empty container or the shared null when it holds
 * another, so lookups can be chained. The changing calls instead replace a value of the wrong kind
 * by an empty container. Dump and DumpIndented both run through Write, which calls itself for
 * nested values and tells the two layouts apart by the sign of the indent.
 */
#include "data/json.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace {

void WriteText(std::string& out, const std::string& text) {
    out += '"';
    for (char c : text) {
        switch (c) {
            case '"':
                out += "\\\"";
                break;
            case '\\':
                out += "\\\\";
                break;
            case '\n':
                out += "\\n";
                break;
            case '\r':
                out += "\\r";
                break;
            case '\t':
                out += "\\t";
                break;
            default:
                if (static_cast<unsigned char>(c) < 0x20) {
                    constexpr char digits[] = "0123456789abcdef";
                    out += "\\u00";
                    out += digits[c >> 4];
                    out += digits[c & 15];
                } else {
                    out += c;
                }
        }
    }
    out += '"';
}

void NewLine(std::string& out, int indent) {
    if (indent < 0) return;
    out += '\n';
    out.append(static_cast<std::size_t>(indent) * 2, ' ');
}

// What the const lookups refer to when nothing is there; a reference to a local would dangle.
const Json s_null;

}  // namespace

Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(bool value) : _value(value) {}
Json::Json(int value) : _value(std::int64_t{value}) {}
Json::Json(unsigned value) : _value(std::int64_t{value}) {}
Json::Json(std::int64_t value) : _value(value) {}
Json::Json(double value) : _value(value) {}
// Without this overload a string literal would turn into a bool, since a pointer converts to bool
// before any class type is tried.
Json::Json(const char* text) : _value(std::string(text)) {}
Json::Json(std::string_view text) : _value(std::string(text)) {}
Json::Json(std::string text) : _value(std::move(text)) {}
Json::Json(Elements elements) : _value(std::move(elements)) {}
Json::Json(Members members) : _value(std::move(members)) {}

Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json&) = default;
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;

Json Json::Array(std::initializer_list<Json> elements) {
    return Json(Elements(elements));
}

Json Json::Object(std::initializer_list<Member> members) {
    return Json(Members(members));
}

// Compares the kind as well: the integer 1 and the double 1.0 differ, and so do objects with the
// same members in another order.
bool Json::operator==(const Json& other) const {
    return _value == other._value;
}

// Goes through text because widening 0.1f directly gives 0.10000000149011612; its shortest text
// "0.1" read as a double is written "0.1" again.
Json::Json(float value) {
    char text[32];
    const auto end = std::to_chars(text, text + sizeof text, value).ptr;
    double shortest = value;
    std::from_chars(text, end, shortest);
    _value = shortest;
}

bool Json::IsNull() const {
    return std::holds_alternative<std::monostate>(_value);
}

bool Json::IsBool() const {
    return std::holds_alternative<bool>(_value);
}

bool Json::IsInteger() const {
    return std::holds_alternative<std::int64_t>(_value);
}

bool Json::IsNumber() const {
    return IsInteger() || std::holds_alternative<double>(_value);
}

bool Json::IsText() const {
    return std::holds_alternative<std::string>(_value);
}

bool Json::IsArray() const {
    return std::holds_alternative<Elements>(_value);
}

bool Json::IsObject() const {
    return std::holds_alternative<Members>(_value);
}

bool Json::ToBool(bool fallback) const {
    const bool* value = std::get_if<bool>(&_value);
    return value ? *value : fallback;
}

std::int64_t Json::ToInt64(std::int64_t fallback) const {
    if (const auto* whole = std::get_if<std::int64_t>(&_value)) return *whole;
    if (const auto* number = std::get_if<double>(&_value)) {
        // Just below 2^63, about 9.223e18, as casting a double that does not fit is undefined. NaN
        // fails both comparisons and gets the fallback too.
        constexpr double limit = 9.2e18;
        if (*number > -limit && *number < limit) return static_cast<std::int64_t>(*number);
    }
    return fallback;
}

int Json::ToInt(int fallback) const {
    const std::int64_t value = ToInt64(fallback);
    // Refuses instead of cutting off bits: 3000000000 answers the fallback.
    if (value < std::numeric_limits<int>::min() || value > std::numeric_limits<int>::max()) return fallback;
    return static_cast<int>(value);
}

double Json::ToDouble(double fallback) const {
    if (const auto* number = std::get_if<double>(&_value)) return *number;
    if (const auto* whole = std::get_if<std::int64_t>(&_value)) return static_cast<double>(*whole);
    return fallback;
}

const std::string& Json::ToText() const {
    static const std::string s_none;
    const auto* text = std::get_if<std::string>(&_value);
    return text ? *text : s_none;
}

const Json::Elements& Json::elements() const& {
    static const Elements s_none;
    const auto* elements = std::get_if<Elements>(&_value);
    return elements ? *elements : s_none;
}

const Json::Members& Json::members() const& {
    static const Members s_none;
    const auto* members = std::get_if<Members>(&_value);
    return members ? *members : s_none;
}

std::size_t Json::size() const {
    return IsObject() ? members().size() : elements().size();
}

// A negative int index arrives here as a huge one and so reads as null.
const Json& Json::operator[](std::size_t index) const {
    const Elements& all = elements();
    return index < all.size() ? all[index] : s_null;
}

// Searches from the front, so of two members with one name, which Object() lets in, the first is
// found.
const Json* Json::Find(std::string_view key) const {
    for (const Member& member : members())
        if (member.first == key) return &member.second;
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const {
    const Json* found = Find(key);
    return found ? *found : s_null;
}

// Chosen for any Json that is not const, so even a mere look at a missing name adds a null member.
// A value that is not an object is dropped first, whatever it held. The reference holds until
// another member is added, which may move them all.
Json& Json::operator[](std::string_view key) {
    if (!IsObject()) _value = Members();
    auto& members = std::get<Members>(_value);
    for (Member& member : members)
        if (member.first == key) return member.second;
    return members.emplace_back(std::string(key), Json()).second;
}

// As with members, any value but an array is thrown away first, and a later Add may invalidate the
// reference.
Json& Json::Add(Json element) {
    if (!IsArray()) _value = Elements();
    return std::get<Elements>(_value).emplace_back(std::move(element));
}

// Takes out every member of that name; anything but an object stays as it is.
void Json::Remove(std::string_view key) {
    if (auto* members = std::get_if<Members>(&_value))
        std::erase_if(*members, [&](const Member& member) { return member.first == key; });
}

void Json::Write(std::string& out, int indent) const {
    // -1 means compact and is handed down unchanged; otherwise the indent is the depth, two blanks
    // for each step.
    const int inner = indent < 0 ? -1 : indent + 1;
    if (IsNull()) {
        out += "null";
    } else if (IsBool()) {
        out += ToBool() ? "true" : "false";
    } else if (IsInteger()) {
        out += std::to_string(std::get<std::int64_t>(_value));
    } else if (IsNumber()) {
        // Integers must be dealt with before this branch: IsNumber accepts them too, and std::get
        // would throw.
        const double value = std::get<double>(_value);
        if (!std::isfinite(value)) {
            out += "null";  // JSON has no word for it
            return;
        }
        char text[32];
        // Shortest digits that read back as the same double. A whole one loses its point: 3.0 is
        // written "3" and parses as an integer.
        out.append(text, std::to_chars(text, text + sizeof text, value).ptr);
    } else if (IsText()) {
        WriteText(out, ToText());
    } else if (IsArray()) {
        out += '[';
        const char* separator = "";
        for (const Json& element : elements()) {
            // Yields "" the first time and "," from then on.
            out += std::exchange(separator, ",");
            NewLine(out, inner);
            element.Write(out, inner);
        }
        // Keeps an empty array as "[]" even in the indented layout.
        if (!empty()) NewLine(out, indent);
        out += ']';
    } else {
        out += '{';
        const char* separator = "";
        for (const auto& [name, value] : members()) {
            out += std::exchange(separator, ",");
            NewLine(out, inner);
            WriteText(out, name);
            out += indent < 0 ? ":" : ": ";
            value.Write(out, inner);
        }
        if (!empty()) NewLine(out, indent);
        out += '}';
    }
}

std::string Json::Dump() const {
    std::string out;
    Write(out, -1);
    return out;
}

std::string Json::DumpIndented() const {
    std::string out;
    Write(out, 0);
    out += '\n';
    return out;
}
