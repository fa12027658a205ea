using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>
/// The people inside a tower or a camp, with a limit for each trade. Only their number is known: a warrior who enters leaves the scene
/// for good.
/// </summary>
[OnlyOne]
public sealed class Garrison : UnitAcceptor
{
    private UnitContributionLedger? ledger;

    /// <summary>Raised when a unit has come in.</summary>
    public event Action<UnitContributionComponent>? Joined;

    /// <summary>Raised when the last of the wanted people has come in.</summary>
    public event Action? Completed;

    /// <summary>Room for each trade at the start. Templates set it.</summary>
    public TradeCounts AuthoredRoom { get; set; } = new(3, 3, 3);

    public TradeCounts Inside => TradeCounts.From(Ledger.GetCount);

    public TradeCounts Room => TradeCounts.From(Ledger.Requirements.Required);

    public TradeCounts Missing => (Room - Inside).WithoutNegatives();

    public bool IsFull => Ledger.IsComplete;

    public UnitContributionLedger Ledger => ledger ??= new(AuthoredRoom.ToRequirementSet());

    /// <summary>Changes the room for each trade. The people inside stay.</summary>
    public void SetRoom(TradeCounts room) => Ledger.ReplaceRequirements((AuthoredRoom = room.WithoutNegatives()).ToRequirementSet());

    /// <summary>Sets how many people are inside, as far as there is room.</summary>
    public void Restore(TradeCounts inside) => Ledger.Restore(inside.WithoutNegatives().ToContributions());

    public void Leave() => Ledger.Reset();

    /// <summary>Whether the gate is open for another village's people only. A closed gate can be stormed.</summary>
    public override bool IsClosedTo(Village village) =>
        Get<WarriorDestination>().OrNull() is { IsAvailable: true }
        && Get<UnitOriginAcceptanceComponent>().OrNull()?.OwnerId is { IsEmpty: false } owner && owner != village.SceneId;

    /// <summary>Lets a unit in if it belongs to the owner's village and its trade is still wanted.</summary>
    public override bool AcceptUnit(UnitContributionComponent? unit)
    {
        if (unit == null) return false;
        var owner = Get<UnitOriginAcceptanceComponent>();
        if (owner != null && !owner.Accepts(unit.Get<UnitOriginComponent>())) return false;
        var result = Ledger.Contribute(unit.Role, 1);
        if (!result.WasAccepted) return false;
        Joined?.Invoke(unit);
        if (result.Status == ContributionStatus.RequirementsSatisfied) Completed?.Invoke();
        return true;
    }
}
