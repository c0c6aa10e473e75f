/*
 * Parses text into Json with the event interface of nlohmann::json, without building that
 * library's own tree. The parser reports values, keys and brackets in the order of the text, and
 * Builder puts each value into the innermost open container. An event that returns false stops the
 * parse.
 */
#include "data/json.h"

#include <limits>
#include <nlohmann/json.hpp>

namespace {

// Writing and destroying a Json recurse once per level, so this also bounds their use of the
// stack.
constexpr std::size_t kDeepest = 200;

/// Builds our values straight from the parser's events.
class Builder {
public:
    explicit Builder(Json& root) : _root(root) {}

    std::string error;

    bool null() { return Put(Json()); }
    bool boolean(bool value) { return Put(Json(value)); }
    bool number_integer(std::int64_t value) { return Put(Json(value)); }
    bool number_unsigned(std::uint64_t value) {
        // 9223372036854775808 and above do not fit the signed type and become doubles, which may
        // lose digits.
        if (value > std::uint64_t(std::numeric_limits<std::int64_t>::max())) return Put(Json(double(value)));
        return Put(Json(std::int64_t(value)));
    }
    bool number_float(double value, const std::string&) { return Put(Json(value)); }
    bool string(std::string& value) { return Put(Json(std::move(value))); }
    bool binary(std::vector<std::uint8_t>&) { return false; }
    bool start_object(std::size_t) { return Open(Json(Json::Members())); }
    bool end_object() { return Close(); }
    bool start_array(std::size_t) { return Open(Json(Json::Elements())); }
    bool end_array() { return Close(); }
    bool key(std::string& name) {
        // The name waits here until its value arrives. Each open container has its own slot, so a
        // nested object cannot overwrite the name its parent is using.
        _keys.back() = std::move(name);
        return true;
    }
    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& exception) {
        error = exception.what();
        // Cuts the library's bracketed exception id off the front of the message.
        if (auto from = error.find("] "); from != std::string::npos) error.erase(0, from + 2);
        return false;
    }

private:
    bool Put(Json&& value) {
        Place(std::move(value));
        return true;
    }
    Json& Place(Json&& value) {
        if (_open.empty()) return _root = std::move(value);
        Json& parent = *_open.back();
        if (parent.IsArray()) return parent.Add(std::move(value));
        // A repeated name finds the member already there: the last value wins, in the place of the
        // first.
        return parent[_keys.back()] = std::move(value);
    }
    bool Open(Json&& value) {
        if (_open.size() >= kDeepest) {
            error = "nested too deeply";
            return false;
        }
        _open.push_back(&Place(std::move(value)));
        _keys.emplace_back();
        return true;
    }
    bool Close() {
        _open.pop_back();
        _keys.pop_back();
        return true;
    }

    Json& _root;
    std::vector<Json*> _open;  // stays valid: only the innermost one grows
    std::vector<std::string> _keys;
};

}  // namespace

bool Json::Parse(std::string_view text, Json& result, std::string* error) {
    // Built aside, so that a failure halfway leaves `result` untouched.
    Json parsed;
    Builder builder(parsed);
    const bool whole = nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
    if (whole)
        result = std::move(parsed);
    else if (error)
        *error = builder.error;
    return whole;
}

Json Json::ParseOrNull(std::string_view text) {
    Json result;
    Parse(text, result);
    return result;
}
