namespace Roguelike.Network;

/// <summary>Tells guests which hoard is golden, and players who join whether it is unsealed or already opened.</summary>
public sealed class NetworkHoardWire : NetworkBehaviour
{
    private readonly Synced<bool> golden, unsealed, opened;
    private RewardChest chest = null!;

    public NetworkHoardWire()
    {
        golden = Share(false, (_, now) =>
        {
            if (now) chest.SetKind(HoardKind.Golden);
        });
        unsealed = Share(false, (_, now) =>
        {
            if (now) chest.Unseal();
        });
        opened = Share(false, (_, now) =>
        {
            if (now) chest.ShowClaimed();
        });
    }

    protected override void OnCreate() => chest = Get<RewardChest>()!;

    protected override void OnServerStart() => golden.Value = chest.Kind == HoardKind.Golden;

    protected override void OnUpdate()
    {
        if (IsServer) (unsealed.Value, opened.Value) = (chest.IsUnsealed, chest.IsOpened);
    }
}
