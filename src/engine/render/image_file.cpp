#include "engine/data/assets.h"
#include "engine/render/image.h"

namespace engine {

Image ReadImage(std::string_view path)
{
    return DecodeImage(ReadAsset(path).value_or(""));
}

} // namespace engine
