#include "platform/drawing/Renderer.h"

#include "platform/drawing/DrawList.h"
#include "platform/pictures/Material.h"
#include "platform/pictures/OpenGL.h"
#include "platform/pictures/Pixels.h"
#include "platform/pictures/ShapePicture.h"
#include "platform/scene/Screen.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StagePainter.h"
#include "platform/window/Display.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <iterator>
#include <map>

namespace Platform
{
namespace
{

constexpr int k_imageUnit = 0;
constexpr int k_shapesUnit = 1;
constexpr std::int64_t k_idleFrames = 60; // for which unused temporary textures are kept

// A mesh on the graphics card.
class MeshBuffer
{
public:
    MeshBuffer()
    {
        glGenVertexArrays(1, &_array);
        glGenBuffers(2, _buffers);
        glBindVertexArray(_array);
        glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _buffers[1]);
        SetAttribute(0, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, position));
        SetAttribute(1, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, color));
        for (GLuint channel = 0; channel < 4; ++channel)
            SetAttribute(
                2 + channel, 4, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, channels) + channel * sizeof(Vector4));
    }
    ~MeshBuffer()
    {
        glDeleteVertexArrays(1, &_array);
        glDeleteBuffers(2, _buffers);
    }
    MeshBuffer(const MeshBuffer&) = delete;
    MeshBuffer& operator=(const MeshBuffer&) = delete;

    void Set(const Mesh& mesh)
    {
        Bind();
        glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
        glBufferData(GL_ARRAY_BUFFER, Bytes(mesh.vertices), mesh.vertices.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, Bytes(mesh.indices), mesh.indices.data(), GL_STREAM_DRAW);
    }
    void Bind() const { glBindVertexArray(_array); }

private:
    template <typename T>
    static GLsizeiptr Bytes(const std::vector<T>& items)
    {
        return static_cast<GLsizeiptr>(items.size() * sizeof(T));
    }

    GLuint _array = 0;
    GLuint _buffers[2] = {}; // vertices, indices
};

void Clear(const Color& color)
{
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

// To a framebuffer of the same size, with one sample a pixel.
void Copy(const Surface& from, GLuint to)
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(
        0, 0, from.Width(), from.Height(), 0, 0, from.Width(), from.Height(), GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

} // namespace

struct Renderer::State
{
    void Use(const Material* material, int pass, bool isCut, int width, int height) const;
    void DrawCall(const DrawList::Call& call, int width, int height) const;
    void Cover(const Texture& source, int width, int height, const Material* material, int pass);
    void DrawTextures();
    void DrawStage(int width, int height);
    void DrawCameras(const std::vector<const Camera*>& cameras, int width, int height);
    void DrawShapes(int width, int height);
    void DrawInterface(std::size_t firstCall, std::size_t end, int width, int height);
    void DropIdleTextures();
    void Show() const;

    Material usual{"Interface", {"vec4 Shade() { return Texel(channel0.xy) * Tint(); }"}};
    Material mixed{"Mixed", {"vec4 Shade() { return Mixed(Texel(channel0.xy) * Tint()); }"}}; // slower by some percent
    Material copy{"Copy", {"vec4 Shade() { return Texel(channel0.xy); }"}};
    Surface picture;
    Surface stage; // when it isn't drawn into the picture itself
    MeshBuffer interfaceMesh;
    MeshBuffer quad;
    ShapePicture shapes[2];
    DrawList list;
    StagePainter painter;
    int samples = 1;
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
    s_current = this;
}

Renderer::~Renderer() { s_current = nullptr; }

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
    state.list.Build(graphics, size);
    state.interfaceMesh.Set(state.list.GetMesh());
    state.DrawShapes(width, height);

    state.DrawTextures();

    const std::size_t behind = state.list.CountBehindStage();
    state.picture.Begin(width, height, 1);
    Clear({0, 0, 0, 1});
    state.DrawInterface(0, behind, width, height);
    if (!state.list.HidesStage())
        state.DrawStage(width, height);
    state.DrawInterface(behind, state.list.Calls().size(), width, height);
    state.Show();

    // What is marked while drawing, such as by a mesh effect, is in the picture already.
    state.drawnRevision = SceneObject::Revision();
    state.statistics = {
        static_cast<int>(state.list.Calls().size() + state.list.Shapes().size()), state.list.BuiltMeshes(),
        static_cast<int>(state.list.GetMesh().vertices.size())};
}

// The textures first: the interface may show them even behind the stage.
void Renderer::State::DrawTextures()
{
    std::vector<std::vector<const Camera*>> groups; // by target
    for (const Camera* camera : Stage::Current().cameras)
    {
        if (!camera->Target())
            continue;
        const auto group = std::ranges::find_if(
            groups, [&](const auto& others) { return others.front()->Target() == camera->Target(); });
        (group == groups.end() ? groups.emplace_back() : *group).push_back(camera);
    }
    for (const auto& group : groups)
    {
        const RenderTexture& target = *group.front()->Target();
        stage.Begin(target.Width(), target.Height(), samples);
        Clear({0, 0, 0, 0});
        DrawCameras(group, target.Width(), target.Height());
        Copy(stage, target._framebuffer);
    }
}

void Renderer::State::DrawStage(int width, int height)
{
    std::vector<const Camera*> cameras;
    std::ranges::copy_if(
        Stage::Current().cameras, std::back_inserter(cameras), [](const Camera* camera) { return !camera->Target(); });
    if (cameras.empty())
        return;
    if (samples == 1 && renderScale == 1)
        return DrawCameras(cameras, width, height);

    const auto scaled = [this](int length) {
        return std::max(static_cast<int>(std::lround(static_cast<float>(length) * renderScale)), 1);
    };
    const bool isAlone = renderScale == 1 && list.CountBehindStage() == 0;
    stage.Begin(scaled(width), scaled(height), samples);
    Clear({0, 0, 0, isAlone ? 1.0F : 0.0F});
    DrawCameras(cameras, stage.Width(), stage.Height());
    if (isAlone)
        Copy(stage, picture.Framebuffer());
    else
    {
        const auto resolved = Renderer::Current().Temporary(stage.Width(), stage.Height());
        Copy(stage, resolved->_framebuffer);
        picture.Begin(width, height, 1);
        EnableBlending();
        Cover(*resolved, width, height, &copy, 0);
    }
    picture.Begin(width, height, 1);
}

// Into what is bound, which has that size.
void Renderer::State::DrawCameras(const std::vector<const Camera*>& cameras, int width, int height)
{
    std::multimap<int, const Camera*> inOrder;
    for (const Camera* camera : cameras)
        inOrder.emplace(camera->Order(), camera);
    for (const auto& [order, camera] : inOrder)
        painter.Draw(*camera, width, height);
}

void Renderer::State::DrawShapes(int width, int height)
{
    int layers[2] = {};
    for (const DrawList::Shape& shape : list.Shapes())
        layers[shape.group] = std::max(layers[shape.group], shape.layer + 1);
    for (int group = 0; group < 2; ++group)
        if (layers[group] > 0)
            shapes[group].Clear(width, height, layers[group]);

    EnableBlending(); // a shape's parts may overlap
    for (const DrawList::Shape& shape : list.Shapes())
    {
        shapes[shape.group].Begin(shape.layer);
        DrawCall(shape.call, width, height);
    }
}

void Renderer::State::DrawInterface(std::size_t firstCall, std::size_t end, int width, int height)
{
    EnableBlending();
    for (std::size_t call = firstCall; call < end; ++call)
        DrawCall(list.Calls()[call], width, height);
}

void Renderer::State::DrawCall(const DrawList::Call& call, int width, int height) const
{
    const bool isCut = call.shapeGroup != DrawList::k_none;
    Use(call.material ? call.material.get() : call.isMixed ? &mixed : nullptr, 0, isCut, width, height);
    call.texture->Bind(k_imageUnit);
    if (isCut)
        shapes[call.shapeGroup].Bind(k_shapesUnit);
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
        glFinish(); // or the driver keeps all that was drawn until somebody looks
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

void Renderer::SetSamples(int samples)
{
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    samples = std::clamp(samples, 1, static_cast<int>(most));
    if (std::exchange(_state->samples, samples) != samples)
        SceneObject::MarkChanged();
}

void Renderer::SetRenderScale(float scale)
{
    scale = std::clamp(scale, 0.1F, 2.0F);
    if (std::exchange(_state->renderScale, scale) != scale)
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
    if (picture.Framebuffer() == 0)
        return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target._framebuffer);
    glBlitFramebuffer(
        0, 0, picture.Width(), picture.Height(), 0, 0, target.Width(), target.Height(), GL_COLOR_BUFFER_BIT, GL_LINEAR);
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
    SceneObject::MarkChanged();
}

// What is bound, with the source.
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
