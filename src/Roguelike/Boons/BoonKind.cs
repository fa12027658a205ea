namespace Roguelike.Boons;

/// <summary>Kinds of boons, which an offer mixes if it can.</summary>
public enum BoonKind
{
    Active, Offence, Protection, Utility,
}
