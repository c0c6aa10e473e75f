#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string_view>
#include <tuple>
#include <utility>
#include <vector>

/// Finds rows by the hash of their key. Among equal hashes the first row comes first.
class KeyIndex {
public:
    void Build(const std::vector<std::uint64_t>& hashes);
    /// The first row that may have the key, then the next one; -1 when there is none.
    int First(std::uint64_t hash) const { return _buckets.empty() ? -1 : _buckets[(hash * kSpread) >> _shift]; }
    int Next(int row) const { return _next[static_cast<std::size_t>(row)]; }

private:
    static constexpr std::uint64_t kSpread = 0x9E3779B97F4A7C15u;

    std::vector<int> _buckets;
    std::vector<int> _next;
    int _shift = 63;
};

/// The rows of one table in the order of its file. Copies share the rows.
template <class Row>
class Table {
public:
    Table() = default;
    Table(std::vector<Row> rows) : _content(std::make_shared<Content>(std::move(rows))) { dataArray = _content->rows; }

    std::span<const Row> dataArray;

    /// The first row with that key; null when there is none.
    template <class... Keys>
    const Row* Find(const Keys&... keys) const {
        return Edit(keys...);
    }
    /// The same row, to be written: all copies of the table see the change.
    template <class... Keys>
    Row* Edit(const Keys&... keys) const {
        if (!_content) return nullptr;
        const auto key = std::tie(keys...);
        for (int i = _content->index.First(Hash(key)); i >= 0; i = _content->index.Next(i))
            if (Row& row = _content->rows[static_cast<std::size_t>(i)]; row.Key() == key) return &row;
        return nullptr;
    }

private:
    struct Content {
        explicit Content(std::vector<Row> all) : rows(std::move(all)) {
            if constexpr (requires(const Row& row) { row.Key(); }) {
                std::vector<std::uint64_t> hashes;
                for (const Row& row : rows) hashes.push_back(Hash(row.Key()));
                index.Build(hashes);
            }
        }
        std::vector<Row> rows;
        KeyIndex index;
    };

    static std::uint64_t HashOf(std::string_view text) { return std::hash<std::string_view>()(text); }
    static std::uint64_t HashOf(int number) { return static_cast<std::uint64_t>(number); }
    template <class Key>
    static std::uint64_t Hash(const Key& key) {
        std::uint64_t hash = 0;
        std::apply([&](const auto&... part) { ((hash = hash * 31 + HashOf(part)), ...); }, key);
        return hash;
    }

    std::shared_ptr<Content> _content;
};
