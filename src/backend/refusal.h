#pragma once
#include <stdexcept>

/// The call breaks a rule: it is answered with a refusal and nothing of it is kept.
class Refusal final : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

[[noreturn]] inline void Refuse(const char* reason) {
    throw Refusal(reason);
}

inline void Require(bool holds, const char* reason) {
    if (!holds) Refuse(reason);
}

/// A row that the rule cannot do without.
template <class Row>
const Row& Known(const Row* row, const char* reason = "no such row in the tables") {
    Require(row, reason);
    return *row;
}
