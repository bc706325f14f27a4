/*
 * Downloads a table without blocking: the routine waits until the request is done, then parses the
 * body and passes it on, or logs the error.
 */
#include "foundation/spare/web_table.h"

#include "engine/base/log.h"
#include "engine/net/web_request.h"

namespace foundation {

engine::Routine ReadWebRequest(std::string url, std::function<void(CSV)> take)
{
    engine::WebRequest request(url);
    co_await engine::Until{[&request] { return request.IsDone(); }};
    if (request.Succeeded()) {
        take(CSV::Read(request.Body(), url));
    } else {
        engine::Log::Error("The table {} didn't arrive: {}", url, request.Error());
    }
}

} // namespace foundation
