#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Component.h"

#include <memory>
#include <span>
#include <vector>

namespace Platform
{

class SkinMesh;

// Shows a mesh that bones bend, as a comic draws it: two tones, a line of ink around each limb, a shadow on the floor
// (y = 0 of the stage).
class SkinRenderer : public Component
{
public:
    const std::shared_ptr<const SkinMesh>& GetMesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const SkinMesh> mesh);

    // By the numbers in the mesh's vertices: from where the mesh was made to where it is now, in the object's space.
    // Missing ones leave it as it was made.
    std::span<const Matrix> Bones() const { return _bones; }
    void SetBones(std::span<const Matrix> bones);
    // By the numbers in the mesh's vertices; missing ones are white.
    struct Paint
    {
        Color color = {1, 1, 1, 1};
        bool isBright = false; // has no shade

        friend bool operator==(const Paint&, const Paint&) = default;
    };
    const std::vector<Paint>& Colors() const { return _colors; }
    void SetColors(std::vector<Paint> colors);

    // Multiplies all colours, the line's too; with an alpha below 1, what lies behind shines through.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint);
    // Covers all colours as far as its alpha says, whatever the light; the line stays.
    const Color& Flash() const { return _flash; }
    void SetFlash(const Color& flash);
    // Shines around the whole outline, and never before it. None with an alpha of 0.
    const Color& Aura() const { return _aura; }
    void SetAura(const Color& aura);
    float InkWidth() const { return _inkWidth; } // in units; 0 for none
    void SetInkWidth(float width);
    bool HasShadow() const { return _hasShadow; }
    void SetShadow(bool hasShadow);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::shared_ptr<const SkinMesh> _mesh;
    std::vector<Matrix> _bones;
    std::vector<Paint> _colors;
    Color _tint = {1, 1, 1, 1};
    Color _flash = {0, 0, 0, 0};
    Color _aura = {0, 0, 0, 0};
    float _inkWidth = 0.013F;
    bool _hasShadow = true;
};

} // namespace Platform
