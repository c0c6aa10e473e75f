#pragma once
#include "data/names.h"
#include "engine/core/ref.h"

/// The row of a table that somebody shows, once he has been told which. Used before that it throws `Missing`, as a Ref
/// does: what should have told him may have failed.
template <class T>
class RowRef {
public:
    RowRef() = default;
    RowRef(const T* row) : _row(row) {}

    operator const T*() const { return _row; }
    const T& operator*() const {
        if (!_row) ThrowMissing(ClassName<T>());
        return *_row;
    }
    const T* operator->() const { return &**this; }

private:
    const T* _row = nullptr;
};
