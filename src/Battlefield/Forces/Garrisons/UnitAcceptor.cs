namespace Battlefield.Forces;

/// <summary>Decides for a destination who may come in.</summary>
public abstract class UnitAcceptor : Component
{
    public abstract bool AcceptUnit(UnitContributionComponent? unit);
}
