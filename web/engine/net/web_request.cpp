#include "engine/net/web_request.h"

#include "engine/data/file.h"

#include <emscripten/emscripten.h>

#include <charconv>
#include <cstdlib>
#include <utility>

// Requests are known to the page by number.
EM_JS(int, Send,
      (const char* method, const char* url, const char* headers, const char* body, int size, double seconds),
      {
          return Module.requests.send(UTF8ToString(method), UTF8ToString(url), UTF8ToString(headers),
                                      HEAPU8.slice(body, body + size), seconds);
      });
EM_JS(bool, HasEnded, (int number), { return Module.requests.get(number).readyState == 4; });
EM_JS(int, Status, (int number), { return Module.requests.get(number).status; });
EM_JS(int, BodySize, (int number), {
    const body = Module.requests.get(number).response;
    return body ? body.byteLength : 0;
});
EM_JS(void, CopyBody, (int number, char* to),
      { HEAPU8.set(new Uint8Array(Module.requests.get(number).response), to); });
EM_JS(char*, NewHeader, (int number, const char* name), {
    const value = Module.requests.get(number).getResponseHeader(UTF8ToString(name)) || "";
    const size = lengthBytesUTF8(value) + 1;
    const copy = _malloc(size);
    stringToUTF8(value, copy, size);
    return copy;
});
EM_JS(void, Forget, (int number), { Module.requests.forget(number); });

namespace engine {

struct WebRequest::State {
    int number = 0;
    std::uint64_t bytesAtMost = 0;
    std::string body;
    std::string error;
    int code = 0;
    bool done = false;

    ~State()
    {
        if (number != 0) {
            Forget(number);
        }
    }
};

WebRequest::WebRequest(const WebCall& call) : state(std::make_unique<State>())
{
    constexpr std::string_view local = "file://";
    state->bytesAtMost = call.bytesAtMost;
    if (!call.url.starts_with(local)) {
        std::string headers;
        for (const auto& [name, value] : call.headers) {
            headers += name + ": " + value + "\n";
        }
        state->number = Send(call.method.c_str(), call.url.c_str(), headers.c_str(), call.body.data(),
                             static_cast<int>(call.body.size()), call.secondsAtMost);
        return;
    }
    auto content = ReadFile(call.url.substr(local.size()));
    state->done = true;
    state->code = content ? 200 : 404;
    state->error = content ? "" : "no such file";
    state->body = std::move(content).value_or("");
}

WebRequest::~WebRequest() = default;
WebRequest::WebRequest(WebRequest&&) noexcept = default;
WebRequest& WebRequest::operator=(WebRequest&&) noexcept = default;

bool WebRequest::IsDone()
{
    if (!state->done && HasEnded(state->number)) {
        state->done = true;
        state->code = Status(state->number);
        if (state->code == 0) {
            state->error = "no answer";
        } else if (state->code >= 400) {
            state->error = "HTTP " + std::to_string(state->code);
        }
        const auto size = static_cast<std::size_t>(BodySize(state->number));
        if (state->bytesAtMost != 0 && size > state->bytesAtMost) {
            state->error = "too long an answer";
            return true;
        }
        state->body.resize(size);
        if (!state->body.empty()) {
            CopyBody(state->number, state->body.data());
        }
    }
    return state->done;
}

bool WebRequest::Succeeded() const
{
    return state->done && state->error.empty();
}

bool WebRequest::HasConnectionError() const
{
    return state->done && !state->error.empty() && state->code < 400;
}

int WebRequest::ResponseCode() const
{
    return state->code;
}

const std::string& WebRequest::Error() const
{
    return state->error;
}

/// Of another server's headers the browser shows only those that the server lets it.
std::string WebRequest::Header(std::string_view name) const
{
    if (state->number == 0) {
        return "";
    }
    const std::unique_ptr<char, decltype(&std::free)> value(
        NewHeader(state->number, std::string(name).c_str()), &std::free);
    return value.get();
}

const std::string& WebRequest::Body() const
{
    return state->body;
}

std::uint64_t GetIncomingBytesLength(const WebRequest& request)
{
    const std::string text = request.Header("Content-Length");
    std::uint64_t length = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), length);
    return error == std::errc() && end == text.data() + text.size() ? length : 0;
}

} // namespace engine
