namespace Content.Armies.BakedPoses;

/// <summary>Animations of a fighter in a battle.</summary>
public enum FighterAct
{
    Stand, Walk, Run, Strike, Backhand, Shoot, Work, Flinch, Fall, Collapse,
}
