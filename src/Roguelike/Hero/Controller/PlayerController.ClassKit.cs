namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Names of the armour that a class always gives, and of that during a swing.</summary>
    private const string ClassArmour = "class_armour", SwingArmour = "axe_swing";

    private float classHealthScale = 1, massBeforeHyperArmour = 1;
    private bool hyperArmoured;

    public HeroClass Class { get; private set; }

    public MeleeKit Kit => HeroClasses.Of(Class).Kit;

    private float ClassPace => Kit.MoveScale * (IsConcealed ? Stealth.ConcealedMoveScale + Stats.ConcealedPaceBonus : 1);

    private bool HasSwordTrail
    {
        get
        {
            var trail = Get<WeaponTrail>();
            return trail != null && trail.Fitted;
        }
    }

    public void SetClass(HeroClass heroClass)
    {
        var changes = heroClass != Class;
        Class = heroClass;
        ApplyClassHealth();
        Protection.SetArmor(ClassArmour, Kit.Armour);
        if (changes) Dress(heroClass);
        Log.Info($"[Roguelike] hero class: {heroClass}");
    }

    /// <summary>Exchanges the hero's body for that of a class.</summary>
    public void Dress(HeroClass heroClass)
    {
        var visual = Transform.Child("Visual");
        if (visual == null) return;
        var old = visual.Child("Model");
        if (old != null) old.Owner.DestroyNow();
        var skin = BodyMeshes.Of(heroClass).AddBody(visual, rig);
        rig.Rebind();
        rig.HoldShield(Transform.Descendant("Shield"), carried: true);
        if (HeroClasses.Of(heroClass).Kit.HasBow) skin.Transform.Parent!.Owner.Add<BowmanRig>();
        // His trail follows the new blade, his steps are heard from the new feet, the blade burns like the old one, and hits light up the body.
        var trail = Get<WeaponTrail>();
        if (trail != null) (trail.Hand, trail.TipLocal) = (Transform.Descendant("RightHand"), rig.WeaponTipLocal);
        var steps = Get<Footfalls>();
        if (steps != null) steps.Fit();
        var blade = Get<BladeFx>();
        if (blade != null) blade.Build();
        var flash = Get<HitFlash>();
        if (flash != null)
        {
            flash.DestroyNow();
            FighterTemplates.Flinch(Owner, isFriendly: true);
        }
        Log.Info($"[Roguelike] hero visual: {heroClass}");
    }

    // The factor of a class replaces that of the class before, so that changing twice doesn't add up.
    private void ApplyClassHealth()
    {
        var factor = Kit.HealthScale;
        if (Health == null || Smooth.Near(factor, classHealthScale) || RoguelikeNetworkManager.IsRemoteClient) return;
        var maximum = Health.MaxHealth * factor / classHealthScale;
        classHealthScale = factor;
        Health.SetMaxHealth(maximum, preserveHealthRatio: true);
        Log.Info($"[Roguelike] class health: {Class} {maximum:0}");
    }

    /// <summary>Protects a hero while he swings, if his kit says so: he takes less damage, and blows don't push him.</summary>
    private void SetHyperArmour(bool on)
    {
        on &= Kit.HyperArmour > 0;
        if (on == hyperArmoured) return;
        hyperArmoured = on;
        if (on) Protection.SetArmor(SwingArmour, Kit.HyperArmour + Stats.SwingArmorBonus);
        else Protection.Clear(SwingArmour);
        var knockback = Get<KnockbackReceiver>();
        if (knockback == null) return;
        if (on) massBeforeHyperArmour = knockback.MassFactor;
        knockback.SetMassFactor(on ? 0 : massBeforeHyperArmour);
    }

    /// <summary>Breaks the shields of the thralls whom the last blow has hit.</summary>
    private void Sunder()
    {
        foreach (var victim in strikeVictims)
        {
            var thrall = victim.Get<ThrallWarrior>();
            if (thrall != null && victim.IsAlive) thrall.Sunder();
        }
    }
}
