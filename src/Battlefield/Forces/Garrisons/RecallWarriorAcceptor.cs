namespace Battlefield.Forces;

/// <summary>Takes its own side's people home; others are sent away.</summary>
[OnlyOne]
public sealed class RecallWarriorAcceptor : UnitAcceptor
{
    public override bool AcceptUnit(UnitContributionComponent? unit)
    {
        if (unit == null) return false;
        var owner = Get<TeamMembership>();
        return owner == null || owner.Team == unit.Team;
    }
}
