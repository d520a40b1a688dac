#include "platform/drawing/Renderer.h"

#include "platform/drawing/DrawList.h"
#include "platform/drawing/MeshBuffer.h"
#include "platform/pictures/Atlas.h"
#include "platform/pictures/Material.h"
#include "platform/pictures/OpenGL.h"
#include "platform/pictures/ShapePicture.h"
#include "platform/pixels/EdgeSmoother.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Screen.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StagePainter.h"
#include "platform/window/Display.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <map>

namespace Platform
{
namespace
{

constexpr int k_imageUnit = 0;
constexpr int k_shapesUnit = 1;
constexpr std::int64_t k_idleFrames = 60; // unused temporary textures are freed after this many frames
constexpr Vector2 k_margin{EdgeSmoother::k_reach + 2, EdgeSmoother::k_reach + 2}; // pixels around an area to smooth

void Clear(const Color& color)
{
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

constexpr std::string_view k_solid = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
uniform vec2 targetSize;
flat out vec4 tone;

void main()
{
    gl_Position = vec4(position.xy / targetSize * 2 - 1, 0, 1);
    tone = color;
}
)";
constexpr std::string_view k_solidColor = R"(#version 330 core
flat in vec4 tone;
out vec4 result;
void main() { result = tone; }
)";

// Copies to a framebuffer of the same size, and resolves multisampling.
void Copy(const Surface& from, GLuint to, const Rect& area)
{
    const auto [left, bottom] = std::pair(static_cast<GLint>(area.min.x), static_cast<GLint>(area.min.y));
    const auto [right, top] = std::pair(static_cast<GLint>(area.max.x), static_cast<GLint>(area.max.y));
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Rect All(const Surface& surface)
{
    return {{}, {static_cast<float>(surface.Width()), static_cast<float>(surface.Height())}};
}

Rect Rounded(const Rect& area)
{
    return {{std::floor(area.min.x), std::floor(area.min.y)}, {std::ceil(area.max.x), std::ceil(area.max.y)}};
}

void SetScissor(const Rect& area)
{
    glEnable(GL_SCISSOR_TEST);
    glScissor(
        static_cast<GLint>(area.min.x), static_cast<GLint>(area.min.y), static_cast<GLsizei>(area.Width()),
        static_cast<GLsizei>(area.Height()));
}

} // namespace

struct Renderer::State
{
    State()
    {
        for (const Material* material : {&plain, &pictured, &usual, &mixed}) // compiles now, not during a fight
            for (const bool isCut : {false, true})
                material->ProgramFor(0, isCut);
    }

    void Prepare();
    int Samples() const { return smoothsEdges ? 1 : samples; }
    bool SmoothsEdges() const { return smoothsEdges && samples > 1; }
    void SmoothEdges(const Surface& surface, const Rect& area);
    void Use(const Material* material, int pass, bool isCut, int width, int height) const;
    void DrawCall(const DrawList::Call& call, int width, int height) const;
    void DrawSolid(const DrawList::Call& call, int width, int height) const;
    void DrawTriangles(const DrawList::Call& call) const;
    void Cover(const Texture& source, int width, int height, const Material* material, int pass);
    void DrawTextures();
    void LookAtStage(int width, int height);
    std::vector<Rect> FindChanges(Vector2 size);
    void DrawBackground(std::size_t calls, const Rect& area);
    void DrawStage(const Rect& area, const Surface& surface);
    void DrawCameras(const std::vector<const Camera*>& group, const Surface& surface);
    void DrawShapes(int width, int height);
    void DrawInterface(std::size_t firstCall, std::size_t end, const Rect& area);
    void DropIdleTextures();
    void Show() const;

    // The built-in shaders, in the order of DrawList::Call::Shading.
    Program solid{k_solid, k_solidColor};
    Material plain{"Plain", {"vec4 Shade() { return OwnColor(); }"}};
    Material pictured{"Picture", {"vec4 Shade() { return Texel(channel0.xy) * OwnColor(); }"}};
    Material usual{"Interface", {"vec4 Shade() { return Texel(channel0.xy) * Tint(); }"}};
    Material mixed{"Mixed", {"vec4 Shade() { return Mixed(Texel(channel0.xy) * Tint()); }"}};
    Material copy{"Copy", {"vec4 Shade() { return Texel(channel0.xy); }"}};
    Surface picture;
    std::vector<PicturePart> parts; // what the picture shows now; compared to find changes
    Vector2 drawnSize;              // zero to redraw everything
    Surface stage;                  // target for a stage that can't be drawn straight into the picture
    Surface apart;                  // target for redrawing a part of the background with a margin
    EdgeSmoother smoother;
    std::vector<std::uint32_t> smoothed; // pixels that the smoother works on
    MeshBuffer interfaceMesh;
    MeshBuffer quad;
    ShapePicture shapes[2];
    DrawList list;
    StagePainter painter;
    std::vector<const Camera*> cameras; // the cameras that draw to the screen, in drawing order
    int samples = 1;
    bool smoothsEdges = false;
    float renderScale = 1;

    struct Pooled
    {
        std::shared_ptr<RenderTexture> texture;
        std::int64_t lastUse;
    };
    std::vector<Pooled> pool;

    std::int64_t frame = 0;
    std::uint64_t drawnRevision = 0;
    Statistics statistics;
};

Renderer::Renderer()
{
    Display::Start();
    _state = std::make_unique<State>();
    const Vector2 size = CurrentScreen().size;
    _state->picture.Begin(std::max(static_cast<int>(size.x), 1), std::max(static_cast<int>(size.y), 1), 1);
    _state->Prepare();
    Clear({0, 0, 0, 1}); // so that Capture works before the first frame
    s_current = this;
}

Renderer::~Renderer() { s_current = nullptr; }

// Draws an empty triangle with each shader, so that the driver compiles them and allocates the atlas before the first
// frame.
void Renderer::State::Prepare()
{
    painter.Prepare();
    glDisable(GL_DEPTH_TEST);
    Mesh nothing;
    nothing.vertices.resize(3);
    nothing.indices = {0, 1, 2};
    interfaceMesh.Set(nothing);
    DrawList::Call call{.texture = Atlas::Shared().GetTexture(), .indexCount = 3};
    using enum DrawList::Call::Shading;
    for (const auto shading : {Solid, Plain, Picture, Gradient, Mixed})
    {
        call.shading = shading;
        DrawCall(call, 1, 1);
    }
}

void Renderer::Draw(VisibleGraphics& graphics)
{
    State& state = *_state;
    ++state.frame;
    state.statistics = {};
    state.DropIdleTextures();
    graphics.Refresh();
    if (graphics.Revision() == state.drawnRevision)
        return;

    const Vector2 size = CurrentScreen().size;
    const int width = std::max(static_cast<int>(size.x), 1);
    const int height = std::max(static_cast<int>(size.y), 1);
    state.DrawTextures(); // before list.Build, which reads the textures' revisions
    state.list.Build(graphics, size);
    state.interfaceMesh.Set(state.list.GetMesh());
    state.DrawShapes(width, height);
    state.LookAtStage(width, height);
    const std::size_t behind = state.list.CountBehindStage();
    state.picture.Begin(width, height, 1);
    for (const Rect& area : state.FindChanges({static_cast<float>(width), static_cast<float>(height)}))
    {
        state.DrawBackground(behind, area);
        state.DrawInterface(behind, state.list.Calls().size(), area);
    }
    glDisable(GL_SCISSOR_TEST);
    state.Show();

    // Changes that were marked while drawing, such as by a mesh effect, are in the picture already, so need no redraw.
    state.drawnRevision = SceneObject::Revision();
    state.statistics = {
        static_cast<int>(state.list.Calls().size() + state.list.Shapes().size()), state.list.BuiltMeshes(),
        static_cast<int>(state.list.GetMesh().vertices.size())};
}

// Draws the cameras that render to textures. This comes first, because the interface may show the textures even behind
// the stage.
void Renderer::State::DrawTextures()
{
    std::map<RenderTexture*, std::vector<const Camera*>> groups;
    for (const Camera* camera : Stage::Current().cameras)
        if (camera->Target())
            groups[camera->Target().get()].push_back(camera);
    for (auto& [target, group] : groups)
    {
        painter.Look(*group.front(), target->Width(), target->Height());
        const std::uint64_t look =
            HashOf(std::as_bytes(std::span(painter.Parts())), static_cast<std::uint64_t>(Samples()));
        if (std::exchange(target->_look, look) == look && group.size() == 1)
            continue;
        stage.Begin(target->Width(), target->Height(), Samples());
        Clear({0, 0, 0, 0});
        DrawCameras(group, stage);
        SmoothEdges(stage, All(stage));
        Copy(stage, target->_framebuffer, All(stage));
        target->ChangePixels();
    }
}

void Renderer::State::LookAtStage(int width, int height)
{
    cameras.clear();
    if (list.HidesStage())
        return;
    std::ranges::copy_if(
        Stage::Current().cameras, std::back_inserter(cameras), [](const Camera* camera) { return !camera->Target(); });
    const auto scaled = [this](int length) {
        return std::max(static_cast<int>(std::lround(static_cast<float>(length) * renderScale)), 1);
    };
    if (!cameras.empty())
        painter.Look(*cameras.front(), scaled(width), scaled(height));
}

// The dirty rectangles: the areas of the picture that have to be redrawn.
std::vector<Rect> Renderer::State::FindChanges(Vector2 size)
{
    const auto behind = list.Parts().begin() + static_cast<std::ptrdiff_t>(list.CountPartsBehindStage());
    std::vector<PicturePart> now(list.Parts().begin(), behind);
    if (!cameras.empty())
        for (const PicturePart& part : painter.Parts())
            now.push_back({{part.area.min / renderScale, part.area.max / renderScale}, part.look});
    now.insert(now.end(), behind, list.Parts().end());
    const std::vector<PicturePart> former = std::exchange(parts, std::move(now));
    const bool isNew = size != std::exchange(drawnSize, size);
    return isNew || cameras.size() > 1 ? std::vector{Rect{{}, size}} : ChangedAreas(former, parts, size);
}

// Draws the interface's first calls and the stage. Edge smoothing reads the surrounding pixels, but in the picture they
// already show the interface in front. So a partial redraw goes to another surface, with a margin, and is copied back.
void Renderer::State::DrawBackground(std::size_t calls, const Rect& area)
{
    const Rect all = All(picture);
    const bool isApart = SmoothsEdges() && renderScale == 1 && !cameras.empty() && area != all &&
                         Overlap(area, Rounded(painter.Covered()));
    Surface& surface = isApart ? apart : picture;
    const Rect drawn = isApart ? Intersection({area.min - k_margin, area.max + k_margin}, all) : area;
    surface.Begin(picture.Width(), picture.Height(), 1);
    SetScissor(drawn);
    Clear({0, 0, 0, 1});
    DrawInterface(0, calls, drawn);
    DrawStage(drawn, surface);
    if (!isApart)
        return;
    Copy(apart, picture.Framebuffer(), area);
    picture.Begin(picture.Width(), picture.Height(), 1);
    SetScissor(area);
}

void Renderer::State::DrawStage(const Rect& area, const Surface& surface)
{
    if (cameras.empty())
        return;
    if (Samples() == 1 && renderScale == 1)
    {
        DrawCameras(cameras, surface);
        return SmoothEdges(surface, Intersection(area, Rounded(painter.Covered())));
    }

    // Adds a margin, because scaling the stage also samples the pixels around the area.
    const Rect scaled{
        Vector2{std::floor(area.min.x * renderScale), std::floor(area.min.y * renderScale)} - Vector2{2, 2},
        Vector2{std::ceil(area.max.x * renderScale), std::ceil(area.max.y * renderScale)} + Vector2{2, 2}};
    const Rect all{{}, painter.Size()};
    const Rect part = cameras.size() > 1 ? Intersection(scaled, all)
                                         : Intersection(Intersection(scaled, Rounded(painter.Covered())), all);
    if (part.Width() <= 0 || part.Height() <= 0)
        return;
    const bool isAlone = renderScale == 1 && list.CountBehindStage() == 0;
    stage.Begin(static_cast<int>(all.max.x), static_cast<int>(all.max.y), Samples());
    SetScissor(part);
    Clear({0, 0, 0, isAlone ? 1.0F : 0.0F});
    DrawCameras(cameras, stage);
    SmoothEdges(stage, part);
    const auto resolved = isAlone ? nullptr : Renderer::Current().Temporary(stage.Width(), stage.Height());
    if (resolved)
        Copy(stage, resolved->_framebuffer, part);
    else
        Copy(stage, picture.Framebuffer(), Intersection(part, area));
    picture.Begin(picture.Width(), picture.Height(), 1);
    if (resolved)
    {
        SetScissor(Intersection(area, Rounded({part.min / renderScale, part.max / renderScale})));
        EnableBlending();
        Cover(*resolved, picture.Width(), picture.Height(), &copy, 0);
    }
    SetScissor(area);
}

// The surface must be bound, and the painter set to the first camera's view.
void Renderer::State::DrawCameras(const std::vector<const Camera*>& group, const Surface& surface)
{
    for (const Camera* camera : group)
    {
        if (group.size() > 1)
            painter.Look(*camera, surface.Width(), surface.Height());
        painter.Draw();
    }
}

// Post-process anti-aliasing, which replaces multisampling if SetEdgeSmoothing is on.
void Renderer::State::SmoothEdges(const Surface& surface, const Rect& area)
{
    if (!SmoothsEdges() || area.Width() <= 0 || area.Height() <= 0)
        return;
    const auto [left, bottom] = std::pair(static_cast<GLint>(area.min.x), static_cast<GLint>(area.min.y));
    const auto [width, height] = std::pair(static_cast<GLsizei>(area.Width()), static_cast<GLsizei>(area.Height()));
    smoothed.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    glBindFramebuffer(GL_READ_FRAMEBUFFER, surface.Framebuffer());
    glReadPixels(left, bottom, width, height, GL_RGBA, GL_UNSIGNED_BYTE, smoothed.data());
    smoother.Smooth(smoothed, width, height);
    surface.Put(left, bottom, width, height, smoothed.data());
}

void Renderer::State::DrawShapes(int width, int height)
{
    int layers[2] = {};
    for (const DrawList::Shape& shape : list.Shapes())
        layers[shape.group] = std::max(layers[shape.group], shape.layer + 1);
    for (int group = 0; group < 2; ++group)
        if (layers[group] > 0)
            shapes[group].Clear(width, height, layers[group]);

    EnableBlending(); // because a shape's triangles may overlap
    for (const DrawList::Shape& shape : list.Shapes())
    {
        shapes[shape.group].Begin(shape.layer);
        DrawCall(shape.call, width, height);
    }
}

// Skips calls outside the area: they would cost time even though the scissor test discards their pixels.
void Renderer::State::DrawInterface(std::size_t firstCall, std::size_t end, const Rect& area)
{
    EnableBlending();
    for (std::size_t i = firstCall; i < end; ++i)
        if (const DrawList::Call& call = list.Calls()[i]; Overlap(call.bounds, area))
            DrawCall(call, picture.Width(), picture.Height());
}

void Renderer::State::DrawCall(const DrawList::Call& call, int width, int height) const
{
    if (call.shading == DrawList::Call::Shading::Solid)
        return DrawSolid(call, width, height);
    const bool isCut = call.shapeGroup != DrawList::k_none;
    const std::array<const Material*, 5> materials{nullptr, &plain, &pictured, &usual, &mixed};
    const Material* usualOne = materials[static_cast<std::size_t>(call.shading)];
    Use(call.material ? call.material.get() : usualOne, 0, isCut, width, height);
    call.texture->Bind(k_imageUnit);
    if (isCut)
        shapes[call.shapeGroup].Bind(k_shapesUnit);
    DrawTriangles(call);
}

void Renderer::State::DrawSolid(const DrawList::Call& call, int width, int height) const
{
    solid.Use();
    glUniform2f(solid.Uniform("targetSize"), static_cast<float>(width), static_cast<float>(height));
    glDisable(GL_BLEND);
    DrawTriangles(call);
    glEnable(GL_BLEND);
}

void Renderer::State::DrawTriangles(const DrawList::Call& call) const
{
    interfaceMesh.Bind();
    glDrawElements(
        GL_TRIANGLES, static_cast<GLsizei>(call.indexCount), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(call.firstIndex * sizeof(std::uint32_t)));
}

void Renderer::State::Use(const Material* material, int pass, bool isCut, int width, int height) const
{
    const Program* program = material ? material->ProgramFor(pass, isCut) : nullptr;
    if (!program)
        program = usual.ProgramFor(0, isCut);
    program->Use();
    glUniform2f(program->Uniform("targetSize"), static_cast<float>(width), static_cast<float>(height));
    glUniform1i(program->Uniform("image"), k_imageUnit);
    glUniform1i(program->Uniform("shapes"), k_shapesUnit);
    if (material)
        for (const auto& [name, value] : material->_values)
            glUniform4f(program->Uniform(name), value.x, value.y, value.z, value.w);
}

void Renderer::State::Show() const
{
    SDL_Window* window = Display::ShownWindow();
    if (!window)
    {
        glFinish(); // otherwise the driver defers all drawing until the pixels are read
        return;
    }
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, picture.Width(), picture.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    SDL_GL_SwapWindow(window);
}

int Renderer::MemoryMegabytes() const { return GraphicsMemoryMegabytes(); }

bool Renderer::HasGraphicsCard() const { return Platform::HasGraphicsCard(); }

void Renderer::SetSamples(int samples)
{
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    samples = std::clamp(samples, 1, static_cast<int>(most));
    if (std::exchange(_state->samples, samples) != samples)
        RedrawAll();
}

void Renderer::SetEdgeSmoothing(bool isOn)
{
    if (std::exchange(_state->smoothsEdges, isOn) != isOn)
        RedrawAll();
}

void Renderer::SetRenderScale(float scale)
{
    scale = std::clamp(scale, 0.1F, 2.0F);
    if (std::exchange(_state->renderScale, scale) != scale)
        RedrawAll();
}

void Renderer::RedrawAll()
{
    _state->drawnSize = {};
    SceneObject::MarkChanged();
}

Pixels Renderer::Capture() const
{
    const Surface& picture = _state->picture;
    Pixels pixels{picture.Width(), picture.Height(), {}};
    const std::size_t row = std::size_t{4} * pixels.width;
    pixels.rgba.resize(row * pixels.height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.Framebuffer());
    glReadPixels(0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
    for (int y = 0; y < pixels.height / 2; ++y)
        std::swap_ranges(
            pixels.rgba.begin() + static_cast<std::ptrdiff_t>(row * y),
            pixels.rgba.begin() + static_cast<std::ptrdiff_t>(row * (y + 1)),
            pixels.rgba.end() - static_cast<std::ptrdiff_t>(row * (y + 1)));
    return pixels;
}

void Renderer::CaptureInto(RenderTexture& target) const
{
    const Surface& picture = _state->picture;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target._framebuffer);
    glBlitFramebuffer(
        0, 0, picture.Width(), picture.Height(), 0, 0, target.Width(), target.Height(), GL_COLOR_BUFFER_BIT, GL_LINEAR);
    target.ChangePixels();
    SceneObject::MarkChanged();
}

std::shared_ptr<RenderTexture> Renderer::Temporary(int width, int height)
{
    for (State::Pooled& pooled : _state->pool)
        if (pooled.texture.use_count() == 1 && pooled.texture->Width() == width && pooled.texture->Height() == height)
        {
            pooled.lastUse = _state->frame;
            return pooled.texture;
        }
    return _state->pool.emplace_back(RenderTexture::Make(width, height), _state->frame).texture;
}

void Renderer::State::DropIdleTextures()
{
    std::erase_if(pool, [this](const Pooled& pooled) {
        return pooled.texture.use_count() == 1 && frame - pooled.lastUse > k_idleFrames;
    });
}

void Renderer::Blit(const Texture& source, RenderTexture& target, const Material* material, int pass)
{
    glBindFramebuffer(GL_FRAMEBUFFER, target._framebuffer);
    glViewport(0, 0, target.Width(), target.Height());
    glDisable(GL_BLEND);
    _state->Cover(source, target.Width(), target.Height(), material, pass);
    target.ChangePixels();
    SceneObject::MarkChanged();
}

// Draws the source over the whole bound framebuffer.
void Renderer::State::Cover(const Texture& source, int width, int height, const Material* material, int pass)
{
    Mesh mesh;
    mesh.AddQuad({{}, {static_cast<float>(width), static_cast<float>(height)}}, {{0, 0}, {1, 1}}, 0, {});
    quad.Set(mesh);
    Use(material, pass, false, width, height);
    source.Bind(k_imageUnit);
    glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr);
}

const Renderer::Statistics& Renderer::LastFrame() const { return _state->statistics; }

} // namespace Platform
