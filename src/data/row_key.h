#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// What a row of a table is found by: up to three texts and numbers. Texts are only referred to.
class RowKey {
public:
    class Part {
    public:
        Part(const std::string& text) : _text(text) {}
        Part(std::string_view text) : _text(text) {}
        Part(const char* text) : _text(text) {}
        Part(int number) : _number(number) {}

    private:
        friend class RowKey;
        std::string_view _text;
        int _number = 0;
    };

    RowKey(Part first, Part second = 0, Part third = 0) : _parts{first, second, third} {}

    std::uint64_t Hash() const;
    bool operator==(const RowKey& other) const;

private:
    Part _parts[3];
};
