namespace Roguelike.Hero;

/// <summary>A foe who may expose a weak spot to a hero who dodges his blow.</summary>
public interface IExposedByDodge
{
    /// <summary>Called when a hero's dodge lets the blow that lands now miss him.</summary>
    void Slipped(PlayerController hero);
}
