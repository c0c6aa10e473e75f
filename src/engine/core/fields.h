#pragma once
#include <concepts>
#include <cstring>
#include <deque>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "data/json.h"
#include "data/names.h"
#include "engine/core/curve.h"
#include "engine/core/event.h"
#include "engine/core/math.h"
#include "engine/core/object.h"

class Component;
class Fields;
class SceneObject;

/// Reads the values of a template into fields. The loader says how names become objects, and where an error stands.
class FieldReader {
public:
    virtual ~FieldReader() = default;

    /// "Panel/Title", "Panel#fade" or "@Address": the scene object, or with `isWanted` its first such component.
    /// None after having reported why.
    virtual Object* Resolve(const std::string& path, bool (*isWanted)(Component&)) = 0;
    /// Binds handlers to an event: ["OkCanvas.OnClickOkButton", ["Tabs.Select", 2]].
    virtual void Bind(const Json& value, EventBindings& bindings) = 0;
    /// One line with file, object and field.
    virtual void Error(const std::string& message) = 0;

    /// The members of an object into the fields of that name. Unknown names are errors.
    void ReadFields(const Fields& fields, void* owner, const Json& values);
    const std::string& path() const { return _path; }
    /// Grows with each object whose fields are read: tells what a template says itself from what it includes.
    static unsigned round() { return s_round; }

    using Read = void (*)(void* field, const Json& value, FieldReader& reader);
    /// Reads one element, with its name in every error on the way.
    void ReadAt(const std::string& name, void* field, const Json& value, Read read);
    template <class T>
    void ReadAt(const std::string& name, T& field, const Json& value);
    /// The same for each element of a list.
    void ReadElements(void* field, const Json& list, Read read);

private:
    std::string _path;
    inline static unsigned s_round = 0;
};

/// How a type is read from a template and copied to a clone. Specialise it for types of your own that have no
/// `Describe`: with `Read(value, json, reader)`; and `Copy(to, from, map)` where a plain copy is not enough.
template <class T>
struct FieldType;

/// What all fields of one type in one class have in common.
struct FieldKind {
    void* (*at)(void* owner, const std::byte* member);
    void (*read)(void* field, const Json& value, FieldReader& reader);
    void (*copy)(void* to, const void* from, const CloneMap& map);
    bool isEvent = false;
    bool (*isOpen)(const void* field) = nullptr;  // for references that a template has to set
};

/// One field of a class, found by its name.
struct Field : FieldKind {
    std::string name;
    std::byte member[16];
};

/// One operation of a class that templates may bind to events.
struct Handler {
    using Call = void (*)(Object* target, const std::byte* member, const EventValue* values, std::size_t count);

    std::string name;
    std::byte member[16];
    Call call;
};

/// What a class shows to templates: filled by its static `Describe`.
class Fields {
public:
    static const Fields& None();

    Fields();
    Fields(Fields&&) noexcept;
    ~Fields();

    /// Fields and handlers under the names that they have in the class; `_speed` is "speed" in templates.
    ///
    ///     fields.Add<&Button::icon, &Button::click, &Button::OnClick>();
    template <auto... members>
    void Add();
    /// References that templates may leave open.
    template <auto... members>
    void AddOptional();

    /// Under a name of its own.
    template <class C, class M>
    Fields& operator()(std::string_view name, M C::*member);
    /// The reference before this may be left open by templates.
    Fields& Optional();

    const Field* Find(std::string_view name) const;
    const Handler* FindHandler(std::string_view name) const;
    const std::vector<Field>& list() const { return _fields; }
    const std::deque<Handler>& handlers() const { return _handlers; }
    void Copy(void* to, const void* from, const CloneMap& map) const {
        for (const Field& field : _fields)
            field.copy(field.at(to, field.member), field.at(const_cast<void*>(from), field.member), map);
    }

private:
    void Add(std::string_view name, const void* member, std::size_t size, const FieldKind& kind);
    void Add(std::string_view name, const void* member, std::size_t size, Handler::Call call);

    std::vector<Field> _fields;
    std::deque<Handler> _handlers;  // bindings keep pointers to them
};

template <class T>
concept Described = requires(Fields& fields) {
    T::Describe(fields);
};

/// The fields of a class, gathered once.
template <Described T>
const Fields& FieldsOf() {
    static const Fields s_fields = [] {
        Fields fields;
        T::Describe(fields);
        return fields;
    }();
    return s_fields;
}

#include "engine/core/field_types.h"
