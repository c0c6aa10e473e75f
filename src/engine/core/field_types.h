/*
 * Turns JSON into typed fields and copies fields to clones. A member pointer given to Fields is
 * stored as plain bytes beside functions made for its class and type; later MemberAt turns the
 * bytes into an address, and ReadField or CopyField passes that to the FieldType of the type.
 * Lists, maps and described records come back here for their elements. Handlers go through
 * CallHandler, which picks their parameters out of the event's values. Wrong input is reported to
 * the reader.
 */
#pragma once
// How the types of fields are read and copied. Part of fields.h, which includes it.

namespace detail {

void ExpectedError(FieldReader& reader, const char* wanted, const Json& found);
/// False when the value is neither a path nor null.
bool ReadObject(const Json& value, bool (*isWanted)(Component&), Object*& object, FieldReader& reader);
// Writes all of the numbers or none, so a field keeps its value after an error. Callers pass the
// address of x and rely on the components lying one after the other.
bool ReadNumbers(const Json& value, float* numbers, int count, FieldReader& reader);
bool ReadColor(const Json& value, Color& color, FieldReader& reader);
bool ReadCurve(const Json& value, Curve& curve, FieldReader& reader);
bool ReadEnum(const Json& value, std::span<const std::string_view> names, int& number, FieldReader& reader);

template <class T>
bool IsComponent(Component& component) {
    return dynamic_cast<T*>(&component) != nullptr;
}

/// A place in a component is found from its Object, one in a plain record from the record itself.
template <class C>
C* OwnerAs(void* owner) {
    // A void pointer may only be cast back to the type it came from. Components arrive as Object,
    // whose address can differ from that of C when C has several bases.
    if constexpr (std::is_base_of_v<Object, C>)
        return static_cast<C*>(static_cast<Object*>(owner));
    else
        return static_cast<C*>(owner);
}

// Numbers and texts are returned as copies, other types as a reference to what the event passes,
// which may not be kept after the call.
template <class P>
decltype(auto) Argument(const EventValue* values, std::size_t count, std::size_t index) {
    using T = std::remove_cvref_t<P>;
    static const EventValue s_none;
    // An index past the end reads as an empty value: a number becomes 0, a text is empty, and a
    // larger thing throws Missing.
    const EventValue& value = index < count ? values[index] : s_none;
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        // Bool, int and float stand in for one another: 2.7 reaches an int parameter as 2. A text
        // in place of a number gives T().
        if (auto* b = std::get_if<bool>(&value)) return static_cast<T>(*b);
        if (auto* i = std::get_if<int>(&value)) return static_cast<T>(*i);
        if (auto* f = std::get_if<float>(&value)) return static_cast<T>(*f);
        return T();
    } else if constexpr (std::is_same_v<T, std::string>) {
        auto* text = std::get_if<std::string>(&value);
        return text ? *text : std::string();
    } else {
        auto* payload = std::get_if<EventPayload>(&value);
        // The types must be exactly the same: a payload of a derived class does not match a
        // parameter of its base. The cast below depends on this.
        if (!payload || !payload->type || *payload->type != typeid(T))
            throw Missing("the event does not pass this argument");
        return *static_cast<const T*>(payload->data);
    }
}

// Relies on target being a C and on the bytes being a method of this very signature. Values beyond
// the last parameter are ignored, so a handler without parameters fits any event.
template <class C, class... Args>
void CallHandler(Object* target, const std::byte* member, const EventValue* values, std::size_t count) {
    void (C::*method)(Args...);
    std::memcpy(&method, member, sizeof method);
    [&]<std::size_t... I>(std::index_sequence<I...>) {
        (static_cast<C*>(target)->*method)(Argument<Args>(values, count, I)...);
    }
    (std::index_sequence_for<Args...>());
}

// Has no body, so a method that is const or returns something matches no specialisation and does
// not compile as a handler.
template <class M>
struct HandlerMaker;
template <class C, class... Args>
struct HandlerMaker<void (C::*)(Args...)> {
    static constexpr auto call = &CallHandler<C, Args...>;
};

template <class C, class M>
void* MemberAt(void* owner, const std::byte* bytes) {
    M C::*member;
    std::memcpy(&member, bytes, sizeof member);
    return &(OwnerAs<C>(owner)->*member);
}

template <class T>
void ReadField(void* field, const Json& value, FieldReader& reader) {
    FieldType<T>::Read(*static_cast<T*>(field), value, reader);
}

template <class T>
void CopyField(void* to, const void* from, const CloneMap& map) {
    // Types that can hold references need a Copy of their own, or a clone would go on pointing at
    // the objects of the original. The rest are assigned.
    if constexpr (requires(T & t) { FieldType<T>::Copy(t, t, map); })
        FieldType<T>::Copy(*static_cast<T*>(to), *static_cast<const T*>(from), map);
    else
        *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
constexpr bool kIsEvent = false;
template <class... Args>
constexpr bool kIsEvent<Event<Args...>> = true;

template <class T>
constexpr bool kIsReference = false;
template <class T>
constexpr bool kIsReference<Ref<T>> = true;
template <class T>
constexpr bool kIsReference<std::shared_ptr<const T>> = true;

/// False for references to a class that is only declared where its field is described.
template <class T>
constexpr bool kIsKnown = true;
template <class T>
constexpr bool kIsKnown<Ref<T>> = requires {
    sizeof(T);
};
template <class T>
constexpr bool kIsKnown<std::shared_ptr<const T>> = requires {
    sizeof(T);
};
template <class T>
constexpr bool kIsKnown<std::vector<T>> = kIsKnown<T>;
template <class T>
constexpr bool kIsKnown<std::map<std::string, T>> = kIsKnown<T>;

template <class T>
bool IsOpen(const void* reference) {
    return !*static_cast<const T*>(reference);
}

template <class M>
constexpr auto OpenTest() -> bool (*)(const void*) {
    if constexpr (kIsReference<M>)
        return &IsOpen<M>;
    else
        return nullptr;
}

// Each Field starts with a copy of this constant, so Optional can change one field without
// touching others of the same kind.
template <class C, class M>
inline constexpr FieldKind kFieldKind{&MemberAt<C, M>, &ReadField<M>, &CopyField<M>, kIsEvent<M>, OpenTest<M>()};

}  // namespace detail

template <class C, class M>
Fields& Fields::operator()(std::string_view name, M C::*member) {
    // Add copies this many bytes into an array of fixed size; Handler::member is just as large.
    static_assert(sizeof member <= sizeof Field::member);
    static_assert(detail::kIsKnown<M>, "include the header of the class that this field refers to");
    if constexpr (!detail::kIsKnown<M>)
        return *this;  // that one error says it all
    else if constexpr (std::is_function_v<M>)
        Add(name, &member, sizeof member, detail::HandlerMaker<decltype(member)>::call);
    else
        Add(name, &member, sizeof member, detail::kFieldKind<C, M>);
    return *this;
}

template <auto... members>
void Fields::Add() {
    ((*this)(MemberName<members>(), members), ...);
}

// Optional acts on the field added last, so it has to follow each member before the next one is
// added.
template <auto... members>
void Fields::AddOptional() {
    ((*this)(MemberName<members>(), members).Optional(), ...);
}

template <class T>
void FieldReader::ReadAt(const std::string& name, T& field, const Json& value) {
    ReadAt(name, &field, value, &detail::ReadField<T>);
}

template <>
struct FieldType<bool> {
    static void Read(bool& field, const Json& value, FieldReader& reader) {
        value.IsBool() ? void(field = value.ToBool()) : detail::ExpectedError(reader, "true or false", value);
    }
};

template <>
struct FieldType<int> {
    static void Read(int& field, const Json& value, FieldReader& reader) {
        value.IsInteger() ? void(field = value.ToInt()) : detail::ExpectedError(reader, "a whole number", value);
    }
};

template <>
struct FieldType<float> {
    static void Read(float& field, const Json& value, FieldReader& reader) {
        std::isfinite(value.ToFloat(NAN)) ? void(field = value.ToFloat())
                                          : detail::ExpectedError(reader, "a number", value);
    }
};

template <>
struct FieldType<std::string> {
    static void Read(std::string& field, const Json& value, FieldReader& reader) {
        value.IsText() ? void(field = value.ToText()) : detail::ExpectedError(reader, "a text", value);
    }
};

/// Any JSON, for recipes that are read later.
template <>
struct FieldType<Json> {
    static void Read(Json& field, const Json& value, FieldReader&) { field = value; }
};

template <>
struct FieldType<Vec2> {
    static void Read(Vec2& field, const Json& value, FieldReader& reader) {
        detail::ReadNumbers(value, &field.x, 2, reader);
    }
};

template <>
struct FieldType<Vec3> {
    static void Read(Vec3& field, const Json& value, FieldReader& reader) {
        detail::ReadNumbers(value, &field.x, 3, reader);
    }
};

template <>
struct FieldType<Vec4> {
    static void Read(Vec4& field, const Json& value, FieldReader& reader) {
        detail::ReadNumbers(value, &field.x, 4, reader);
    }
};

/// Written as degrees about x, y and z.
template <>
struct FieldType<Quat> {
    static void Read(Quat& field, const Json& value, FieldReader& reader) {
        Vec3 degrees(0);
        if (detail::ReadNumbers(value, &degrees.x, 3, reader)) field = Euler(degrees);
    }
};

/// "F2B544", "F2B54480" with alpha, or [r, g, b, a].
template <>
struct FieldType<Color> {
    static void Read(Color& field, const Json& value, FieldReader& reader) { detail::ReadColor(value, field, reader); }
};

/// [[time, value], …] for a curve that is smooth at its keys, or [[time, value, slopeIn, slopeOut], …].
template <>
struct FieldType<Curve> {
    static void Read(Curve& field, const Json& value, FieldReader& reader) { detail::ReadCurve(value, field, reader); }
};

/// The name of an enumerator, or its number. The first letter may be small: "outBack".
template <class E>
requires std::is_enum_v<E>
struct FieldType<E> {
    static void Read(E& field, const Json& value, FieldReader& reader) {
        int number = 0;
        // The number is a position in kEnumNames, so that list has to follow the values of the
        // enumerators from 0.
        if (detail::ReadEnum(value, kEnumNames<E>, number, reader)) field = E(number);
    }
};

template <class T>
struct FieldType<Ref<T>> {
    static void Read(Ref<T>& field, const Json& value, FieldReader& reader) {
        // Without a test, Resolve gives the scene object itself; with one, a component that passed
        // it, which makes the static cast below valid.
        bool (*isWanted)(Component&) = nullptr;
        if constexpr (!std::is_same_v<T, SceneObject>) isWanted = &detail::IsComponent<T>;
        Object* object = nullptr;
        // Null and a path that cannot be resolved both empty the reference; a value of the wrong
        // kind leaves it as it was.
        if (detail::ReadObject(value, isWanted, object, reader)) field = static_cast<T*>(object);
    }
    static void Copy(Ref<T>& to, const Ref<T>& from, const CloneMap& map) { to = map.Map(from); }
};

template <class T>
struct FieldType<std::vector<T>> {
    static void Read(std::vector<T>& field, const Json& value, FieldReader& reader) {
        if (!value.IsArray()) return detail::ExpectedError(reader, "a list", value);
        field.clear();
        reader.ReadElements(&field, value, [](void* list, const Json& element, FieldReader& elementReader) {
            // Read into a value of its own, since vector<bool> has no elements to point at. It is
            // added even after an error, so the others keep their places: [1, "x", 3] read as int
            // gives 1, 0, 3.
            T read{};
            FieldType<T>::Read(read, element, elementReader);
            static_cast<std::vector<T>*>(list)->push_back(std::move(read));
        });
    }
    static void Copy(std::vector<T>& to, const std::vector<T>& from, const CloneMap& map) {
        to.resize(from.size());
        // Packed bits have no address for CopyField, and they hold no references, so assigning is
        // enough.
        if constexpr (std::is_same_v<T, bool>)
            to = from;
        else
            for (std::size_t i = 0; i < from.size(); ++i) detail::CopyField<T>(&to[i], &from[i], map);
    }
};

template <class T>
struct FieldType<std::map<std::string, T>> {
    static void Read(std::map<std::string, T>& field, const Json& value, FieldReader& reader) {
        if (!value.IsObject()) return detail::ExpectedError(reader, "an object", value);
        // Unlike a list, a map is not cleared: entries that the template does not mention stay. A
        // new one remains with its default value if reading it fails.
        for (const auto& [name, element] : value.members()) reader.ReadAt(name, field[name], element);
    }
    static void Copy(std::map<std::string, T>& to, const std::map<std::string, T>& from, const CloneMap& map) {
        for (const auto& [name, element] : from) detail::CopyField<T>(&to[name], &element, map);
    }
};

/// Records with a `Describe` of their own.
template <Described T>
struct FieldType<T> {
    static void Read(T& field, const Json& value, FieldReader& reader) {
        if (!value.IsObject()) return detail::ExpectedError(reader, "an object", value);
        reader.ReadFields(FieldsOf<T>(), &field, value);
    }
    // Members that Describe leaves out are not copied; the target keeps its own.
    static void Copy(T& to, const T& from, const CloneMap& map) { FieldsOf<T>().Copy(&to, &from, map); }
};

template <class... Args>
struct FieldType<Event<Args...>> {
    static void Read(Event<Args...>& field, const Json& value, FieldReader& reader) {
        reader.Bind(value, field.bindings);
    }
    // Listeners added by code stay behind, as they may have captured the original component. The
    // handler pointers are shared, since they belong to the class; the targets go through the map.
    static void Copy(Event<Args...>& to, const Event<Args...>& from, const CloneMap& map) {
        to.bindings = from.bindings;
        for (EventBinding& binding : to.bindings.list) binding.target = map.Map(binding.target);
    }
};
