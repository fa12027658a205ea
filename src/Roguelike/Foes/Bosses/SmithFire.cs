namespace Roguelike.Foes;

/// <summary>
/// The smith's fire, which leaves him through the chimneys on his back and in small flames through his cracks. Sparks fall from his
/// hands, and the forge inside him glows.
/// </summary>
public sealed class SmithFire : Component
{
    /// <summary>Small flames: the bone that carries each, the place on it, its width and height, and its number of cards.</summary>
    private static readonly (string Bone, Vector3 At, float Width, float Height, int Tongues)[] Openings =
    [
        ("LeftArm", new(0, .1f, .2f), .11f, .2f, 1), ("RightArm", new(0, .1f, .2f), .11f, .22f, 1),
        ("Spine02", new(.02f, .06f, .37f), .14f, .28f, 2), ("Spine02", new(.25f, .07f, .31f), .11f, .2f, 1),
        ("Spine02", new(-.25f, 0, .31f), .11f, .22f, 1), ("Spine01", new(.14f, -.12f, .37f), .1f, .19f, 1),
        ("Spine02", new(-.02f, .12f, -.35f), .14f, .28f, 1), ("Spine02", new(-.25f, .05f, -.31f), .11f, .22f, 1),
    ];

    /// <summary>Mouths of the chimneys, measured from between the smith's shoulders.</summary>
    private static readonly (Vector3 At, float Width, float Height)[] Chimneys =
        [(new(.29f, .53f, -.34f), .38f, .66f), (new(-.26f, .36f, -.33f), .32f, .5f)];

    /// <summary>Height of the head's joint as a share of the smith's own.</summary>
    private const float HeadHeightShare = .67f;

    private readonly List<(Transform Flame, Vector3 Size)> flames = [];
    private Light? forge;
    private Eased heat = 1;
    private double coldUntil;
    private UlmarGiant? smith;

    /// <summary>How hot the forge is: 1 is usual, at 0 it is out.</summary>
    public float Heat { get; set; } = 1;

    /// <summary>Keeps the fire out for some seconds on a guest's machine.</summary>
    public void PutOut(float seconds) => coldUntil = Clock.Now + seconds;

    protected override void OnStart()
    {
        smith = Get<UlmarGiant>();
        var head = Transform.Descendant("Head");
        if (head == null) return;
        var height = MathF.Max((head.Position.Y - Transform.Position.Y) / HeadHeightShare, .5f);
        foreach (var (name, at, width, flameHeight, tongues) in Openings)
            AddFlame(Transform.Descendant(name), at, width, flameHeight, tongues);
        var (back, arm) = (Transform.Descendant("Spine02"), Transform.Descendant("LeftArm"));
        foreach (var (at, width, flameHeight) in Chimneys)
            if (back != null && arm != null) AddFlame(back, at + back.PointToLocal(arm.Position) with { X = 0 }, width, flameHeight, 3);
        foreach (var name in (ReadOnlySpan<string>)["LeftHand", "RightHand"])
        {
            var hand = Transform.Descendant(name);
            if (hand == null) continue;
            var sparks = Burning.MakeSparks(hand, .45f * height);
            sparks.Transform.LocalPosition = default;
            sparks.Play();
        }
        forge = new SceneObject("ForgeLight", head).Add<Light>();
        forge.Transform.Position = head.Position + .25f * height * Transform.Forward;
        (forge.Colour, forge.Range) = (new(1, .5f, .16f), 1.8f * height);
        Log.Info($"[Pkharmat] smith fire lit on {Name}: body {height:0.0} m");

        // Adds a small flame to a bone, if the body has it.
        void AddFlame(Transform? bone, Vector3 at, float width, float flameHeight, int tongues)
        {
            if (bone == null) return;
            var flame = Burning.MakeFlame(bone, width, flameHeight, tongues).Transform;
            flame.LocalPosition = at;
            flames.Add((flame, flame.LocalScale));
        }
    }

    protected override void OnUpdate()
    {
        // On the host, the boss itself sets the heat.
        if (RoguelikeNetworkManager.IsRemoteClient && smith != null)
            Heat = Clock.Now < coldUntil ? 0
                : smith.IsWindingUp && smith.Windup == Windup.Ring ? PkharmatBoss.HeatBeforeBurst((float)(smith.StrikeAt - Clock.Now))
                : 1;
        heat.Follow(Heat, .12f, Clock.Delta);
        foreach (var (flame, size) in flames)
            if (flame != null) flame.LocalScale = size * new Vector3(MathF.Sqrt(heat), heat, MathF.Sqrt(heat));
        if (forge == null) return;
        forge.Intensity = .45f * heat * heat * (float)(1 + .12 * Math.Sin(17 * Clock.Now) + .08 * Math.Sin(31 * Clock.Now));
    }
}
