namespace Roguelike.Hero;

/// <summary>Gives heroes the bodies of their classes.</summary>
public static class HeroClassVisual
{
    /// <summary>Exchanges a hero's body for that of another class.</summary>
    public static void Dress(RigAnimator? rig, HeroClass heroClass)
    {
        var figure = BodyMeshes.Of(heroClass);
        if (rig == null || rig.Rig == figure.Rig) return;
        var visual = rig.Transform.Child("Visual");
        if (visual == null) return;
        var old = visual.Child("Model");
        if (old != null) old.Owner.DestroyNow();
        figure.AddBody(visual, rig);
        rig.Rebind(rig.Rig, rig.WeaponTipLocal, rig.WeaponEdgeLocal, rig.OffWeaponTipLocal);
        rig.HoldShield(rig.Transform.Descendant("Shield"), carried: true);
        var trail = rig.Get<WeaponTrail>();
        if (trail != null) (trail.Hand, trail.TipLocal) = (rig.Transform.Descendant("RightHand"), rig.WeaponTipLocal);
        Log.Info($"[Roguelike] class look: {heroClass}");
    }
}
