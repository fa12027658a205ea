namespace Roguelike.Network;

/// <summary>
/// Tells guests about a giant: its regalia, its tint, whether it rages, whether it is a great boss, and whether Seska's knees are
/// exposed.
/// </summary>
public sealed class NetworkAffixWire : NetworkBehaviour
{
    private const float Invisible = 1e-10f;

    private readonly Synced<byte> regalia, knees;
    private readonly Synced<bool> raging, great;
    private readonly Synced<Colour> affixTint;
    private UlmarGiant? giant;
    private GiantRegalia? dress;
    private SeskaMoves? swordGiant;

    public NetworkAffixWire()
    {
        regalia = Share<byte>(0, (_, worn) =>
        {
            if (worn == 0 || dress == null) return;
            dress.Wear((GiantRegalia.Kind)worn);
            Log.Info($"[Roguelike] client giant regalia {(GiantRegalia.Kind)worn}");
        });
        raging = Share(false, (_, now) =>
        {
            if (giant != null) giant.SetClientRage(now);
        });
        affixTint = Share(Colour.Clear, (_, tint) =>
        {
            if (giant != null && ((Vector4)tint).LengthSquared() >= Invisible) giant.ApplyClientTint(tint);
        });
        great = Share(false, (before, now) =>
        {
            if (before != now) ThirdPersonCamera.FrameBoss(now);
        });
        knees = Share<byte>(0, (_, exposure) =>
        {
            if (swordGiant != null) swordGiant.ShowHostKnees(exposure);
        });
    }

    protected override void OnCreate() => (giant, dress, swordGiant) = (Get<UlmarGiant>(), Get<GiantRegalia>(), Get<SeskaMoves>());

    protected override void OnUpdate()
    {
        if (!IsServer || giant == null) return;
        if (giant.AppliedTint is { } tint) affixTint.Value = tint;
        raging.Value = giant.IsRaging;
        great.Value = !giant.IsDead && UltimateBoss.Of(giant) is not null;
        if (dress != null) regalia.Value = (byte)dress.Worn;
        if (swordGiant != null) knees.Value = swordGiant.Exposure;
    }
}
