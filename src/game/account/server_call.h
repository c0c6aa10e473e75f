#pragma once
#include <functional>
#include <string>

#include "data/json.h"
#include "engine/core/routine.h"

struct BackendAnswer;

/// One request of the client and what follows from its answer. Everything that is not set goes the common way.
struct ServerCall {
    enum eKind {
        Waiting,      ///< under the waiting screen
        Retry,        ///< through RetrySendManager: when it fails, the player may send it again
        RetryFirmly,  ///< the same, and a tap beside the question does not count as "No"
        Plain,        ///< the player notices nothing
    };

    eKind kind = Waiting;
    std::string function;  ///< a server function, or empty for
    std::string path;      ///< another call of the back end
    Json arguments;
    bool playStreamEvent = true;  ///< the service keeps a record of the call to a function

    /// What it asks for holds for today alone. When the day turns on its way, nothing happens and the player looks
    /// again.
    bool ofToday = false;

    /// Tells the caller, after everything that was accepted has been applied.
    Action then;

    bool canRefuse = true;
    /// Takes the place of the message and restart that follow a refusal.
    std::function<void(const Json& result)> refused;

    bool ignoreErrors = false;
    /// After the common handling of a failed call.
    Action failed;

    bool IsRetried() const { return kind == Retry || kind == RetryFirmly; }
};

/// Calls back where somebody wants to know.
template <class Callback, class... Args>
void Tell(const Callback& callback, const Args&... args) {
    if (callback) callback(args...);
}

/// How calls about a character's own object name it.
inline Json EntityOf(const std::string& characterId) {
    return Json::Object({{"Id", characterId}, {"Type", "character"}});
}
