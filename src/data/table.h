#pragma once
#include <memory>
#include <span>
#include <utility>
#include <vector>

#include "data/row_key.h"

/// Where the row of a key stands. Several rows may have the same key; the first one counts.
class KeyIndex {
public:
    void Build(std::vector<RowKey> keys);
    /// -1 when there is none.
    int Find(const RowKey& key) const;

private:
    std::size_t BucketOf(const RowKey& key) const;

    std::vector<RowKey> _keys;
    std::vector<int> _buckets;
    std::vector<int> _next;
    int _shift = 63;
};

/// The rows of one table in the order of its file. Copies share the rows.
template <class Row>
class Table {
public:
    Table() = default;
    Table(std::vector<Row> rows) {
        auto content = std::make_shared<Content>();
        content->rows = std::move(rows);
        if constexpr (requires(const Row& row) { row.Key(); }) {
            std::vector<RowKey> keys;
            for (const Row& row : content->rows) keys.push_back(row.Key());
            content->Build(std::move(keys));
        }
        dataArray = content->rows;
        _content = std::move(content);
    }

    std::span<const Row> dataArray;

    /// The first row with that key; null when there is none.
    template <class... Keys>
    const Row* Find(const Keys&... keys) const {
        return Edit(keys...);
    }
    /// The same row, to be written: all copies of the table see the change. Its key stays as it is.
    template <class... Keys>
    Row* Edit(const Keys&... keys) const {
        const int row = _content ? _content->Find(RowKey(keys...)) : -1;
        return row < 0 ? nullptr : &static_cast<Content&>(*_content).rows[std::size_t(row)];
    }

private:
    struct Content : KeyIndex {
        std::vector<Row> rows;
    };

    std::shared_ptr<KeyIndex> _content;  // of one type for all tables, which is much faster to compile
};
