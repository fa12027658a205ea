namespace Roguelike.Foes;

/// <summary>
/// Ranks of foes. A wave chooses the rank first, then the kind. Champions are giants. A lurker comes alone, and at most once in a wave.
/// </summary>
public enum FoeRank
{
    Basic, Elite, Champion, Lurker,
}
