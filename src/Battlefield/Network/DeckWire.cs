using Battlefield.Forces;
using Battlefield.Scenes;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>
/// Shows guests how a stronghold's archers draw their bows and its engines work. The shots themselves are sent separately, together
/// with all others.
/// </summary>
[OnlyOne]
[Requires(typeof(RangedCombatBehaviour))]
public sealed class DeckWire : NetworkBehaviour
{
    private readonly RemoteCall<uint> volley;
    private readonly RemoteCall<EngineShot> shot;

    public DeckWire()
    {
        volley = Call<uint>(CallWay.ToAll, nameof(volley), ShowVolley, reliable: false);
        shot = Call<EngineShot>(CallWay.ToAll, nameof(shot), ShowShot, reliable: false);
    }

    protected override void OnServerStart()
    {
        Get<RangedCombatBehaviour>()!.VolleyBegun += target => volley.Invoke(target.Get<NetworkIdentity>().OrNull()?.NetId ?? 0);
        if (Get<TowerArms>().OrNull() is { } arms)
            arms.ShotBegun += (engine, aim, period) => shot.Invoke(new(engine, aim, period));
    }

    private void ShowVolley(uint whom)
    {
        if (IsReplica && Identity.Session!.Client!.Find(whom).OrNull()?.Get<CombatTargetComponent>() is { } target)
            Get<RangedCombatBehaviour>()!.ShowVolley(target);
    }

    private void ShowShot(EngineShot begun)
    {
        if (IsReplica) Get<TowerArms>()!.ShowShot(begun.Engine, begun.Aim, begun.Period);
    }
}

/// <summary>Message that an engine on a tower begins a shot.</summary>
/// <param name="Engine">Place of the engine on the tower.</param>
/// <param name="Aim">Direction in which it points.</param>
/// <param name="Period">Seconds from one shot to the next.</param>
internal readonly record struct EngineShot(int Engine, Vector3 Aim, float Period);
