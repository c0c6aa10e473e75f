#pragma once
#include <string>

#include "data/json.h"

/// What came back from a call: a result, or an error with the codes that the client knows.
struct BackendAnswer {
    Json result;
    int errorCode = 0;  ///< 0 for a result
    int responseCode = 200;
    std::string errorReport;
    int delayFrames = 0;  ///< how much longer than usual a test wants the client to wait

    bool Succeeded() const { return errorCode == 0; }
};

enum eBackendError {
    kInvalidRequest = 1000,
    kUnknownAccount = 1001,
    kBanned = 1002,
    kIdentityTaken = 1012,
    kUnknownIdentity = 1026,
    kNotSignedIn = 1074,
    kServiceUnavailable = 1123,
    // Of the embedded back end alone.
    kStoreReplaced = 9001,  ///< it was damaged; what could be read stands in a new one
    kStoreRefused = 9002,   ///< nothing can be written, so nothing is kept
};
