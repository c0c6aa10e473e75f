#pragma once
#include <cstdlib>
#include <fstream>

#include "engine/content/content.h"
#include "engine/core/engine_testing.h"

/// An engine with a folder of content that the test writes itself.
class TestContent : public TestEngine {
public:
    TestContent() {
        std::string name = (std::filesystem::temp_directory_path() / "kestrand-XXXXXX").string();
        _folder = ::mkdtemp(name.data());
    }
    ~TestContent() override {
        std::error_code ignored;
        std::filesystem::remove_all(_folder, ignored);
    }

    std::filesystem::path folder(const std::string& name) const { return _folder / name; }
    void Write(const std::string& file, const std::string& text) const {
        std::filesystem::create_directories((_folder / file).parent_path());
        std::ofstream(_folder / file, std::ios::binary) << text;
    }
    /// Content is what was written below "installed" and "server".
    void Open() const {
        const bool hasServer = std::filesystem::exists(folder("server"));
        Content::Open({folder("installed"), hasServer ? folder("server") : "", folder("cache")});
    }

private:
    std::filesystem::path _folder;
};
