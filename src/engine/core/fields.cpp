/*
 * Does the work on fields that needs no knowledge of their types. Fields keeps the descriptions,
 * and FieldReader looks up each JSON member there and calls the read function found, which may
 * come back for nested values. Meanwhile the reader's path grows and shrinks with the depth, so
 * that an error can tell where it stands. EventBindings calls the handlers that templates have
 * bound, and the functions in detail check values before they write them.
 */
#include "engine/core/fields.h"

#include "engine/core/log.h"

const Fields& Fields::None() {
    static const Fields s_none;
    return s_none;
}

Fields::Fields() = default;
Fields::Fields(Fields&&) noexcept = default;
Fields::~Fields() = default;

void Fields::Add(std::string_view name, const void* member, std::size_t size, const FieldKind& kind) {
    Field& field = _fields.emplace_back(Field{kind, std::string(name), {}});
    std::memcpy(field.member, member, size);
}

// A deque does not move its elements when it grows at the end, so the pointers handed out by
// FindHandler survive later additions. The vector of fields gives no such promise.
void Fields::Add(std::string_view name, const void* member, std::size_t size, Handler::Call call) {
    Handler& handler = _handlers.emplace_back(Handler{std::string(name), {}, call});
    std::memcpy(handler.member, member, size);
}

Fields& Fields::Optional() {
    // Needs a field to have been added before. Handlers are kept elsewhere, so after one of them
    // this still means the last field.
    _fields.back().isOpen = nullptr;
    return *this;
}

const Field* Fields::Find(std::string_view name) const {
    for (const Field& field : _fields)
        if (field.name == name) return &field;
    return nullptr;
}

const Handler* Fields::FindHandler(std::string_view name) const {
    for (const Handler& handler : _handlers)
        if (handler.name == name) return &handler;
    return nullptr;
}

void FieldReader::ReadFields(const Fields& fields, void* owner, const Json& values) {
    ++s_round;
    const std::size_t length = _path.size();
    for (const auto& [name, value] : values.members()) {
        // The name is added before the lookup, so that an unknown name is part of the path too.
        // Field "text" inside "title" reads "title.text"; cutting back to the old length prepares
        // for the next member.
        _path += _path.empty() ? name : '.' + name;
        if (const Field* field = fields.Find(name))
            field->read(field->at(owner, field->member), value, *this);
        else
            Error("there is no such field");
        _path.resize(length);
    }
}

void FieldReader::ReadAt(const std::string& name, void* field, const Json& value, Read read) {
    const std::size_t length = _path.size();
    _path += _path.empty() ? name : '.' + name;
    read(field, value, *this);
    _path.resize(length);
}

void FieldReader::ReadElements(void* field, const Json& list, Read read) {
    // Every call gets the same address, that of the list, and the read function appends to it. An
    // error in the second element of "costs" stands at "costs.[1]".
    for (std::size_t i = 0; i < list.size(); ++i) ReadAt('[' + std::to_string(i) + ']', field, list[i], read);
}

EventBindings::EventBindings() = default;
EventBindings::EventBindings(const EventBindings&) = default;
EventBindings& EventBindings::operator=(const EventBindings&) = default;
EventBindings::~EventBindings() = default;

void EventBindings::Call(const EventValue* values, std::size_t count) const {
    // The list must not change during this loop, which is why Event calls it on a copy.
    for (const EventBinding& binding : list) {
        Object* target = binding.target.Get();
        if (!target) continue;
        // A fresh list for each binding: with 2 from the template and true from the event it is
        // {2, true}, and a handler with one int parameter takes the 2.
        std::vector<EventValue> all = binding.arguments;
        all.insert(all.end(), values, values + count);
        RunGuarded(binding.handler->name.c_str(),
                   [&] { binding.handler->call(target, binding.handler->member, all.data(), all.size()); });
    }
}

void RunGuarded(const char* what, const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& exception) {
        Log::Error("{}: {}", what, exception.what());
    }
}

namespace detail {

void ExpectedError(FieldReader& reader, const char* wanted, const Json& found) {
    std::string text = found.Dump();
    if (text.size() > 60) text = text.substr(0, 57) + "...";
    reader.Error(fmt::format("expected {}, found {}", wanted, text));
}

bool ReadObject(const Json& value, bool (*isWanted)(Component&), Object*& object, FieldReader& reader) {
    if (!value.IsNull() && value.ToText().empty()) return ExpectedError(reader, "the path of an object", value), false;
    // An unresolved path counts as read, with no object, because Resolve has already reported it.
    object = value.IsNull() ? nullptr : reader.Resolve(value.ToText(), isWanted);
    return true;
}

bool ReadNumbers(const Json& value, float* numbers, int count, FieldReader& reader) {
    bool fits = int(value.size()) == count && value.IsArray();
    for (const Json& element : value.elements()) fits = fits && std::isfinite(element.ToFloat(NAN));
    if (!fits) {
        ExpectedError(reader, fmt::format("a list of {} numbers", count).c_str(), value);
        return false;
    }
    for (int i = 0; i < count; ++i) numbers[i] = value[i].ToFloat();
    return true;
}

bool ReadColor(const Json& value, Color& color, FieldReader& reader) {
    if (value.IsArray()) {
        float numbers[4] = {0, 0, 0, 1};
        // Any length other than 3 is checked against 4, so a list of two numbers is refused there.
        // With three, alpha stays 1.
        if (!ReadNumbers(value, numbers, value.size() == 3 ? 3 : 4, reader)) return false;
        color = {numbers[0], numbers[1], numbers[2], numbers[3]};
        return true;
    }
    const std::string& text = value.ToText();
    const bool digits = text.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
    // An empty text passes the test for digits and is stopped by its length. After this, stoul has
    // only valid digits, and at most 32 bits of them.
    if (!digits || (text.size() != 6 && text.size() != 8)) {
        ExpectedError(reader, "a colour such as \"F2B544\"", value);
        return false;
    }
    const unsigned long number = std::stoul(text, nullptr, 16);
    // "F2B54480" splits into F2B544 for the colour and 80, which is 128, for an alpha of 128 /
    // 255, about 0.5.
    color =
        text.size() == 6 ? Color::Hex(unsigned(number)) : Color::Hex(unsigned(number >> 8), float(number & 255) / 255);
    return true;
}

bool ReadEnum(const Json& value, std::span<const std::string_view> names, int& number, FieldReader& reader) {
    const auto isMeant = [&](std::string_view name) {
        std::string text = value.ToText();
        if (text == name) return true;
        if (!text.empty()) text[0] = char(std::toupper(static_cast<unsigned char>(text[0])));
        return text == name;
    };
    std::string known;
    for (std::size_t i = 0; i < names.size(); ++i) {
        // An empty name marks a number without an enumerator, which is then refused as a number
        // too.
        if (names[i].empty()) continue;
        if (value.IsInteger() ? value.ToInt64() == std::int64_t(i) : isMeant(names[i])) return number = int(i), true;
        if (known.size() < 100) known += std::string(known.empty() ? "" : ", ").append(names[i]);
    }
    ExpectedError(reader, ("one of " + known).c_str(), value);
    return false;
}

bool ReadCurve(const Json& value, Curve& curve, FieldReader& reader) {
    std::vector<Curve::Key> keys;
    for (const Json& element : value.elements()) {
        const bool sloped = element.size() == 4;
        float numbers[4] = {};
        if (!ReadNumbers(element, numbers, sloped ? 4 : 2, reader)) return false;
        // Times have to rise strictly, or the slopes below would divide by zero.
        if (!keys.empty() && numbers[0] <= keys.back().time) {
            reader.Error("the keys of a curve must follow each other in time");
            return false;
        }
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    // The length of the first key decides whether slopes are worked out. The bound is written as i
    // + 1 so that an empty list does not wrap around.
    if (value.size() && value[0].size() == 2)
        for (std::size_t i = 1; i + 1 < keys.size(); ++i) {  // level at the ends and at turning points
            const float before = (keys[i].value - keys[i - 1].value) / (keys[i].time - keys[i - 1].time);
            const float after = (keys[i + 1].value - keys[i].value) / (keys[i + 1].time - keys[i].time);
            // The harmonic mean leans towards the flatter side: slopes 1 and 3 give 2 * 3 / 4 =
            // 1.5. Slopes 1 and -1 give 0, and the test also keeps their sum of 0 out of the
            // division.
            keys[i].slopeIn = keys[i].slopeOut = before * after > 0 ? 2 * before * after / (before + after) : 0;
        }
    curve = Curve(std::move(keys));
    return true;
}

}  // namespace detail
