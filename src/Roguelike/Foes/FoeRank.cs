namespace Roguelike.Foes;

/// <summary>Of what rank a wave draws before it draws who comes.</summary>
public enum FoeRank
{
    Basic, Elite, Champion, Lurker,
}
