namespace Roguelike.Feel;

/// <summary>The bow's effects and missiles, and the looks of the hero's classes.</summary>
public static partial class BowVisual
{
    /// <summary>Gives a hero the look of his class.</summary>
    public static void Dress(PlayerController hero, HeroClass heroClass)
    {
        var oldSkin = hero.Owner.GetInChildren<SkinnedMeshRenderer>();
        HeroClassVisual.Dress(hero.Get<RigAnimator>(), heroClass);
        var skin = hero.Owner.GetInChildren<SkinnedMeshRenderer>();
        var changed = skin != null && skin != oldSkin;
        if (changed)
        {
            if (heroClass == HeroClass.Bowman) skin!.Transform.Parent!.Owner.Add<BowmanRig>();
            RefreshBody(hero);
        }
        if (heroClass != HeroClass.Swordsman)
            Log.Info($"[Roguelike] hero visual: {heroClass}{(changed ? "" : " (kept the model it has)")}");
    }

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

    /// <summary>
    /// Tells the hero's other components that his body has changed: his steps are heard from its feet, his new blade burns like the old
    /// one, and hits light it up.
    /// </summary>
    private static void RefreshBody(PlayerController hero)
    {
        var steps = hero.Get<Footfalls>();
        if (steps != null) steps.Fit();
        var blade = hero.Get<BladeFx>();
        if (blade != null) blade.Build();
        var flash = hero.Get<HitFlash>();
        if (flash == null) return;
        flash.DestroyNow();
        FighterTemplates.Flinch(hero.Owner, isFriendly: true);
    }
}
