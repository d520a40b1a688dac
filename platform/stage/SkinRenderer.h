#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Component.h"

#include <memory>
#include <span>
#include <vector>

namespace Platform
{

class SkinMesh;

// Shows a skinned mesh with cel shading: two tones, an inked outline around each limb, and a shadow on the floor (y = 0
// of the stage).
class SkinRenderer : public Component
{
public:
    const std::shared_ptr<const SkinMesh>& GetMesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const SkinMesh> mesh);

    // The skinning matrices, by the bone numbers in the mesh's vertices: from the bind pose to the current one, in the
    // object's space. Bones without a matrix keep the bind pose.
    std::span<const Matrix> Bones() const { return _bones; }
    void SetBones(std::span<const Matrix> bones);
    // Colours, indexed by the colour numbers of the mesh's vertices. Missing ones are white.
    struct Paint
    {
        Color color = {1, 1, 1, 1};
        bool isBright = false; // looks the same in light and in shade

        friend bool operator==(const Paint&, const Paint&) = default;
    };
    const std::vector<Paint>& Colors() const { return _colors; }
    void SetColors(std::vector<Paint> colors);

    // Multiplied into all colours, including the outline's. With an alpha below 1, the skin is translucent.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint);
    // Blended over all colours by its alpha, whatever the light. Leaves the outline as it is.
    const Color& Flash() const { return _flash; }
    void SetFlash(const Color& flash);
    // A glow around the whole silhouette, always behind the figure. None with an alpha of 0.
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
