#include "engine/net/web_transfer.h"

#include <emscripten/emscripten.h>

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

struct WebTransfer::State {
    int number = 0;
    std::uint64_t bytesAtMost = 0;
};

WebTransfer::WebTransfer(WebCall call) : state(std::make_shared<State>())
{
    std::string headers;
    for (const auto& [name, value] : call.headers) {
        headers += name + ": " + value + "\n";
    }
    state->number = Send(call.method.c_str(), call.url.c_str(), headers.c_str(), call.body.data(),
                         static_cast<int>(call.body.size()), call.secondsAtMost);
    state->bytesAtMost = call.bytesAtMost;
}

WebTransfer::~WebTransfer()
{
    Forget(state->number);
}

bool WebTransfer::IsOver() const
{
    return HasEnded(state->number);
}

WebAnswer WebTransfer::TakeAnswer()
{
    WebAnswer answer{.code = Status(state->number), .error = {}, .body = {}};
    const auto size = static_cast<std::size_t>(BodySize(state->number));
    if (answer.code == 0) {
        answer.error = "no answer";
    } else if (state->bytesAtMost != 0 && size > state->bytesAtMost) {
        answer.error = "too long an answer";
    } else if (size > 0) {
        answer.body.resize(size);
        CopyBody(state->number, answer.body.data());
    }
    return answer;
}

/// Of another server's headers the browser shows only those that the server lets it.
std::string WebTransfer::Header(const std::string& name) const
{
    const std::unique_ptr<char, decltype(&std::free)> value(NewHeader(state->number, name.c_str()),
                                                            &std::free);
    return value.get();
}

/// The browser tells only of the whole.
std::uint64_t WebTransfer::ReceivedBytes() const
{
    return 0;
}

} // namespace engine
