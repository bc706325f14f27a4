#pragma once

#include <cstdint>
#include <vector>

namespace engine::ui {

/// Small pictures side by side in few large ones, so that one draw call can show them all.
class Atlas {
public:
    static constexpr int PageSize = 2048;

    /// Where a picture lies, in pixels of its page.
    struct Place {
        int page = 0;
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };

    /// `channels` is 1 or 4. Every level halves the size once more, for pictures drawn smaller than they are.
    Atlas(int channels, int levels);
    ~Atlas();
    Atlas(const Atlas&) = delete;
    Atlas& operator=(const Atlas&) = delete;

    /// Too large for a page?
    static bool Fits(int width, int height) { return width <= PageSize / 2 && height <= PageSize / 2; }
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

    int channels;
    int levels;
    int pages = 0;
    int nextY = PageSize;
    unsigned texture = 0;
    std::vector<Shelf> shelves;
};

} // namespace engine::ui
