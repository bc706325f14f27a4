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

/// What came of a call.
struct WebAnswer {
    int code = 0;      ///< the server's status; 0 without an answer
    std::string error; ///< why there is none, or none that can be used
    std::string body;
};

class WebTransfer;

/// One call in progress. All that takes time happens elsewhere, so that neither asking nor giving up ever
/// holds a frame, whatever the server does:
///
///     WebRequest request(url);
///     co_await Until{[&] { return request.IsDone(); }};
///
/// Takes http, https and file addresses; files are read at once.
class WebRequest {
public:
    explicit WebRequest(const std::string& url) : WebRequest(WebCall{.url = url}) {}
    explicit WebRequest(WebCall call);
    ~WebRequest();
    WebRequest(WebRequest&&) noexcept;
    WebRequest& operator=(WebRequest&&) noexcept;

    bool IsDone();
    bool Succeeded() const { return done && answer.error.empty(); }
    /// There was no answer at all: the device is offline, or the host can't be found.
    bool HasConnectionError() const { return done && !answer.error.empty() && answer.code < 400; }
    /// The status of the answer, 0 while there is none. Files answer with 200 or 404.
    int ResponseCode() const { return answer.code; }
    const std::string& Error() const { return answer.error; }

    /// Empty while the answer has no such header. Known before the body is complete.
    std::string Header(std::string_view name) const;
    std::uint64_t DownloadedBytes() const;
    /// Empty until the request is done.
    const std::string& Body() const { return answer.body; }
    std::string TakeBody() { return std::move(answer.body); }

private:
    std::unique_ptr<WebTransfer> transfer; // none for files
    WebAnswer answer;
    bool done = false;
};

/// The announced size of the answer, 0 while it is unknown.
std::uint64_t GetIncomingBytesLength(const WebRequest& request);

} // namespace engine
