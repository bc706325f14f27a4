#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// What to ask of a server.
struct WebCall {
    std::string url;
    std::string method = "GET";
    /// With headers of its own a call isn't sent on to another address: they may be secrets.
    std::map<std::string, std::string> headers;
    std::string body;
    double secondsAtMost = 0;      ///< for all of it; 0: as long as something comes
    std::uint64_t bytesAtMost = 0; ///< of the answer; 0: any number
};

/// One call in progress. It moves on only while somebody asks whether it is done, which costs next to
/// nothing:
///
///     WebRequest request(url);
///     co_await Until{[&] { return request.IsDone(); }};
///
/// Takes http, https and file addresses.
class WebRequest {
public:
    explicit WebRequest(const std::string& url) : WebRequest(WebCall{.url = url}) {}
    explicit WebRequest(const WebCall& call);
    ~WebRequest();
    WebRequest(WebRequest&&) noexcept;
    WebRequest& operator=(WebRequest&&) noexcept;

    bool IsDone();
    bool Succeeded() const;
    /// There was no answer at all: the device is offline, or the host can't be found.
    bool HasConnectionError() const;
    /// The status of the answer, 0 while there is none. Files answer with 200 or 404.
    int ResponseCode() const;
    const std::string& Error() const;

    /// Empty while the answer has no such header. Known before the body is complete.
    std::string Header(std::string_view name) const;
    std::uint64_t DownloadedBytes() const { return Body().size(); }
    const std::string& Body() const;

private:
    struct State;
    std::unique_ptr<State> state;
};

/// The announced size of the answer, 0 while it is unknown.
std::uint64_t GetIncomingBytesLength(const WebRequest& request);

} // namespace engine
