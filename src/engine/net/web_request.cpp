#include "engine/net/web_request.h"

#include "engine/data/file.h"
#include "engine/net/web_transfer.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <exception>

namespace engine {

namespace {

constexpr std::string_view LocalFile = "file://";

std::string ToLower(std::string_view text)
{
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
    return lower;
}

std::string Unescape(std::string_view text)
{
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned char code = 0;
        if (text[i] == '%' && i + 2 < text.size() &&
            std::from_chars(&text[i + 1], &text[i + 1] + 2, code, 16).ptr == &text[i + 1] + 2) {
            plain += static_cast<char>(code);
            i += 2;
        } else {
            plain += text[i];
        }
    }
    return plain;
}

WebAnswer AnswerOfFile(const std::string& path)
{
    try {
        if (auto content = ReadFile(path)) {
            return {.code = 200, .error = {}, .body = *std::move(content)};
        }
        return {.code = 404, .error = "There is no " + path, .body = {}};
    } catch (const std::exception& error) {
        return {.code = 404, .error = error.what(), .body = {}};
    }
}

} // namespace

WebRequest::WebRequest(WebCall call)
{
    if (call.url.starts_with(LocalFile)) {
        answer = AnswerOfFile(Unescape(std::string_view(call.url).substr(LocalFile.size())));
        done = true;
    } else {
        transfer = std::make_unique<WebTransfer>(std::move(call));
    }
}

WebRequest::~WebRequest() = default;
WebRequest::WebRequest(WebRequest&&) noexcept = default;
WebRequest& WebRequest::operator=(WebRequest&&) noexcept = default;

bool WebRequest::IsDone()
{
    if (!done && transfer->IsOver()) {
        answer = transfer->TakeAnswer();
        done = true;
        if (answer.error.empty() && answer.code >= 400) {
            answer.error = "HTTP " + std::to_string(answer.code);
        }
    }
    return done;
}

std::string WebRequest::Header(std::string_view name) const
{
    return transfer ? transfer->Header(ToLower(name)) : "";
}

std::uint64_t WebRequest::DownloadedBytes() const
{
    return done ? answer.body.size() : transfer->ReceivedBytes();
}

std::uint64_t GetIncomingBytesLength(const WebRequest& request)
{
    const std::string text = request.Header("Content-Length");
    std::uint64_t length = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), length);
    return error == std::errc() && end == text.data() + text.size() ? length : 0;
}

} // namespace engine
