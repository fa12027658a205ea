namespace Content.Armies.Films;

/// <summary>What a body in a battle can be seen doing.</summary>
public enum Act
{
    Stand, Walk, Run, Strike, Backhand, Shoot, Work, Cheer, Flinch, Fall, Collapse,
}
