namespace Roguelike.World;

public static partial class FoliageMotion
{
    /// <summary>
    /// Most walkers and trails that move plants at a time. An array in motion.glsl is as long, of which phones use only the first eight.
    /// </summary>
    private const int PusherSlots = 24;

    /// <summary>Most impulses that move plants at a time: the length of another array there.</summary>
    private const int ImpulseSlots = 4;

    /// <summary>Factor for a walker's radius that gives the reach within which plants lean aside.</summary>
    private const float Spread = 1.3f;

    /// <summary>Factor for how far they lean.</summary>
    private const float LeanFactor = 2.2f;

    /// <summary>Seconds for which grass stays parted where a hero has walked.</summary>
    private const float WakeSeconds = 2.5f;

    /// <summary>Metres between the places of his way that are remembered.</summary>
    private const float WakeSpacing = 1;

    /// <summary>Seconds for which a struck tree shakes.</summary>
    private const float ShakeSeconds = 3;

    private static readonly PropertyId
        PusherValues = "_RLPushers", PusherForceValues = "_RLPusherForce", ImpulseValues = "_RLImpulses",
        WindValue = "_RLWind", TroddenValue = "_RLTrodden", ShakeValue = "_RLShake";

    /// <summary>An impulse that is long over and no longer moves anything.</summary>
    private static readonly Vector4 PastImpulse = new(0, 0, 0, -100);

    private static readonly Vector4[]
        Pushers = new Vector4[PusherSlots], PusherForce = new Vector4[PusherSlots], Impulses = new Vector4[ImpulseSlots];

    /// <summary>
    /// All that parts the grass: the key by which the first ones are chosen, the place with its radius, and how much of a trail it is.
    /// </summary>
    private static readonly List<(float Key, Vector4 Pusher, float Dark)> Candidates = [];
    private static readonly Comparison<(float Key, Vector4 Pusher, float Dark)> NearestFirst = static (one, other) => one.Key.CompareTo(other.Key);

    /// <summary>Places where heroes have walked, and when they left them.</summary>
    private static readonly Dictionary<CharacterBody, List<(Vector3 Place, double Left)>> Wakes = [];

    private static int nextImpulse;

    /// <summary>Direction of the wind over the ground. Its length is the strength of the wind.</summary>
    public static Vector2 Wind { get; set; }

    public static int Rustles { get; set; }

    public static int Shakes { get; set; }

    /// <summary>Called every frame. Tells the plants' shaders which bodies walk among them and how the wind blows.</summary>
    /// <param name="focus">The place that is looked at. If there are too many walkers, the nearest to it count.</param>
    public static void Tick(List<CharacterBody> characters, Vector3 focus)
    {
        var now = Clock.SceneNow;
        Candidates.Clear();
        foreach (var body in characters)
        {
            if (body == null || !body.IsActiveAndEnabled) continue;
            var (at, scale) = (body.Transform.Position, body.Transform.Scale);
            var radius = body.Radius * MathF.Max(scale.X, scale.Z) + .45f;
            Candidates.Add((Vector3.DistanceSquared(at, focus), new(at, radius), 0));
            if (body.Get<PlayerController>() != null) PartGrass(body, at, radius, now, focus);
        }
        Candidates.Sort(NearestFirst);
        for (var i = 0; i < PusherSlots; i++)
        {
            var (_, pusher, dark) = i < Candidates.Count ? Candidates[i] : default;
            var reach = Spread * pusher.W;
            // The push at a metre's distance, how flat the grass is trodden, how much of a trail it is, and 1 / reach².
            (Pushers[i], PusherForce[i]) = (pusher, reach > 0 ? new(LeanFactor / reach, 1, dark, 1 / (reach * reach)) : default);
        }
        ShaderGlobals.Set(PusherValues, Pushers);
        ShaderGlobals.Set(PusherForceValues, PusherForce);
        ShaderGlobals.Set(TroddenValue, 1f);

        // The wind slowly turns to and fro. Its strength changes in two waves, so that its gusts don't seem regular.
        var (sin, cos) = MathF.SinCos(.6f + .5f * (float)Math.Sin(.05f * now));
        var strength = .8f + .35f * (float)Math.Sin(.21f * now) + .15f * (float)Math.Sin(.67f * now);
        Wind = new Vector2(cos, sin) * strength;
        ShaderGlobals.Set(WindValue, new Vector4(cos, sin, strength, 0));
        foreach (var tree in Trees)
            if (tree.ShakeUntil > 0 && now > tree.ShakeUntil && tree.Renderer != null) StopShaking(tree);
    }

    /// <summary>Stops moving plants with walkers and this wind, and leaves them to the shaders' own.</summary>
    public static void Stop()
    {
        ResetFeed();
        ShaderGlobals.Set(TroddenValue, 0f);
    }

    /// <summary>Bends the grass around a place once.</summary>
    public static void Rustle(Vector3 at, float radius)
    {
        Impulses[nextImpulse] = new(at.X, at.Z, radius, Clock.ToShaderTime(Clock.Now));
        nextImpulse = (nextImpulse + 1) % ImpulseSlots;
        ShaderGlobals.Set(ImpulseValues, Impulses);
        Rustles++;
    }

    public static void Shake(Tree tree, Vector3 push, float amplitude)
    {
        if (tree.Renderer == null) return;
        Vector2 direction = new(push.X, push.Z);
        direction = direction.LengthSquared() > .001f ? direction.Unit() : Vector2.UnitY;
        tree.Renderer.Write(ShakeValue, new(direction, Clock.ToShaderTime(Clock.Now), amplitude));
        tree.ShakeUntil = Clock.SceneNow + ShakeSeconds;
        Shakes++;
    }

    private static void StopShaking(Tree tree)
    {
        tree.ShakeUntil = 0;
        tree.Renderer.Write(ShakeValue, null);
    }

    /// <summary>Keeps the grass that a hero has walked through parted for a while.</summary>
    private static void PartGrass(CharacterBody hero, Vector3 at, float radius, double now, Vector3 focus)
    {
        if (!Wakes.TryGetValue(hero, out var trail)) Wakes[hero] = trail = [];
        var expired = 0;
        while (expired < trail.Count && now - trail[expired].Left > WakeSeconds) expired++;
        trail.RemoveRange(0, expired);
        if (trail.Count == 0 || DistanceTo(trail[^1].Place) > WakeSpacing) trail.Add((at, now));
        for (var age = 0; age < trail.Count; age++)
        {
            var (place, leftAt) = trail[trail.Count - 1 - age];
            var freshness = 1 - (float)(now - leftAt) / WakeSeconds;
            if (freshness <= .15f) continue;
            // Bodies have the square of their distance as a key, so those within 20 m come before any trail.
            Candidates.Add((
                401 + age + .01f * Vector3.DistanceSquared(place, focus), new(place, (.6f + .4f * freshness) * radius),
                Math.Clamp(DistanceTo(place) / radius, 0, 1)));
        }

        float DistanceTo(Vector3 point) => new Vector2(point.X - at.X, point.Z - at.Z).Length();
    }

    private static void ResetFeed()
    {
        Wakes.Clear();
        nextImpulse = 0;
        Array.Fill(Impulses, PastImpulse);
        Array.Clear(Pushers);
        Array.Clear(PusherForce);
        ShaderGlobals.Set(PusherValues, Pushers);
        ShaderGlobals.Set(PusherForceValues, PusherForce);
        ShaderGlobals.Set(ImpulseValues, Impulses);
    }
}
