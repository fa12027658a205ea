namespace Roguelike.Feel;

/// <summary>The bow's effects and missiles.</summary>
public static partial class BowVisual
{
    /// <summary>Plays a moment of a shot here and on all other machines.</summary>
    public static void Cue(BowCue cue, Vector3 at, float drawT) => CoopFx.Show(CoopFx.Kind.Bow, at, drawT, (byte)cue);

    public static void PlayCue(BowCue cue, Vector3 at, float drawT)
    {
        switch (cue)
        {
            case BowCue.Draw: JuiceKit.PlayBowDraw(at); break;
            case BowCue.FullDraw: ImpactFx.BowFullDraw(at); break;
            case BowCue.Loose: JuiceKit.PlayBowLoose(at, drawT); break;
        }
    }

    /// <summary>Shows a glint at the arrow's tip once the bow is fully drawn.</summary>
    public static void FullDraw(PlayerController hero) => Cue(BowCue.FullDraw, TipOf(hero), 0);

    /// <summary>Returns the place of the arrow's tip, or where it would be if the hero holds no arrow.</summary>
    public static Vector3 TipOf(PlayerController hero)
    {
        var rig = hero.Owner.GetInChildren<BowmanRig>();
        return rig != null && rig.ArrowNocked ? rig.ArrowTip : hero.Transform.Position + Vector3.UnitY * 1.4f + hero.Transform.Forward * .5f;
    }
}
