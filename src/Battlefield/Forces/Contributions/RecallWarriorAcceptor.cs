namespace Battlefield.Forces;

/// <summary>The rally point of a side: warriors of others are sent away.</summary>
public sealed class RecallWarriorAcceptor : UnitAcceptor
{
    public override bool AcceptUnit(UnitContributionComponent? unit) => Add<TeamRecallAcceptor>().AcceptUnit(unit);
}
