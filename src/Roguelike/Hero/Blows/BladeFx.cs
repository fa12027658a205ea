namespace Roguelike.Hero;

/// <summary>Fire and blood on a hero's blade.</summary>
[OnlyOne]
public sealed partial class BladeFx : Component
{
    /// <summary>Flags for what is on a blade. <see cref="HeroNetwork"/> sends them to guests, so they must not change.</summary>
    public const byte Fire = 1, Bleed = 2;

    private static readonly Colour FireTint = new(1, .5f, .12f), GlowTint = new(1, .38f, .05f), BleedTint = new(.75f, .08f, .06f);
    private static readonly PropertyId Intensity = "_Intensity";

    private SceneObject? built;
    private Material? glow;
    private float glowIntensity;

    public byte Flags { get; private set; }

    /// <summary>Returns the flags of a hero's blade, or 0 if nothing is on it.</summary>
    public static byte FlagsOf(PlayerController? hero)
    {
        var effects = hero != null ? hero.Get<BladeFx>() : null;
        return effects != null ? effects.Flags : (byte)0;
    }

    /// <summary>Replaces all flags of a hero's blade, and shows them.</summary>
    public static void SetFlags(PlayerController? hero, byte flags)
    {
        if (hero == null) return;
        var effects = hero.Add<BladeFx>();
        if (effects.Flags == flags) return;
        effects.Flags = flags;
        effects.Build();
    }

    public static void AddFlag(PlayerController? hero, byte flag) => SetFlags(hero, (byte)(FlagsOf(hero) | flag));

    public static void RemoveFlag(PlayerController? hero, byte flag)
    {
        if (hero != null && hero.Get<BladeFx>() != null) SetFlags(hero, (byte)(FlagsOf(hero) & ~flag));
    }

    // The glow flickers. The remainder keeps the time small, since a float would lose its fractions after some hours.
    protected override void OnUpdate() => glow?.Set(Intensity, glowIntensity * (.8f + .35f * Noise.Gradient((float)(5 * Clock.Now % 10000), .3f)));

    /// <summary>Builds the effects anew on the blade that the hero holds now.</summary>
    internal void Build()
    {
        if (built != null) built.Destroy();
        (built, glow) = (null, null);
        var trail = Get<WeaponTrail>();
        // A hero who is being removed loses his hands before his boons.
        if (trail == null || trail.Hand == null) return;
        trail.EdgeTint = null;
        if (Flags == 0) return;
        if (!trail.Fitted)
        {
            Log.Warning($"[Roguelike] blade look: no measured blade on {Name}");
            return;
        }
        built = new("BladeFx", trail.Hand);
        var blade = new Blade(built.Transform, trail.TipLocal);
        if ((Flags & Fire) != 0) trail.EdgeTint = Kindle(blade);
        if ((Flags & Bleed) != 0)
        {
            blade.Strip(from: .2f, to: 1.02f, width: .09f, BloodMaterial);
            trail.EdgeTint ??= BleedTint;
        }
        var fire = (Flags & Fire) != 0 ? $"fire {FireStyle}" : "";
        var bleed = (Flags & Bleed) != 0 ? " bleed" : "";
        Log.Info($"[Roguelike] blade look on {Name}: {fire}{bleed} ({blade.Length:0.00} m blade)");
    }

    /// <summary>
    /// Sets the blade on fire in the chosen style, and returns the colour of its trail. Strips are measured in shares of the blade: 0 is the
    /// hand and 1 the tip, past which flames lick.
    /// </summary>
    private Colour Kindle(in Blade blade)
    {
        switch (FireStyle)
        {
            case OnlyGlow:
                blade.Strip(from: .1f, to: 1.04f, width: .14f, MakeGlow(2.2f));
                break;
            case OnlyFlames:
                blade.Strip(from: .05f, to: 1.3f, width: .55f, FlameMaterial);
                blade.Strip(.3f, 1.18f, .34f, FlameMaterial);
                break;
            default:
                blade.Strip(from: .1f, to: 1.04f, width: .18f, MakeGlow(3.4f));
                blade.Strip(.35f, 1.1f, .3f, FlameMaterial);
                blade.Strip(.65f, 1.25f, .24f, FlameMaterial);
                break;
        }
        var sparks = Burning.MakeSparks(blade.Root, blade.Length);
        sparks.Transform.LocalPosition = blade.Tip;
        // Sparks fly only while the blade moves.
        sparks.Rate = 0;
        sparks.RatePerMetre = FireStyle == OnlyGlow ? 18 : 6;
        sparks.Play();
        return FireStyle == OnlyGlow ? GlowTint : FireTint;
    }

    private Material MakeGlow(float intensity)
    {
        glowIntensity = intensity;
        return glow = Burning.HeatMaterial(HotSteel, Colour.White, intensity);
    }
}
