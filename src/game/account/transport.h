#pragma once
#include <functional>
#include <string>

#include "backend/backend_answer.h"

/// The way to the back end. Calls are carried out in the order in which they were sent; each answer comes in a later
/// frame, on the main thread, and in the same order.
class Transport {
public:
    using Reply = std::function<void(const BackendAnswer& answer)>;

    virtual ~Transport() = default;
    virtual void Send(const std::string& path, const Json& request, Reply reply) = 0;
    /// Hands over the answers that have come. Once a frame.
    virtual void Deliver() = 0;
};
