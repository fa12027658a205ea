using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>Shows something in a plainer form while the eye is far away. Its shadow stays that of the full form.</summary>
[Order(200)]
public sealed class PlainFromAfar : Component
{
    /// <summary>In metres; the full form returns a little nearer.</summary>
    private const float Far = 18, Slack = 1;

    private MeshRenderer full = null!, plain = null!;
    private ShadowMode shadows;

    public void Choose(MeshRenderer full, MeshRenderer plain)
    {
        (this.full, this.plain, shadows) = (full, plain, full.Shadows);
        (plain.Shadows, plain.ForcedOff) = (ShadowMode.Off, true);
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main.OrNull() is not { } camera) return;
        var isFar = full.Bounds.Distance(camera.Transform.Position) > (plain.ForcedOff ? Far : Far - Slack);
        if (isFar != plain.ForcedOff) return;
        plain.ForcedOff = !isFar;
        full.Shadows = isFar ? ShadowMode.Only : shadows;
    }
}
