namespace Roguelike.Network;

/// <summary>Props that the host adds during a run, and every guest's machine builds for itself.</summary>
public static class CoopProps
{
    /// <summary>Numbers of props that are sent to guests.</summary>
    public const byte PropShattered = 3, TreeStruck = 4, PropGone = 5, BrazierDown = 6, TreeGone = 7;

    private static readonly Dictionary<byte, Action<Vector3, float>> Builders = [];

    /// <summary>Tells how to build a prop at a place, turned by some degrees.</summary>
    public static void Register(byte id, Action<Vector3, float> build) => Builders[id] = build;

    /// <summary>Tells the guests to build a prop that already stands here.</summary>
    public static void Raise(byte id, Vector3 position, float yaw) =>
        CoopFx.Send(CoopFx.Kind.PropRaised, position, id, PackYaw(yaw), reliable: true);

    /// <summary>Packs a turn into a byte, in steps of two degrees.</summary>
    public static byte PackYaw(float yaw)
    {
        yaw = Math.Clamp(yaw - MathF.Floor(yaw / 360) * 360, 0, 360);
        return (byte)Math.Clamp(MathF.Round(yaw / 2), 0, 179);
    }

    /// <summary>Builds a prop that the host has sent. Returns false if its number isn't known here.</summary>
    public static bool Build(byte id, Vector3 position, float yaw)
    {
        if (!Builders.TryGetValue(id, out var build))
        {
            Log.Warning($"[Roguelike] coop prop {id} has no builder on this peer");
            return false;
        }
        build(position, yaw);
        Log.Info($"[Roguelike] client prop built: {id}");
        return true;
    }
}
