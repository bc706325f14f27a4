#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

namespace engine::ui {

/// Small pictures side by side in few large ones, so that one draw call can show them all.
class Atlas {
public:
    /// Where a picture lies, in pixels of its page.
    struct Place {
        int page = 0;
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };

    /// Pages are square and made as they are needed. `channels` is 1 or 4. Every level halves the size once
    /// more, for pictures drawn smaller than they are.
    Atlas(int pageSize, int channels, int levels);
    ~Atlas();
    Atlas(const Atlas&) = delete;
    Atlas& operator=(const Atlas&) = delete;

    int PageSize() const { return pageSize; }
    /// False for what is too large for a page.
    bool Fits(int width, int height) const { return std::max(width, height) <= pageSize * 7 / 8; }
    Place Add(int width, int height, const std::uint8_t* pixels);
    unsigned Texture() const { return texture; }

private:
    struct Shelf {
        int page;
        int y;
        int height;
        int used;
    };
    Place Reserve(int width, int height);
    void AddPage();

    int pageSize;
    int channels;
    int levels;
    int pages = 0;
    int nextY;
    unsigned texture = 0;
    std::vector<Shelf> shelves;
};

} // namespace engine::ui
