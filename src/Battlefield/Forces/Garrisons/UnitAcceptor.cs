namespace Battlefield.Forces;

/// <summary>Decides for a destination who may come in.</summary>
public abstract class UnitAcceptor : Component
{
    public abstract bool AcceptUnit(UnitContributionComponent? unit);

    /// <summary>Whether a village's people have nothing to do here: they would stand before the door for ever.</summary>
    public virtual bool IsShutTo(Village village) => false;
}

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
