namespace Roguelike.Network;

/// <summary>What becomes of props during a run. The host tells the guests, whose machines repeat it on props of their own.</summary>
public static class CoopProps
{
    /// <summary>
    /// Numbers by which guests are told that a prop breaks or a tree is struck, and players who join, what is already gone or has fallen.
    /// <see cref="WorldImpacts"/> registers what each of them does.
    /// </summary>
    public const byte PropShattered = 3, TreeStruck = 4, PropGone = 5, BrazierDown = 6, TreeGone = 7;

    private static readonly Dictionary<byte, Action<Vector3, float>> Builders = [];

    /// <summary>Sets what a number does to the prop at a place. The second value is a direction in degrees.</summary>
    public static void Register(byte id, Action<Vector3, float> build) => Builders[id] = build;

    /// <summary>Tells the guests what has already happened to a prop here.</summary>
    public static void Raise(byte id, Vector3 position, float yaw) =>
        CoopFx.Send(CoopFx.Kind.PropRaised, position, id, PackYaw(yaw), reliable: true);

    /// <summary>Packs a turn into a byte, in steps of two degrees.</summary>
    public static byte PackYaw(float yaw)
    {
        yaw = Math.Clamp(yaw - MathF.Floor(yaw / 360) * 360, 0, 360);
        return (byte)Math.Clamp(MathF.Round(yaw / 2), 0, 179);
    }

    /// <summary>Does to a prop what the host has sent. Returns false if the number isn't known here.</summary>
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
