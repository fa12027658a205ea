namespace Roguelike.Network;

/// <summary>Sessions over the local network. Until one is opened this process plays alone.</summary>
public static partial class RoguelikeNetworkManager
{
    /// <summary>A client session runs here and the host is somewhere else: nothing is decided in this process.</summary>
    public static bool IsRemoteClient => false;

    public static bool IsNetworkActive => false;

    public static void StopSession() { }

    public static AllyFollower? SpawnAlly(PlayerController? leader, Vector3 offset, float flankAngle, string name, Vector3? at = null, Quaternion? facing = null) => null;
}
