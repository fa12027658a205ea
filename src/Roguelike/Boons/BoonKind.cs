namespace Roguelike.Boons;

/// <summary>The sorts of boon that an offer tries to mix.</summary>
public enum BoonKind
{
    Active, Offence, Protection, Utility,
}
