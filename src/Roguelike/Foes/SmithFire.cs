namespace Roguelike.Foes;

/// <summary>The fire on the smith's head, the sparks that fall from his hands, and the light of the forge within him.</summary>
public sealed class SmithFire : Component
{
    private readonly List<(Transform Flame, Vector3 Size)> flames = [];
    private Light? forge;
    private float heat = 1, warming;

    /// <summary>1 is usual; at 0 the forge is out.</summary>
    public float Heat { get; set; } = 1;

    protected override void OnStart()
    {
        var head = Transform.Descendant("Head");
        if (head == null) return;
        var height = MathF.Max((head.Position.Y - Transform.Position.Y) / .67f, .5f);
        Vector3 up = Transform.Up * height, right = Transform.Right * height, forward = Transform.Forward * height;
        Light(head, up * .2f, .2f, .3f);
        Light(head, -.05f * up + .07f * forward + .05f * right, .09f, .13f);
        Light(head, -.05f * up + .07f * forward - .05f * right, .09f, .13f);
        foreach (var name in (ReadOnlySpan<string>)["LeftHand", "RightHand"])
        {
            var hand = Transform.Descendant(name);
            if (hand == null) continue;
            var sparks = Burning.MakeSparks(hand, .45f * height);
            sparks.Transform.LocalPosition = default;
            sparks.Play();
        }
        forge = new SceneObject("ForgeLight", head).Add<Light>();
        forge.Transform.Position = head.Position + .25f * forward;
        (forge.Colour, forge.Range) = (new(1, .5f, .16f), 1.8f * height);
        Log.Info($"[Pkharmat] smith fire lit on {Name}: body {height:0.0} m");

        void Light(Transform on, Vector3 offset, float width, float tall)
        {
            var scale = MathF.Max(on.Scale.X, .01f);
            var flame = Burning.MakeFlame(on, height * width / scale, height * tall / scale, 3).Transform;
            flame.Position = on.Position + offset;
            flames.Add((flame, flame.LocalScale));
        }
    }

    protected override void OnUpdate()
    {
        heat = Smooth.Follow(heat, Heat, ref warming, .12f, Clock.Delta);
        foreach (var (flame, size) in flames)
            if (flame != null) flame.LocalScale = size * new Vector3(MathF.Sqrt(heat), heat, MathF.Sqrt(heat));
        if (forge != null) forge.Intensity = .45f * heat * heat * (1 + .12f * MathF.Sin(17 * Clock.Now) + .08f * MathF.Sin(31 * Clock.Now));
    }
}
