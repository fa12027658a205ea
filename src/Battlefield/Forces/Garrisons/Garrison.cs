using Domain.Strongholds.Contributions;

namespace Battlefield.Forces;

/// <summary>The people of a tower or a camp: so many of each trade, and no more.</summary>
[OnlyOne]
public sealed class Garrison : UnitAcceptor
{
    private UnitContributionLedger? ledger;

    /// <summary>Somebody has come in.</summary>
    public event Action<UnitContributionComponent>? Joined;

    /// <summary>With whoever joined last, all are here whom it asked for.</summary>
    public event Action? Completed;

    /// <summary>For how many it has room at first; templates set it.</summary>
    public People AuthoredRoom { get; set; } = new(3, 3, 3);

    public People Inside => People.Counted(Ledger.GetCount);

    public People Room => People.Counted(Ledger.Requirements.Required);

    public People Missing => (Room - Inside).OrNobody();

    public bool IsFull => Ledger.IsComplete;

    public UnitContributionLedger Ledger => ledger ??= new(AuthoredRoom.ToRequirementSet());

    /// <summary>Makes more room or less. Those who are in stay.</summary>
    public void MakeRoom(People room) => Ledger.ReplaceRequirements((AuthoredRoom = room.OrNobody()).ToRequirementSet());

    /// <summary>Takes over counts from elsewhere, as far as there is room.</summary>
    public void Restore(People inside) => Ledger.Restore(inside.OrNobody().ToContributions());

    public void Leave() => Ledger.Reset();

    /// <summary>An open gate that another village's people go through is shut to all others. A closed one can be stormed.</summary>
    public override bool IsShutTo(Village village) =>
        Get<WarriorDestination>().OrNull() is { IsAvailable: true } && Get<UnitOriginAcceptanceComponent>().OrNull()?.OwnerId is { IsEmpty: false } owner
        && owner != village.SceneId;

    /// <summary>Lets somebody in when he is one of the owner's and of a trade that is still wanted.</summary>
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
