#include "engine/data/file.h"
#include "engine/net/web_request.h"
#include "temporary_folder.h"

#include <arpa/inet.h>
#include <doctest/doctest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <string>
#include <thread>

using engine::WebRequest;

namespace {

/// Answers one request on this machine with the given text.
struct Server {
    explicit Server(std::string answer) : socket(::socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof(address);
        REQUIRE(::bind(socket, plain, size) == 0);
        REQUIRE(::listen(socket, 1) == 0);
        ::getsockname(socket, plain, &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        thread = std::thread([this, text = std::move(answer)] {
            const int client = ::accept(socket, nullptr, nullptr);
            char request[2048];
            const auto size = ::read(client, request, sizeof(request));
            if (size > 0) {
                heard.assign(request, static_cast<std::size_t>(size));
                [[maybe_unused]] const auto sent = ::write(client, text.data(), text.size());
            }
            ::close(client);
        });
    }
    ~Server()
    {
        thread.join();
        ::close(socket);
    }

    int socket;
    std::string url;
    std::string heard; ///< complete once the request is done
    std::thread thread;
};

void Finish(WebRequest& request)
{
    while (!request.IsDone()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

} // namespace

TEST_CASE("a request brings body, headers and status")
{
    const Server server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\nX-Kind:  test \r\n\r\nhello");
    WebRequest request(server.url);
    Finish(request);
    CHECK(request.Succeeded());
    CHECK(request.Body() == "hello");
    CHECK(request.Header("x-kind") == "test");
    CHECK(engine::GetIncomingBytesLength(request) == 5);
}

TEST_CASE("a refusal is told from a missing connection")
{
    const Server server("HTTP/1.1 503 No\r\nContent-Length: 0\r\n\r\n");
    WebRequest refused(server.url);
    Finish(refused);
    CHECK_FALSE(refused.Succeeded());
    CHECK_FALSE(refused.HasConnectionError());
    CHECK(refused.ResponseCode() == 503);
    CHECK(refused.Error() == "HTTP 503");

    WebRequest unreachable("http://127.0.0.1:1/");
    Finish(unreachable);
    CHECK(unreachable.HasConnectionError());
    CHECK(unreachable.ResponseCode() == 0);
}

TEST_CASE("a call sends its method, headers and body, and takes no endless answer")
{
    const Server server(
        "HTTP/1.1 302 Away\r\nLocation: http://127.0.0.1:1/\r\nContent-Length: 5\r\n\r\nhello");
    WebRequest put({.url = server.url,
                    .method = "PUT",
                    .headers = {{"X-Secret", "1234"}},
                    .body = std::string("a\0b", 3)});
    Finish(put);
    CHECK(server.heard.starts_with("PUT / HTTP/1.1\r\n"));
    CHECK(server.heard.find("\r\nX-Secret: 1234\r\n") != std::string::npos);
    CHECK(server.heard.ends_with(std::string("\r\n\r\na\0b", 7)));
    CHECK(put.ResponseCode() == 302); // the secret isn't carried on

    const Server talkative("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello");
    WebRequest careful({.url = talkative.url, .bytesAtMost = 4});
    Finish(careful);
    CHECK_FALSE(careful.Succeeded());
}

TEST_CASE("files answer like a server")
{
    const TemporaryFolder folder;
    const auto path = folder.path / "file.txt";
    engine::WriteFile(path, "content");
    WebRequest found("file://" + path.string());
    Finish(found);
    CHECK(found.Body() == "content");
    std::filesystem::remove(path);
    WebRequest missing("file://" + path.string());
    Finish(missing);
    CHECK(missing.ResponseCode() == 404);
    CHECK_FALSE(missing.HasConnectionError());
    WebRequest forbidden("ftp://127.0.0.1/");
    Finish(forbidden);
    CHECK_FALSE(forbidden.Succeeded());
}
