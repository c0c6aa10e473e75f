#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/fields.h"

struct ContentEntry;

/// How a class of things is read from its file.
struct AssetType {
    const char* folder;  ///< where its files are; null for templates, which several folders hold
    /// Puts what it has read into `asset`, at the latest when it returns.
    void (*read)(const Json& json, const ContentEntry& entry, std::shared_ptr<const void>& asset);
};

/// What has been read from the content. Each file is read once, however many use it, and stays until nobody uses it
/// any more and `UnloadUnused` is called.
class Assets {
public:
    /// Null, and why, when there is no such address or its file is broken.
    static std::shared_ptr<const void> Get(const AssetType& type, const std::string& address, std::string& error);
    static void UnloadUnused();
    /// The size of all files that were read so far.
    static std::int64_t bytesRead();
};

/// Something read from a file of the content and shared by everyone who names its address: a clip, a recipe, a list.
/// T has fields like a component and says where its files are:
///
///     struct Clip {
///         static constexpr const char* kFolder = "animations";
///         static void Describe(Fields& fields);
///
/// A field `Asset<Clip>` is written "@pell/Walk", or as the thing itself. With `include` a thing starts as a copy of
/// another one and says only what is different: { "include": "@pell/Walk", "length": 2 }.
template <class T>
using Asset = std::shared_ptr<const T>;

/// Reads the fields of a file in which there are no objects.
class AssetReader : public FieldReader {
public:
    explicit AssetReader(const ContentEntry& entry);

    Object* Resolve(const std::string& path, bool (*isWanted)(Component&)) override;
    void Bind(const Json& value, EventBindings& bindings) override;
    void Error(const std::string& message) override;

protected:
    /// The part of an error line between file and field.
    virtual std::string Place() const { return ""; }

private:
    std::string _file;
};

template <class T>
void ReadAsset(T& asset, const Json& value, FieldReader& reader);

template <class T>
const AssetType& AssetTypeOf() {
    static const AssetType s_type{T::kFolder,
                                  [](const Json& json, const ContentEntry& entry, std::shared_ptr<const void>& asset) {
                                      auto read = std::make_shared<T>();
                                      AssetReader reader(entry);
                                      ReadAsset(*read, json, reader);
                                      asset = std::move(read);
                                  }};
    return s_type;
}
template <>
const AssetType& AssetTypeOf<SceneObject>();

template <class T>
struct FieldType<std::shared_ptr<const T>> {
    static void Read(Asset<T>& field, const Json& value, FieldReader& reader) {
        if (value.IsNull()) {
            field = nullptr;
        } else if (value.ToText().starts_with('@')) {
            std::string error;
            field = std::static_pointer_cast<const T>(Assets::Get(AssetTypeOf<T>(), value.ToText().substr(1), error));
            if (!field) reader.Error(error);
        } else {
            auto own = std::make_shared<T>();
            ReadAsset(*own, value, reader);
            field = std::move(own);
        }
    }
};

template <class T>
void ReadAsset(T& asset, const Json& value, FieldReader& reader) {
    if constexpr (Described<T> && std::is_copy_assignable_v<T>) {
        if (value.IsObject() && !value["include"].IsNull()) {
            Asset<T> included;
            reader.ReadAt("include", included, value["include"]);
            if (included) asset = *included;
            Json own = value;
            own.Remove("include");
            return FieldType<T>::Read(asset, own, reader);
        }
    }
    FieldType<T>::Read(asset, value, reader);
}
