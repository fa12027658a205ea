namespace Roguelike.World;

/// <summary>The effects of blows and falls on trees, grass, birds and things that break.</summary>
public static partial class WorldImpacts
{
    /// <summary>Seconds after a blow for which a thrown body breaks the things that it meets.</summary>
    private const float ThrownSeconds = .35f;

    private static readonly List<Breakable> Scratch = [];
    private static readonly Dictionary<KnockbackReceiver, double> SeenHits = [];

    private static double nextBirdCheck;

    /// <summary>Whether this machine decides what breaks.</summary>
    private static bool Simulating => !RoguelikeNetworkManager.IsRemoteClient;

    /// <summary>Lets guests see what the host's blows have broken and struck.</summary>
    public static void RegisterRelays()
    {
        CoopProps.Register(CoopProps.PropShattered, Breakable.BreakAt);
        CoopProps.Register(CoopProps.TreeStruck, StrikeNearest);
        CoopProps.Register(CoopProps.PropGone, static (at, _) => Breakable.RemoveAt(at));
        CoopProps.Register(CoopProps.BrazierDown, Brazier.ShowFallen);
        CoopProps.Register(CoopProps.TreeGone, static (at, _) => FelledTree.RemoveAt(at));
    }

    public static void Reset()
    {
        SeenHits.Clear();
        (TreeStrikes, nextBirdCheck, nextTakeOff) = (0, 0, 0);
    }

    /// <summary>Applies a swing through an arc.</summary>
    /// <param name="arc">Degrees from edge to edge.</param>
    public static void Strike(Vector3 origin, Vector3 forward, float range, float arc, bool heavy)
    {
        forward = Ground.Heading(forward, Vector3.UnitZ);
        foreach (var tree in StandingTrees())
            if (Ground.Distance(tree.Trunk, origin) - tree.TrunkRadius <= range + .2f && tree.Renderer != null
                && InArc(origin, forward, tree.Trunk, arc))
                StrikeTree(tree, tree.Trunk - origin, heavy, origin, relay: true);
        if (!Simulating) return;
        foreach (var prop in Standing())
            if (prop != null && prop.Gap(origin) <= range && InArc(origin, forward, prop.Transform.Position, arc))
                prop.Break(prop.Transform.Position - origin, relay: true);
        if (heavy) Disturb(origin, 10);
    }

    /// <summary>Applies the impact of something heavy on the ground.</summary>
    public static void ApplyImpact(Vector3 at, float scale)
    {
        FoliageMotion.Rustle(at, scale * 2.2f + 2);
        AmbientLife.ImpactBits(at, scale);
        if (scale < .6f) return;
        ShakeTrees(at, scale);
        Disturb(at, 12);
        if (!Simulating) return;
        foreach (var prop in Standing())
            if (prop != null && prop.Gap(at) <= scale * .9f + .6f) prop.Break(prop.Transform.Position - at, relay: true);
    }

    /// <summary>Called every frame. Lets thrown bodies break things, and walkers startle birds.</summary>
    public static void Tick(List<CharacterBody> characters)
    {
        foreach (var body in characters)
            if (body != null && body.Enabled) BreakWithThrownBody(body);
        if (Clock.SceneNow < nextBirdCheck) return;
        nextBirdCheck = Clock.SceneNow + .25f;
        // A blow is remembered only for as long as its victim flies.
        foreach (var (blow, when) in SeenHits)
            if (Clock.Now - when > ThrownSeconds) SeenHits.Remove(blow);
        foreach (var body in characters)
            if (body != null && body.IsActiveAndEnabled) Disturb(body.Transform.Position, 6.5f);
    }

    private static void BreakWithThrownBody(CharacterBody body)
    {
        var knockback = body.Get<KnockbackReceiver>();
        if (knockback == null || Clock.Now - knockback.LastHitTime > ThrownSeconds) return;
        var at = body.Transform.Position;
        if (!SeenHits.TryGetValue(knockback, out var seen) || seen != knockback.LastHitTime)
        {
            SeenHits[knockback] = knockback.LastHitTime;
            FoliageMotion.Rustle(at, 1.8f);
        }
        if (!Simulating) return;
        var scale = body.Transform.Scale;
        var reach = body.Radius * MathF.Max(scale.X, scale.Z) + .35f;
        foreach (var prop in Standing())
            if (prop != null && prop.Gap(at) <= reach) prop.Break(knockback.LastHitDirection, relay: true);
    }

    /// <summary>Returns the props that stand now. The list stays the same when one of them breaks.</summary>
    private static List<Breakable> Standing()
    {
        Scratch.Clear();
        Scratch.AddRange(Breakable.Live);
        return Scratch;
    }

    /// <summary>Whether a blow hits a point. It reaches a little beyond its arc, and always hits what touches the striker.</summary>
    private static bool InArc(Vector3 origin, Vector3 forward, Vector3 point, float arc)
    {
        var toPoint = Ground.Flat(point - origin);
        return toPoint.LengthSquared() < .36f || Angles.Between(forward, toPoint) <= arc / 2 + 15;
    }
}
