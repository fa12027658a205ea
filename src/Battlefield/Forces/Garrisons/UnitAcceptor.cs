namespace Battlefield.Forces;

/// <summary>Decides which units may enter a destination.</summary>
public abstract class UnitAcceptor : Component
{
    public abstract bool AcceptUnit(UnitContributionComponent? unit);

    /// <summary>Whether a village's people would only wait in vain at the door.</summary>
    public virtual bool IsClosedTo(Village village) => false;
}

/// <summary>Lets warriors of its own side come home, and refuses all others.</summary>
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
