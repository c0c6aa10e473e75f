#pragma once
#include <deque>
#include <memory>

#include "game/account/transport.h"

class Backend;

/// The back end within the program. A call is carried out at once, so that nothing sent before a restart gets lost; its
/// answer waits for the next frame.
class EmbeddedTransport final : public Transport {
public:
    explicit EmbeddedTransport(std::shared_ptr<Backend> backend);

    void Send(const std::string& path, const Json& request, Reply reply) override;
    void Deliver() override;

private:
    struct Answered {
        BackendAnswer answer;
        Reply reply;
    };

    std::shared_ptr<Backend> _backend;
    std::deque<Answered> _answered;
};
