namespace Roguelike.Network;

/// <summary>Gives a kinsman the same coat on every machine.</summary>
public sealed class NetworkKinsmanWire : NetworkBehaviour
{
    private const byte NoCoat = byte.MaxValue;

    private readonly Synced<byte> coat;
    private AllyFollower ally = null!;

    public NetworkKinsmanWire() => coat = Share(NoCoat, (_, worn) =>
    {
        if (worn != NoCoat) ally.SetColour(worn);
    });

    protected override void OnCreate() => ally = Get<AllyFollower>()!;

    protected override void OnUpdate()
    {
        if (IsServer && ally.CoatIndex >= 0) coat.Value = (byte)ally.CoatIndex;
    }
}
