namespace Roguelike.Network;

/// <summary>Props that the host raises and every client builds for itself.</summary>
public static partial class CoopProps
{
    public const byte PropShattered = 3, TreeStruck = 4;

    public static void Register(byte id, Action<Vector3, float> build) { }

    public static void Raise(byte id, Vector3 position, float yaw) { }
}
