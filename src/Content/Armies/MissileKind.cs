namespace Content.Armies;

/// <summary>Missiles of a battle.</summary>
public enum MissileKind
{
    Arrow, Bolt, Stone, Boulder, Ball,
}
