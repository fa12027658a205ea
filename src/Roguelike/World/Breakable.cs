namespace Roguelike.World;

/// <summary>A barrel, crate, jar or fence that bursts under a blow.</summary>
public sealed partial class Breakable : Component
{
    /// <summary>Metres that a break reported by the host may lie from the prop that it means.</summary>
    private const float RelaySlack = 1.5f;

    public enum Kind
    {
        Barrel = 0,
        Crate = 1,
        Jar = 2,
        Fence = 3,
    }

    public static List<Breakable> Live { get; } = [];

    /// <summary>Places of the props that have been broken in this arena.</summary>
    public static List<Vector3> BrokenPlaces { get; } = [];

    /// <summary>Number of props that have broken since the scene began.</summary>
    public static int Broken { get; private set; }

    public Kind Type { get; private set; }

    public Collider? Body { get; private set; }

    private bool broken;

    /// <summary>Breaks the prop that has broken on the host.</summary>
    public static void BreakAt(Vector3 position, float yaw)
    {
        var prop = FindNearest(position);
        if (prop != null) prop.Break(Ground.Toward(yaw), relay: false);
    }

    /// <summary>Removes a prop that had broken before this machine joined.</summary>
    public static void RemoveAt(Vector3 position)
    {
        var prop = FindNearest(position);
        if (prop != null) prop.Owner.Destroy();
    }

    public static void ResetStats() => Broken = 0;

    /// <summary>Called when a new scene begins, in which there are no props yet.</summary>
    public static void Reset(Material wood, Material clay)
    {
        Live.Clear();
        ResetStats();
        (Wood, Clay) = (wood, clay);
    }

    /// <summary>Returns the distance of a point from the prop, seen from above.</summary>
    public float Gap(Vector3 point)
    {
        if (Body == null) return float.PositiveInfinity;
        point.Y = Body.Bounds.Centre.Y;
        return Ground.Distance(Body.Closest(point), point);
    }

    /// <param name="push">Direction in which the blow drives the pieces.</param>
    /// <param name="relay">Whether the other machines have yet to hear of it.</param>
    public void Break(Vector3 push, bool relay)
    {
        if (broken) return;
        broken = true;
        Live.Remove(this);
        if (Body != null) Body.Enabled = false;
        var direction = Ground.Heading(push, Transform.Forward);
        Broken++;
        Log.Info($"[Roguelike] breakable {Type} broken");
        var at = Transform.Position;
        BrokenPlaces.Add(at);
        if (relay) CoopProps.Raise(CoopProps.PropShattered, at, Angles.Positive(Ground.Yaw(direction)));
        SpawnDebris(Type, at, Transform.Rotation, direction);
        AmbientLife.ImpactBits(at, Type == Kind.Fence ? .9f : .6f);
        FoliageMotion.Rustle(at, 2.2f);
        if (Type == Kind.Jar) JuiceKit.PlayShatter(at);
        else JuiceKit.PlayWoodBreak(at, Type switch { Kind.Barrel => .8f, Kind.Fence => .95f, _ => 1 });
        Owner.Destroy();
    }

    private static Breakable? FindNearest(Vector3 position)
    {
        Nearest<Breakable> nearest = new(position, RelaySlack);
        foreach (var prop in Live) nearest.Weigh(prop, prop.Transform.Position);
        return nearest.Found;
    }

    protected override void OnEnable() => Live.Add(this);

    protected override void OnDisable() => Live.Remove(this);
}
