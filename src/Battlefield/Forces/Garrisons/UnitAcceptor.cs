namespace Battlefield.Forces;

/// <summary>Decides for a destination who may come in.</summary>
public abstract class UnitAcceptor : Component
{
    public abstract bool AcceptUnit(UnitContributionComponent? unit);

    /// <summary>Whether a village's people have nothing to do here: they would stand before the door for ever.</summary>
    public virtual bool IsShutTo(Village village) => false;
}
