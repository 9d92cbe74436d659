#include "tools/sprites/Sheet.h"

#include <cairo.h>
#include <librsvg/rsvg.h>
#include <future>
#include <thread>

namespace
{
constexpr int margin = 4;           // each sprite's edge goes on that far, so that its neighbours never shine through
constexpr int atlasWidth = 2046;    // and the height: a third of it is a whole number, so that it can be shrunk by one

struct Deleter
{
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }

    void operator()(cairo_t* context) const { cairo_destroy(context); }

    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};

template <class T>
using Owned = std::unique_ptr<T, Deleter>;

Owned<cairo_surface_t> Paint(const Drawing& drawing)
{
    GError* error = nullptr;
    const Owned<RsvgHandle> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.svg.data()), drawing.svg.size(), &error));
    if (!handle)
        throw std::runtime_error(drawing.name + ": " + error->message);

    Owned<cairo_surface_t> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(drawing.size.x), static_cast<int>(drawing.size.y)));
    const Owned<cairo_t> context(cairo_create(surface.get()));
    const RsvgRectangle area{0, 0, drawing.size.x, drawing.size.y};
    if (!rsvg_handle_render_document(handle.get(), context.get(), &area, &error))
        throw std::runtime_error(drawing.name + ": " + error->message);
    cairo_surface_flush(surface.get());
    return surface;
}

// Cairo keeps blue first.
void Place(cairo_surface_t* surface, const SpriteData& sprite, std::vector<uint8_t>& atlas)
{
    const uint8_t* pixels = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    for (int y = -margin; y < sprite.Height + margin; ++y)
        for (int x = -margin; x < sprite.Width + margin; ++x)
        {
            const uint8_t* from = pixels + std::clamp(y, 0, sprite.Height - 1) * stride + std::clamp(x, 0, sprite.Width - 1) * 4;
            uint8_t* to = atlas.data() + (static_cast<size_t>(sprite.Y + y) * atlasWidth + sprite.X + x) * 4;
            to[0] = from[2];
            to[1] = from[1];
            to[2] = from[0];
            to[3] = from[3];
        }
}
}

AtlasData DrawAtlas(const std::vector<Drawing>& drawings)
{
    std::vector<size_t> order(drawings.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::ranges::greater(), [&](size_t index) { return drawings[index].size.y; });

    AtlasData atlas;
    atlas.Width = atlasWidth;
    atlas.Sprites.resize(drawings.size());
    int left = 0, top = 0, rowHeight = 0;
    for (const size_t index : order)
    {
        const Drawing& drawing = drawings[index];
        const int width = static_cast<int>(drawing.size.x), height = static_cast<int>(drawing.size.y);
        if (width + 2 * margin > atlasWidth)
            throw std::runtime_error(drawing.name + " is too wide for an atlas");
        if (left + width + 2 * margin > atlasWidth)
        {
            top += rowHeight;
            left = rowHeight = 0;
        }
        atlas.Sprites[index] = {drawing.name, left + margin, top + margin, width, height, drawing.border, drawing.density};
        left += width + 2 * margin;
        rowHeight = std::max(rowHeight, height + 2 * margin);
    }
    atlas.Height = (top + rowHeight + 2) / 3 * 3;
    std::vector<uint8_t> pixels(static_cast<size_t>(atlas.Width) * atlas.Height * 4);

    std::atomic<size_t> next = 0;
    const auto draw = [&]
    {
        for (size_t index = next++; index < drawings.size(); index = next++)
            Place(Paint(drawings[index]).get(), atlas.Sprites[index], pixels);
    };
    std::vector<std::future<void>> painters;
    for (unsigned painter = 0; painter < std::thread::hardware_concurrency(); ++painter)
        painters.push_back(std::async(std::launch::async, draw));
    for (std::future<void>& painter : painters)
        painter.get();
    atlas.SetPixels(pixels);
    return atlas;
}

void WriteContactSheet(const AtlasData& atlas, const std::string& path)
{
    std::vector<uint8_t> pixels = atlas.Pixels();
    for (size_t i = 0; i < pixels.size(); i += 4)
        std::swap(pixels[i], pixels[i + 2]);
    const Owned<cairo_surface_t> sprites(
        cairo_image_surface_create_for_data(pixels.data(), CAIRO_FORMAT_ARGB32, atlas.Width, atlas.Height, atlas.Width * 4));

    constexpr int width = 1600, gap = 12, label = 16;
    const auto layOut = [&](cairo_t* context)
    {
        int left = gap, top = gap, rowHeight = 0;
        for (const SpriteData& sprite : atlas.Sprites)
        {
            const int cell = std::max(sprite.Width, 90) + gap;
            if (left + cell > width)
            {
                top += rowHeight + label + gap;
                left = gap;
                rowHeight = 0;
            }
            if (context)
            {
                cairo_save(context);
                cairo_rectangle(context, left, top, sprite.Width, sprite.Height);
                cairo_clip(context);
                cairo_set_source_surface(context, sprites.get(), left - sprite.X, top - sprite.Y);
                cairo_paint(context);
                cairo_restore(context);
                cairo_set_source_rgb(context, 0.3, 0.25, 0.4);
                cairo_move_to(context, left, top + sprite.Height + 11);
                cairo_show_text(context, sprite.Name.c_str());
            }
            left += cell;
            rowHeight = std::max(rowHeight, sprite.Height);
        }
        return top + rowHeight + label + gap;
    };

    const int height = layOut(nullptr);
    const Owned<cairo_surface_t> sheet(cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height));
    const Owned<cairo_t> context(cairo_create(sheet.get()));
    cairo_set_source_rgb(context.get(), 0.84, 0.79, 0.86);
    cairo_paint(context.get());
    cairo_set_font_size(context.get(), 11);
    layOut(context.get());
    if (cairo_surface_write_to_png(sheet.get(), path.c_str()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("cannot write " + path);
}
