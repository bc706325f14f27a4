#pragma once

#include "engine/net/web_request.h"

namespace engine {

/// A call on its way, carried by a thread of its own, or by the browser in a page. Its end gives the call up.
class WebTransfer {
public:
    explicit WebTransfer(WebCall call);
    ~WebTransfer();
    WebTransfer(const WebTransfer&) = delete;
    WebTransfer& operator=(const WebTransfer&) = delete;

    bool IsOver() const;
    /// Once it is over.
    WebAnswer TakeAnswer();
    /// By its name in small letters; empty when it isn't there, or not yet.
    std::string Header(const std::string& name) const;
    std::uint64_t ReceivedBytes() const;

    struct State;

private:
    std::shared_ptr<State> state;
};

} // namespace engine
