namespace Roguelike.Foes;

/// <summary>Ranks of foes. A wave chooses the rank first, then the kind.</summary>
public enum FoeRank
{
    Basic, Elite, Champion, Lurker,
}
