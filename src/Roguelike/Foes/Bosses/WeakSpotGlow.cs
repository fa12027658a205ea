namespace Roguelike.Foes;

/// <summary>A golden glow on a great boss's weak spot. It is visible through everything that covers the spot.</summary>
[Order(9500)]
public sealed class WeakSpotGlow : Component
{
    public static readonly Colour Gold = new(1, .6f, .15f);

    private MeshRenderer card = null!;
    private float width;

    /// <param name="width">Metres.</param>
    public static WeakSpotGlow Add(string name, Transform spot, float width)
    {
        var glow = new SceneObject(name, spot).Add<WeakSpotGlow>();
        glow.width = width;
        return glow;
    }

    /// <param name="share">Strength of the glow; 0 hides it.</param>
    public void Show(float share)
    {
        card.Enabled = share > 0;
        card.Material!.Colour = Gold with { A = (.45f + .2f * (float)Math.Sin(14 * Clock.Now)) * share };
    }

    protected override void OnCreate()
    {
        card = Owner.Add<MeshRenderer>();
        (card.Mesh, card.Shadows, card.TakesShadows, card.Enabled) = (Primitives.Quad, ShadowMode.Off, false, false);
        card.Material = Burning.HeatMaterial(WorldTextures.Dot(), new(1, .55f, .2f), 1.7f);
    }

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        var spot = Transform.Parent;
        if (!card.Enabled || camera == null || spot == null) return;
        var toCamera = (camera.Transform.Position - spot.Position).Unit();
        Transform.Place(spot.Position + toCamera * (.6f * width), Rotations.Look(toCamera));
        Transform.LocalScale = new(width / MathF.Max(spot.Scale.Y, 1e-4f));
    }
}
