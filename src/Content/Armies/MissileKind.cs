namespace Content.Armies;

/// <summary>What flies through a battle.</summary>
public enum MissileKind
{
    Arrow, Bolt, Stone, Boulder, Ball,
}
