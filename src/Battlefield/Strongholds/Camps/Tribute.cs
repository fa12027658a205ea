using Battlefield.Economy;

namespace Battlefield.Strongholds;

/// <summary>Income from a camp for the village that holds it.</summary>
[OnlyOne]
[Requires(typeof(EnemyCamp))]
public sealed class Tribute : Component
{
    private VillagePurse? payee;

    /// <summary>Gold that is added to the village's own income per second, which bonuses of all kinds multiply.</summary>
    public float GoldPerSecond { get; set; }

    protected override void OnCreate() => Get<EnemyCamp>()!.Changed += Follow;

    protected override void OnDestroy() => Get<EnemyCamp>()!.Changed -= Follow;

    private void Follow(EnemyCamp camp)
    {
        var next = camp.IsCaptured ? camp.OwnerVillage.OrNull()?.Purse : null;
        if (next == payee) return;
        if (payee != null) payee.ResourceGainPerSecond -= GoldPerSecond;
        payee = next;
        if (payee != null) payee.ResourceGainPerSecond += GoldPerSecond;
    }
}
