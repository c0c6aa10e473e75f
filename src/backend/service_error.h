#pragma once
#include <stdexcept>

/// Ends a call with an error instead of a result. Nothing of the call is kept.
class ServiceError final : public std::runtime_error {
public:
    ServiceError(int errorCode, int responseCode, const char* report)
        : std::runtime_error(report), errorCode(errorCode), responseCode(responseCode) {}

    const int errorCode;
    const int responseCode;
};
